// The part of HotUpdateController that reads the server's answer and downloads what it lists.

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "engine/labels/Utf8.h"
#include "engine/services/Log.h"
#include "sdk/hot_update/Connections.h"
#include "sdk/hot_update/Downloads.h"
#include "sdk/hot_update/HotUpdateController.h"
#include "sdk/hot_update/PatchFiles.h"
#include "sdk/hot_update/Requests.h"

using json11::Json;

namespace QXHotUpdate {

namespace {

// Replaces malformed UTF-8, because one wrong byte would make the state file unreadable.
std::string cleaned(const std::string& text) {
    return engine::encodeUtf8(engine::decodeUtf8(text));
}

std::string textOf(const Json& entry, const char* key) {
    return cleaned(entry[key].string_value());
}

// Returns the path of the entry's file within the patch, with "/" in front; empty if the entry names no path.
std::string pathOf(const Json& entry) {
    const std::string path = textOf(entry, "config_path");
    return path.empty() || path.starts_with('/') ? path : '/' + path;
}

void addAsset(PatchUpdateInfo& patch, const Json& entry, AssetOperations operation) {
    AssetCommitState& asset = *patch.add_assetcommits();
    asset.set_assetid(textOf(entry, "file_assetId"));
    asset.set_assetrelativepath(pathOf(entry));
    asset.set_md5(textOf(entry, "md5"));
    asset.set_operation(operation);
}

void removeAsset(PatchUpdateInfo& patch, const Json& entry) {
    AssetCommitState& asset = *patch.add_assetcommits();
    asset.set_assetrelativepath(pathOf(entry));
    asset.set_operation(Remove);
}

void addDownloadInfo(PatchUpdateInfo& patch, const Json& entry, bool isZip) {
    AssetDownloadState& asset = *patch.add_downloads();
    asset.set_md5(textOf(entry, "md5"));
    asset.set_downloadurl(textOf(entry, "url"));
    asset.set_iszip(isZip);
    asset.set_expiretime(entry["expiretime"].int_value());
    asset.set_fileid(textOf(entry, "file_id"));
}

void _processKeyValueUpdate(DownloadState& state, const Json& entry) {
    KVInfo& set = *state.add_kvinfos();
    set.set_id(textOf(entry, "id"));
    for (const Json& pair : entry["key_value"].array_items()) {
        LocalKeyValuePairs& added = *set.add_kvpairs();
        added.set_key(textOf(pair, "key"));
        added.set_value(textOf(pair, "value"));
        added.set_type(textOf(pair, "type"));
    }
}

// Returns how many bytes the installation will copy. A file that belongs in several places is moved to one of
// them and copied to the others.
uint64_t sizeOfCopies(const DownloadState& state) {
    uint64_t size = 0;
    std::set<std::string> placed;
    for (const PatchUpdateInfo& patch : state.patches()) {
        for (const AssetCommitState& asset : patch.assetcommits()) {
            const std::string file = fmt::format("{}/{}", patch.patchfoldername(), asset.assetid());
            if (asset.operation() != Add || placed.insert(file).second) continue;
            size += std::max<int64_t>(0, files().fileSize(file));
        }
    }
    return size;
}

// Unpacks an archive into the folder that it lies in, then removes the archive.
bool _extractZipedFile(AssetDownloadState& asset, const std::string& folder) {
    const std::string archive = fmt::format("{}/{}", folder, asset.fileid());
    const bool done = unzipFile(archive, folder);
    if (done) files().removeFile(archive);
    asset.set_stage(done ? ASSET_UNZIPED : ASSET_DOWNLOAD_ERROR);
    return done;
}

bool removesFiles(const PatchUpdateInfo& update) {
    const auto& operations = update.assetcommits();
    return std::any_of(operations.begin(), operations.end(),
                       [](const AssetCommitState& operation) { return operation.operation() == Remove; });
}

// Removes files from the download folders if the server's present answer does not list them. Such files were
// downloaded for earlier answers, and would get into the update without a check of their content.
void removeUnlistedFiles(const DownloadState& state) {
    std::set<std::string> listed;
    for (const PatchUpdateInfo& patch : state.patches()) {
        for (const AssetDownloadState& asset : patch.downloads()) {
            listed.insert(fmt::format("{}/{}", patch.patchfoldername(), asset.fileid()));
        }
    }
    for (const PatchUpdateInfo& patch : state.patches()) {
        if (!isPatchName(patch.patchname())) continue;
        for (const std::string& path : filesBelow(patch.patchfoldername())) {
            const std::string file = patch.patchfoldername() + path;
            if (!listed.contains(file)) files().removeFile(file);
        }
    }
}

struct EndOfRuns {
    ~EndOfRuns() { finishSoon(*worker); }

