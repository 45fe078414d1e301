// The part of HotUpdateController that installs what has been downloaded.

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>

#include "sdk/hot_update/HotUpdateController.h"
#include "sdk/hot_update/PatchFiles.h"

namespace QXHotUpdate {

// Installs the downloaded patches and settings. If a file cannot be installed, the reason is kept in the
// state and the other files are still installed. The new versions of all patches count as installed at the
// very end, all at once. If the process is killed earlier, the old versions stay.
void HotUpdateController::_commitResources() {
    auto& patches = *downloadState.mutable_patches();
    // Writes the downloads to the disk at once. Otherwise a power failure could leave empty files in their
    // place.
    if (!patches.empty()) sync();
    for (PatchUpdateInfo& patch : patches) {
        if (patch.commitstage() != PATCH_COMMITED) _commitPatch(patch);
    }
    for (PatchUpdateInfo& patch : patches) {
        if (patch.commitstage() != PATCH_COMMITING) continue;
        LocalPatchInfo& installed = *findLocalPatch(patch.patchname());
        installed.add_temppaths(patch.patchfoldername());
        installed.set_version(patch.toversion());
        patch.set_commitstage(PATCH_COMMITED);
    }
    for (const KVInfo& set : downloadState.kvinfos()) {
        if (!set.applied()) _commitKVUpdate(set);
    }
    downloadState.set_stage(CommitComplete);
}

void HotUpdateController::_commitKVUpdate(const KVInfo& settings) {
    const auto isSame = [&settings](const KVInfo& set) { return set.id() == settings.id(); };
    const auto& installed = localState.kvinfos();
    if (std::none_of(installed.begin(), installed.end(), isSame)) *localState.add_kvinfos() = settings;
}

void HotUpdateController::_commitPatch(PatchUpdateInfo& patch) {
    LocalPatchInfo* installed = findLocalPatch(patch.patchname());
    if (!installed || installed->mainpath().empty()) installed = _createLocalPatchWithDownloadPatch(patch);
    if (!installed) {
        patch.set_commitstage(PATCH_COMMIT_ERROR);
        return _setErrorState(fmt::format("创建本地补丁失败: {}", patch.patchname()));
    }
    // The server withdraws this patch and brings it again in the same answer, so none of its old files may
    // stay.
    if (patch.toversion() == 0 && comesAnew(patch)) {
        for (const std::string& path : filesBelow(installed->mainpath())) {
            AssetCommitState& operation = *patch.add_assetcommits();
            operation.set_assetrelativepath(path);
            operation.set_operation(Remove);
        }
    }
    std::map<std::string, int> uses;
    for (const AssetCommitState& operation : patch.assetcommits()) {
        const bool isInPlace = operation.assetrelativepath() == "/" + operation.assetid();
        // Counts one use too many for a file that already lies at one of its places. So the file is copied to
        // its other places, never moved away.
        uses[operation.assetid()] += isInPlace ? 2 : 1;
    }
    for (AssetCommitState& operation : *patch.mutable_assetcommits()) {
        _commitAsset(operation, patch, *installed, --uses[operation.assetid()]);
        _onStateChanged();
    }
    patch.set_commitstage(PATCH_COMMITING);
}

LocalPatchInfo* HotUpdateController::findLocalPatch(const std::string& name) {
    auto& patches = *localState.mutable_patches();
    const auto found = std::find_if(patches.begin(), patches.end(), [&name](const LocalPatchInfo& patch) {
        return patch.patchname() == name;
    });
    return found == patches.end() ? nullptr : &*found;
}

LocalPatchInfo* HotUpdateController::_createLocalPatchWithDownloadPatch(const PatchUpdateInfo& patch) {
    const std::string& name = patch.patchname();
    if (!isPatchName(name)) return nullptr;
    // The patch may be listed already, if an earlier run could not make its folder.
    LocalPatchInfo* installed = findLocalPatch(name);
    const std::string folder = fmt::format("{}/{}", stateFolder, name);
    if (!installed) {
        installed = localState.add_patches();
        installed->set_patchname(name);
        // If the state file was lost, folders of the patch may be left. They are removed here.
        files().removeFolder(folder);
        for (const std::string& entry : files().listFiles(stateFolder)) {
            if (entry.starts_with(folder + "___") && entry.ends_with("_delete/")) files().removeFolder(entry);
        }
    }
    if (!files().createFolder(folder)) return nullptr;
    installed->set_mainpath(folder);
    return installed;
}

void HotUpdateController::_commitAsset(AssetCommitState& operation, const PatchUpdateInfo& patch,
                                       LocalPatchInfo& installed, int remainingUses) {
    if (operation.stage() == ASSET_COMITED) return;
    if (!leadsInside(operation.assetrelativepath())) return _setCommitError(operation, "资源提交失败: {}");
    if (operation.operation() == Add) {
        _commitAddOperation(operation, patch.patchfoldername(), remainingUses);
    }
    if (operation.operation() == Remove) _commitRemoveOperation(operation, patch, installed);
}

// Puts a downloaded file in its place within the download folder. The game does not read that folder yet.
void HotUpdateController::_commitAddOperation(AssetCommitState& operation, const std::string& folder,
                                              int remainingUses) {
    const std::string source = fmt::format("{}/{}", folder, operation.assetid());
    const std::string destination = folder + operation.assetrelativepath();
    if (files().fileExists(destination)) return;
    if (!leadsInside(operation.assetid()) || !files().fileExists(source)) {
        return _setCommitError(operation, "Commit错误:下载资源不存在: {}");
    }
    if (operation.stage() != ASSET_WAIT_COMMIT) return;
    ensureDirectoryExists(destination);
    const bool done =
        remainingUses > 0 ? copyFile(source, destination) : files().renameFile(source, destination);
    if (!done) return _setCommitError(operation, "资源提交失败: {}");
    operation.set_stage(ASSET_COMITED);
}

// Moves a file to the delete folder, because the new version does not contain it. The name of the folder is
// saved first, so that the file can be brought back or deleted later. If an earlier update in the same answer
// of the server has brought a copy of the file, that copy is not in use yet and is deleted at once.
void HotUpdateController::_commitRemoveOperation(AssetCommitState& operation, const PatchUpdateInfo& patch,
                                                 LocalPatchInfo& installed) {
    const std::string& path = operation.assetrelativepath();
    for (const PatchUpdateInfo& earlier : downloadState.patches()) {
        if (&earlier == &patch) break;
        if (earlier.patchname() == patch.patchname()) files().removeFile(earlier.patchfoldername() + path);
    }
    const std::string file = installed.mainpath() + path;
    if (!files().fileExists(file)) return;
    const std::string folder = deleteFolderOf(installed);
    if (!files().createFolder(folder)) return _setCommitError(operation, "创建删除文件夹失败: {}");
    installed.add_needdeletetemppaths(folder);
    _onStateChanged();
    // Tells the engine to which folder the file moves, so that the game still finds it until the update takes
    // effect. Pages that are open then find it even later.
    files().noteMove(installed.mainpath(), folder);
    ensureDirectoryExists(folder + path);
    if (!files().renameFile(file, folder + path)) return _setCommitError(operation, "资源提交失败: {}");
    operation.set_stage(ASSET_COMITED);
}

void HotUpdateController::_setCommitError(AssetCommitState& operation, const std::string& reason) {
    operation.set_stage(ASSET_COMMIT_ERROR);
    _setErrorState(fmt::format(fmt::runtime(reason), operation.assetrelativepath()));
}

std::string HotUpdateController::deleteFolderOf(const LocalPatchInfo& installed) const {
    return fmt::format("{}/{}___{}_delete", stateFolder, installed.patchname(),
                       static_cast<int32_t>(installed.version()));
}

}  // namespace QXHotUpdate
