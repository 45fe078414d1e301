// The part of HotUpdateController that tidies up installed patches, puts patches and settings into effect,
// and reports which are installed.

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "engine/drawing/SpriteFrameCache.h"
#include "sdk/bridge/QXASSERT.h"
#include "sdk/core/Parts.h"
#include "sdk/hot_update/HotUpdateController.h"
#include "sdk/hot_update/PatchFiles.h"

using json11::Json;

namespace QXHotUpdate {

namespace {

// Returns the path with "/" at its end, as the engine keeps its search paths.
std::string asSearchPath(const std::string& path) {
    return path.ends_with('/') ? path : path + '/';
}

void addFileSearchPath(const std::string& path) {
    const std::vector<std::string> current = files().searchPaths();
    const bool isThere = std::find(current.begin(), current.end(), asSearchPath(path)) != current.end();
    if (!path.empty() && !isThere) files().addSearchPath(path, true);
}

void removeFileSearchPath(const std::string& path) {
    if (!path.empty()) files().removeSearchPath(path);
}

// Returns whether the text begins with a number.
template <class Number>
bool isConvertibleTo(const std::string& text) {
    std::istringstream stream(text);
    Number number;
    return static_cast<bool>(stream >> number);
}

void write(const LocalKeyValuePairs& pair) {
    const std::string &key = pair.key(), &value = pair.value(), &type = pair.type();
    if (type == "string") store().setText(key, value);
    if (type == "bool" && (value == "true" || value == "false")) store().setBool(key, value == "true");
    if (type == "int" && isConvertibleTo<int>(value)) store().setInt(key, std::atoi(value.c_str()));
    if (type == "float" && isConvertibleTo<float>(value)) {
        store().setFloat(key, std::strtof(value.c_str(), nullptr));
    }
}

template <class Texts>
Json::array listOf(const Texts& texts) {
    return Json::array(texts.begin(), texts.end());
}

}  // namespace

// ---- Tidying up the folders of patches.

// Tidies up the folders of patches, before the game reads them.
void HotUpdateController::_syncHotUpdatePatchs() {
    _cleanPatch();
    _organizeLocalPatch();
}

void HotUpdateController::_organizeLocalPatch() {
    for (LocalPatchInfo& patch : *localState.mutable_patches()) {
        ensureDirectoryExists(patch.mainpath());
        if (patch.version() == 0) continue;
        bool done = true;
        // Older folders come first, so that newer files replace older ones.
        for (const std::string& folder : patch.temppaths()) {
            done = done && moveTempFilesToPatch(folder, patch.mainpath());
        }
        for (const std::string& folder : patch.needdeletetemppaths()) {
            done = done && files().removeFolder(folder);
        }
        if (!done) {
            return _sendHotUpdateFailedEvent(fmt::format("整理本地补丁失败: {}", patch.mainpath()));
        }
        patch.clear_temppaths();
        patch.clear_needdeletetemppaths();
        _storeState();
    }
}

// Removes the files of patches that were withdrawn or never completely installed.
void HotUpdateController::_cleanPatch() {
    for (LocalPatchInfo& patch : *localState.mutable_patches()) {
        if (patch.version() != 0) continue;
        files().removeFolder(patch.mainpath());
        for (auto* const folders : {patch.mutable_temppaths(), patch.mutable_needdeletetemppaths()}) {
            for (const std::string& folder : *folders) files().removeFolder(folder);
            folders->Clear();
        }
    }
}

// ---- Putting patches and settings into effect.

void HotUpdateController::applyLocalPatch(const LocalState& state) const {
    updateSearchPaths(state);
    applyKVInfos(state);
}

// Lets the engine find the files of installed patches, and no longer those of withdrawn ones. The folder that
// is added last is searched first, so newer files come before older ones.
void HotUpdateController::updateSearchPaths(const LocalState& state) const {
    for (const LocalPatchInfo& patch : state.patches()) {
        if (patch.version() != 0) setSettingsUpdated();
        const auto update = [isInstalled = patch.version() != 0](const std::string& path) {
            isInstalled ? addFileSearchPath(path) : removeFileSearchPath(path);
        };
        update(patch.mainpath());
        for (const std::string& path : patch.temppaths()) update(path);
        for (const std::string& path : patch.needdeletetemppaths()) removeFileSearchPath(path);
    }
    files().purgeCachedPaths();
    // Scenes that are opened from now on may use the frames that a patch has brought.
    engine::SpriteFrameCache::getInstance()->addNewFrames();
}

void HotUpdateController::applyKVInfos(const LocalState& state) const {
    for (const KVInfo& set : state.kvinfos()) {
        if (set.applied()) continue;
        for (const LocalKeyValuePairs& pair : set.kvpairs()) write(pair);
    }
}

// ---- Reports.

LocalState HotUpdateController::getCurrentLocalState() const {
    const std::lock_guard guard(stateMutex);
    return savedState;
}

std::string HotUpdateController::getCurrentHotUpdatePatchInfo() const {
    return patchTextOf(getCurrentLocalState());
}

std::string HotUpdateController::getCurrentHotUpdateKVInfo() const {
    return settingsTextOf(getCurrentLocalState());
}

std::string HotUpdateController::patchTextOf(const LocalState& state) {
    std::string text;
    for (const LocalPatchInfo& patch : state.patches()) {
        text += fmt::format("{}:{}_", patch.patchname(), static_cast<uint64_t>(patch.version()));
    }
    return text.substr(0, text.size() - !text.empty());
}

std::string HotUpdateController::settingsTextOf(const LocalState& state) {
    std::string text;
    for (const KVInfo& set : state.kvinfos()) text += fmt::format("{}_", set.id());
    return text.substr(0, text.size() - !text.empty());
}

Json HotUpdateController::getCurrentLocalStateDebugInfo() const {
    const LocalState state = getCurrentLocalState();
    Json::array patches, sets;
    for (const LocalPatchInfo& patch : state.patches()) {
        patches.push_back(Json::object{{"patch_name", patch.patchname()},
                                       {"version", static_cast<int32_t>(patch.version())},
                                       {"main_path", patch.mainpath()},
                                       {"temp_paths", listOf(patch.temppaths())},
                                       {"need_delete_temp_paths", listOf(patch.needdeletetemppaths())}});
    }
    for (const KVInfo& set : state.kvinfos()) {
        Json::array pairs;
        for (const LocalKeyValuePairs& pair : set.kvpairs()) {
            pairs.push_back(
                Json::object{{"key", pair.key()}, {"value", pair.value()}, {"type", pair.type()}});
        }
        sets.push_back(Json::object{{"id", set.id()}, {"applied", set.applied()}, {"kv_pairs", pairs}});
    }
    return Json::object{{"last_local_request_time", static_cast<int32_t>(state.lastlocalrequesttime())},
                        {"patches", patches},
                        {"kv_infos", sets}};
}

}  // namespace QXHotUpdate