    const std::shared_ptr<AsyncWorker> worker;
};

}  // namespace

void HotUpdateController::_fetchHotUpdateInstructions(HotUpdateTiming timing) {
    QXUtils::HttpRequestConfig request(fmt::format("{}/{}", "/hot-update", kHotUpdateTimingMap.at(timing)));
    request.body = downloadState.requestbody();
    downloadState.set_stage(FetchingList);
    const httplib::Result answer =
        client ? requestWithRetry(*client, request) : httplib::Result(nullptr, httplib::Error::Connection);
    if (!answer) return _setErrorState(httplib::to_string(answer.error()));
    // Ends the runs when the process ends, before the data of the HTTP library that they need is destroyed.
    // Made only after a request, because static objects are destroyed in reverse order.
    static const EndOfRuns beforeThat{runWorker};
    if (answer->status != 200) {
        return _setErrorState(fmt::format("请求失败: {}", answer->status), " body: " + cleaned(answer->body));
    }
    _processInstructions(answer->body);
    downloadState.set_stage(FetchListComplete);
}

// Reads the server's answer. If it is unreadable, the reason is kept in the state.
void HotUpdateController::_processInstructions(const std::string& answer) {
    std::string problem;
    const Json instructions = Json::parse(answer, problem);
    if (!problem.empty()) return _setErrorState(cleaned(problem));
    for (const Json& entry : instructions["patch"].array_items()) _processPatch(entry);
    for (const Json& entry : instructions["key_value"].array_items()) {
        _processKeyValueUpdate(downloadState, entry);
    }
    const Json& upgrade = instructions["ask_upgrade_config"];
    if (upgrade.object_items().empty()) return;
    askUpgradeObservers({upgrade["is_force"].bool_value(), upgrade["url"].string_value(),
                         upgrade["title"].string_value(), upgrade["msg"].string_value()});
}

void HotUpdateController::_processPatch(const Json& entry) {
    if (entry["patch_name"].string_value().empty()) return _setErrorState("补丁名为空");
    PatchUpdateInfo& patch = *downloadState.add_patches();
    patch.set_fromversion(entry["from_version"].int_value());
    patch.set_toversion(entry["to_version"].int_value());
    patch.set_patchname(textOf(entry, "patch_name"));
    patch.set_patchfoldername(fmt::format("{}/{}___{}", stateFolder, patch.patchname(), patch.toversion()));
    for (const Json& asset : entry["add"].array_items()) addAsset(patch, asset, Add);
    for (const Json& asset : entry["delete"].array_items()) removeAsset(patch, asset);
    for (const Json& file : entry["file_download_list"].array_items()) addDownloadInfo(patch, file, false);
    for (const Json& file : entry["zip_download_list"].array_items()) addDownloadInfo(patch, file, true);
}

void HotUpdateController::_downloadResources() {
    leaveForNextStart();
    if (downloadState.patches().empty() && downloadState.kvinfos().empty()) {
        return downloadState.set_stage(HotUpdateComplete);
    }
    removeSupersededDownloads();
    removeUnlistedFiles(downloadState);
    for (PatchUpdateInfo& patch : *downloadState.mutable_patches()) {
        if (patch.toversion() == 0) {
            patch.set_downloadstage(PATCH_DOWNLOADED);
        } else if (!_downloadPatch(patch)) {
            return;
        }
    }
    downloadState.set_stage(DownloadResourcesComplete);
}

// Removes unfinished downloads of versions that a newer version has replaced.
void HotUpdateController::removeSupersededDownloads() const {
    std::set<std::string> used;
    for (const LocalPatchInfo& patch : localState.patches())
        used.insert(patch.temppaths().begin(), patch.temppaths().end());
    for (const PatchUpdateInfo& patch : downloadState.patches()) used.insert(patch.patchfoldername());
    for (const PatchUpdateInfo& patch : downloadState.patches()) {
        const std::string start = fmt::format("{}/{}___", stateFolder, patch.patchname());
        for (const std::string& entry : files().listFiles(stateFolder)) {
            const std::string folder = entry.substr(0, entry.rfind('/'));
            const bool isDownload = entry.starts_with(start) &&
                                    entry.find_first_not_of("0123456789", start.size()) == entry.size() - 1;
            if (isDownload && !used.contains(folder)) files().removeFolder(folder);
        }
    }
}

// Leaves out the updates that must wait for the next start of the game: see `needsNextStart`. If one update
// of a patch must wait, all updates of this patch wait, because they build on each other. The server sends
// them again at the next start.
void HotUpdateController::leaveForNextStart() {
    std::set<std::string> waiting;
    for (const PatchUpdateInfo& update : downloadState.patches()) {
        if (needsNextStart(update)) waiting.insert(update.patchname());
    }
    for (const std::string& name : waiting) {
        engine::log("The update of %s waits for the next start", name.c_str());
    }
    auto& updates = *downloadState.mutable_patches();
    const auto mustWait = [&](const PatchUpdateInfo& update) { return waiting.contains(update.patchname()); };
    updates.erase(std::remove_if(updates.begin(), updates.end(), mustWait), updates.end());
}

// Returns whether an update must wait for the next start, because it would change files that the running game
// may read. An update never waits if its patch has no temp folders, or if it withdraws the patch for good.
bool HotUpdateController::needsNextStart(const PatchUpdateInfo& update) {
    const LocalPatchInfo* const installed = findLocalPatch(update.patchname());
    if (!installed || installed->temppaths().empty()) return false;
    if (update.toversion() == 0) return comesAnew(update);
    const auto& folders = installed->temppaths();
    return installed->version() == 0 || removesFiles(update) ||
           std::find(folders.begin(), folders.end(), update.patchfoldername()) != folders.end();
}

// Returns whether the server withdraws a patch and brings it again in the same answer.
bool HotUpdateController::comesAnew(const PatchUpdateInfo& withdrawal) const {
    const PatchUpdateInfo* last = &withdrawal;
    for (const PatchUpdateInfo& update : downloadState.patches()) {
        if (update.patchname() == withdrawal.patchname()) last = &update;
    }
    return last->toversion() != 0;
}

// Downloads the files of a patch. If one fails, the others are still downloaded, so that the next run has
// less to do.
bool HotUpdateController::_downloadPatch(PatchUpdateInfo& patch) {
    if (patch.downloadstage() == PATCH_DOWNLOADED) return true;
    const std::string& name = patch.patchname();
    const std::string& folder = patch.patchfoldername();
    const auto fail = [&](const std::string& reason) {
        patch.set_downloadstage(PATCH_DOWNLOAD_ERROR);
        _setErrorState(reason);
        return false;
    };
    if (!isPatchName(name) || !files().createFolder(folder)) {
        return fail(fmt::format("创建补丁目录失败: {}", folder));
    }
    patch.set_downloadstage(PATCH_DOWNLOADING);
    bool done = true;
    for (AssetDownloadState& asset : *patch.mutable_downloads()) {
        done = _downloadAndExtractProcess(asset, folder) && done;
    }
    // Copies need room on the disk, too. If a copy failed during the installation, the file would be missing
    // for good.
    done = done && hasRoomFor(sizeOfCopies(downloadState), folder);
    if (!done) return fail(fmt::format("下载资源失败: {}", name));
    patch.set_downloadstage(PATCH_DOWNLOADED);
    return true;
}

bool HotUpdateController::_downloadAndExtractProcess(AssetDownloadState& asset, const std::string& folder) {
    const bool isDone = asset.stage() == (asset.iszip() ? ASSET_UNZIPED : ASSET_DOWNLOADED);
    if (isDone) return true;
    if (asset.stage() != ASSET_DOWNLOADED) {
        downloadFile(asset, folder);
        _onStateChanged();
    }
    if (asset.iszip() && asset.stage() == ASSET_DOWNLOADED) {
        _extractZipedFile(asset, folder);
        _onStateChanged();
    }
    downloadState.set_downloadedbytes(downloadState.downloadedbytes() + asset.downloadedbytes());
    downloadState.set_processedassetcount(downloadState.processedassetcount() + 1);
    stateObservers(downloadState);
    return asset.stage() != ASSET_DOWNLOAD_ERROR;
}

}  // namespace QXHotUpdate
