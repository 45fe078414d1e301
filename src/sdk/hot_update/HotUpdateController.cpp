#include "sdk/hot_update/HotUpdateController.h"

#include <algorithm>

#include "engine/scene/scheduler.h"
#include "engine/services/Log.h"
#include "sdk/analytics/ZubGoogleAnalytics.h"
#include "sdk/core/Parts.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TextFunctions.h"
#include "sdk/hot_update/Connections.h"
#include "sdk/hot_update/PatchFiles.h"
#include "sdk/hot_update/Requests.h"
#include "sdk/hot_update/StateFiles.h"

using json11::Json;

namespace QXHotUpdate {

namespace {

constexpr char folderName[] = "qx_hot_update";
constexpr char downloadStateFile[] = "/qx_hot_update_data.bin";
constexpr char localStateFile[] = "/qx_hot_update_local_state.bin";

// Key of a stored number: the version of the app that the installed patches are known to fit.
constexpr char appVersionKey[] = "hot_update_app_version";
constexpr int unknownVersion = -1;

constexpr int secondsBetweenRuns = 1200;
constexpr int mostSteps = 16;

const std::set<HotUpdateStage> kRunStopStages = {Error, HotUpdateComplete, Waiting};
// If the last hot update ended in one of these stages, the next one begins anew. After any other stage, the
// next one may go on where the last one stopped.
const std::set<HotUpdateStage> kRestartStages = {Error, HotUpdateComplete, Waiting, Start};

void onMainThread(std::function<void()> function) {
    engine::scheduler().runOnMainThread(std::move(function));
}

// Returns JSON without blanks. The library itself puts a blank behind each comma and colon.
std::string textOf(const Json& value) {
    std::string text;
    bool isQuoted = false, isEscaped = false;
    for (const char letter : value.dump()) {
        if (letter == ' ' && !isQuoted) continue;
        if (letter == '"' && !isEscaped) isQuoted = !isQuoted;
        isEscaped = letter == '\\' && !isEscaped;
        text += letter;
    }
    return text;
}

// Joins two objects. Members of the second replace those of the first.
Json::object mergeJson(const Json::object& first, Json::object second) {
    second.insert(first.begin(), first.end());
    return second;
}

}  // namespace

HotUpdateController* HotUpdateController::getInstance() {
    static HotUpdateController only;
    return &only;
}

HotUpdateController::HotUpdateController() {
    const std::string host = addressOn(appConfig().getHotUpdateHost(), "");
    client = connectTo(host);
    if (host.empty()) return;
    stateFolder = files().writablePath() + folderName;
    files().createFolder(stateFolder);
    _restoreState();
    localState.set_stateversion(1);
    _syncHotUpdatePatchs();
    if (_applyLocalPatchSync()) _addHotUpdateTask(HotUpdateTiming::OnStart);
    _addHotUpdateTask(HotUpdateTiming::OnStart);
}

HotUpdateController::~HotUpdateController() {
    finishSoon(*runWorker);
    stateWorker.cancelPendingTasks();
    _storeState();
}

// ---- What happens when the game starts.

void HotUpdateController::_restoreState() {
    const std::string download = stateFolder + downloadStateFile, local = stateFolder + localStateFile;
    if (files().fileExists(download)) deserializeHotUpdateState(downloadState, download);
    if (files().fileExists(local)) deserializeHotUpdateState(localState, local);
    findPatchFolders();
    _undoUnfinishedCommits();
}

// Makes the stored paths of patches safe to use. The phone may have moved the app's data since the paths were
// saved, and a damaged file may name any folder, even the one with the player's progress. So only the last
// name in a path is used, and only if it belongs to the patch.
void HotUpdateController::findPatchFolders() {
    auto& patches = *localState.mutable_patches();
    const auto isNameless = [](const LocalPatchInfo& patch) { return !isPatchName(patch.patchname()); };
    patches.erase(std::remove_if(patches.begin(), patches.end(), isNameless), patches.end());
    for (LocalPatchInfo& patch : patches) {
        patch.set_mainpath(stateFolder + "/" + patch.patchname());
        for (auto* const folders : {patch.mutable_temppaths(), patch.mutable_needdeletetemppaths()}) {
            for (std::string& path : *folders) path = stateFolder + "/" + path.substr(path.rfind('/') + 1);
            const auto isForeign = [own = patch.mainpath() + "___"](const std::string& path) {
                // Earlier versions of the game have stored paths that were cut off and filled up with zeros.
                return !path.starts_with(own) || path.find('\0') != path.npos;
            };
            folders->erase(std::remove_if(folders->begin(), folders->end(), isForeign), folders->end());
        }
    }
}

// Undoes installations that were cut off when the process was killed: moves the old files back from the
// delete folder. A patch that still has temp folders was installed completely and stays as it is.
void HotUpdateController::_undoUnfinishedCommits() {
    for (LocalPatchInfo& patch : *localState.mutable_patches()) {
        if (!patch.temppaths().empty()) continue;
        const std::string parked = deleteFolderOf(patch);
        auto& folders = *patch.mutable_needdeletetemppaths();
        const auto found = std::find(folders.begin(), folders.end(), parked);
        if (found == folders.end() || !moveTempFilesToPatch(parked, patch.mainpath())) continue;
        folders.erase(std::remove(found, folders.end(), parked), folders.end());
    }
}

// Puts patches and settings into effect when the game starts. Returns whether there were new settings. After
// an update of the app, the patches wait until the server has told which of them still fit, because their old
// files could hide new files of the app. They also wait if it is not known for which version of the app they
// were installed.
bool HotUpdateController::_applyLocalPatchSync() {
    const LocalState installed = localState;
    const bool isNew = _markSettingsApplied();
    const int version = platform().getAppVersion();
    if (installed.patches().empty()) store().setInt(appVersionKey, version);
    arePatchesWaiting = store().getInt(appVersionKey, unknownVersion) != version;
    if (!arePatchesWaiting) updateSearchPaths(installed);
    applyKVInfos(installed);
    downloadState.set_stage(isNew ? ApplyLocalPatchComplete : HotUpdateComplete);
    _onStateChanged();
    return isNew;
}

// ---- Runs of the hot update.

void HotUpdateController::onResume() {
    const auto lastRun = static_cast<int>(getCurrentLocalState().lastlocalrequesttime());
    if (!runWorker->isBusy() && timeFrom(lastRun) >= secondsBetweenRuns) forceUpdate();
}

bool HotUpdateController::startHotUpdate(const Json::object& members) {
    if (!hasHost() || runWorker->isBusy()) return false;
    _addHotUpdateTask(HotUpdateTiming::Normal, members);
    return true;
}

void HotUpdateController::forceUpdate() {
    _addHotUpdateTask(HotUpdateTiming::Normal);
}

// Queues a run of the hot update. Its request to the server tells of the app and the player as they are now,
// and of the updates that are installed when the run begins. `members` are added to the request.
void HotUpdateController::_addHotUpdateTask(HotUpdateTiming timing, const Json::object& members) {
    if (!hasHost()) return;
    const Json::object clientInfo = getHotUpdateDefaultClientInfo(getCurrentLocalState());
    runWorker->submitTask([this, timing, clientInfo, members] {
        const std::string body =
            textOf(mergeJson(mergeJson(clientInfo, installedUpdates(localState)), members));
        if (kRestartStages.contains(downloadState.stage()) || body != downloadState.requestbody()) {
            _setToStartState(body);
        }
        _execHotUpdate(timing);
    });
}

void HotUpdateController::_setToStartState(const std::string& requestBody) {
    downloadState.set_stage(Start);
    downloadState.set_processedassetcount(0);
    downloadState.set_spare3(0);
    downloadState.set_downloadedbytes(0);
    downloadState.set_spare6(0);
    downloadState.clear_lasterrormsg();
    downloadState.clear_patches();
    downloadState.clear_kvinfos();
    downloadState.set_requestbody(requestBody);
    localState.set_lastlocalrequesttime(getTime());
    _onStateChanged();
}

void HotUpdateController::_execHotUpdate(HotUpdateTiming timing) {
    startObservers();
    for (int step = 0; step < mostSteps; ++step) {
        _doNextStep(timing);
        _onStateChanged();
        if (kRunStopStages.contains(downloadState.stage())) break;
    }
    if (downloadState.stage() == Error) _sendHotUpdateFailedEvent(downloadState.lasterrormsg());
    const bool isAnswered = downloadState.lasterrormsg().empty();
    if (isAnswered) _confirmPatches();
    endObservers(summary());
    if (isAnswered) arePatchesWaiting = false;
}

void HotUpdateController::_doNextStep(HotUpdateTiming timing) {
    switch (downloadState.stage()) {
        case Start:
        case Syncing:
            // There is nothing to do: the folders of patches were tidied up when the game started.
            return downloadState.set_stage(SyncComplete);
        case SyncComplete:
        case FetchingList:
            return _fetchHotUpdateInstructions(timing);
        case FetchListComplete:
        case DownloadingResources:
            return _downloadResources();
        case DownloadResourcesComplete:
        case Commiting:
            return _commitResources();
        case CommitComplete:
        case ApplingLocalPatch:
            return _applyLocalPatch();
        case ApplyLocalPatchComplete:
            downloadState.set_stage(HotUpdateComplete);
            return _sendHotUpdateCompleteEvent();
        default:
            return;
    }
}

void HotUpdateController::_applyLocalPatch() {
    const LocalState installed = localState;
    const bool isNew = _markSettingsApplied();
    if (isNew) {
        const std::lock_guard guard(fileMutex);
        for (const KVInfo& set : installed.kvinfos()) {
            if (!set.applied()) unwrittenSettings.insert(set.id());
        }
    }
    onMainThread([this, installed, isNew] {
        applyLocalPatch(installed);
        if (isNew) stateWorker.submitTask([this, installed] { _confirmSettings(installed); });
    });
    downloadState.set_stage(isNew ? ApplyLocalPatchComplete : HotUpdateComplete);
}

void HotUpdateController::_confirmPatches() {
    onMainThread([this, installed = localState] {
        const int version = platform().getAppVersion();
        if (store().getInt(appVersionKey, unknownVersion) == version) return;
        updateSearchPaths(installed);
        store().setInt(appVersionKey, version);
    });
}

// ---- The saved state of the hot update.

bool HotUpdateController::_markSettingsApplied() {
    bool isNew = false;
    for (KVInfo& set : *localState.mutable_kvinfos()) {
        isNew = isNew || !set.applied();
        set.set_applied(true);
    }
    return isNew;
}

// Saves `downloadState` and `localState`. A setting is saved as applied only once the main thread has written
// it. The process may be killed before that, because the main thread may stand still while the game is in the
// background.
void HotUpdateController::_storeState() {
    if (!hasHost()) return;
    {
        const std::lock_guard guard(stateMutex);
        savedState = localState;
    }
    const std::lock_guard guard(fileMutex);
    LocalState stored = localState;
    for (KVInfo& set : *stored.mutable_kvinfos()) {
        if (unwrittenSettings.contains(set.id())) set.set_applied(false);
    }
    serializeHotUpdateState(downloadState, stateFolder + downloadStateFile);
    serializeHotUpdateState(stored, stateFolder + localStateFile);
}

// Marks the settings in `written` as applied in the state file. Does not change `localState`, because a run
// may be using it.
void HotUpdateController::_confirmSettings(const LocalState& written) {
    const std::lock_guard guard(fileMutex);
    for (const KVInfo& set : written.kvinfos()) unwrittenSettings.erase(set.id());
    LocalState stored;
    if (!deserializeHotUpdateState(stored, stateFolder + localStateFile)) return;
    for (KVInfo& set : *stored.mutable_kvinfos()) {
        const auto isSet = [&set](const KVInfo& other) { return other.id() == set.id(); };
        if (std::any_of(written.kvinfos().begin(), written.kvinfos().end(), isSet)) set.set_applied(true);
    }
    serializeHotUpdateState(stored, stateFolder + localStateFile);
}

// Notes and logs what went wrong. The run may go on all the same, and then ends without an event about it.
// `answer`, which the server gave, is not logged, because it may be a long page.
void HotUpdateController::_setErrorState(const std::string& reason, const std::string& answer) {
    engine::log("Hot update: %s", reason.c_str());
    downloadState.set_lasterrormsg(reason + answer);
    downloadState.set_stage(Error);
}

void HotUpdateController::_onStateChanged() {
    _storeState();
    stateObservers(downloadState);
}

// ---- Reports.

DownloadSummary HotUpdateController::summary() const {
    DownloadSummary summary;
    summary.success = downloadState.stage() == HotUpdateComplete;
    summary.downloadedBytes = static_cast<int32_t>(downloadState.downloadedbytes());
    summary.processedAssetCount = downloadState.processedassetcount();
    const auto add = [&summary](const std::string& path) {
        summary.changedFiles.push_back(path.substr(path.starts_with('/')));
    };
    std::set<std::string> withdrawn;
    for (const PatchUpdateInfo& patch : downloadState.patches()) {
        for (const AssetCommitState& operation : patch.assetcommits()) add(operation.assetrelativepath());
        if (patch.toversion() == 0) withdrawn.insert(patch.patchname());
    }
    // The server does not list the files of a patch that it withdraws or leaves installed.
    const bool isConfirmed = arePatchesWaiting && downloadState.lasterrormsg().empty();
    for (const LocalPatchInfo& patch : localState.patches()) {
        if (!isConfirmed && !withdrawn.contains(patch.patchname())) continue;
        std::ranges::for_each(filesBelow(patch.mainpath()), add);
        for (const std::string& path : patch.temppaths()) std::ranges::for_each(filesBelow(path), add);
    }
    return summary;
}

void HotUpdateController::_sendHotUpdateCompleteEvent() const {
    _sendEvent("HotUpdateComplete", {});
}

void HotUpdateController::_sendHotUpdateFailedEvent(const std::string& reason) const {
    _sendEvent("HotUpdateFail", {{"error_msg", reason}});
}

// Sends an event from the main thread. The event tells which updates are installed at the time of this call,
// because the next run may change them before the event is sent.
void HotUpdateController::_sendEvent(const std::string& name,
                                     std::map<std::string, std::string> properties) const {
    properties["hotupdate_patch_info"] = patchTextOf(localState);
    properties["hotupdate_kv_info"] = settingsTextOf(localState);
    onMainThread([name, properties]() mutable {
        properties["crash_count"] = std::to_string(kept().getCrashTimes());
        zubAnalytics::ZubGoogleAnalytics::getInstance()->_onZubANACustomEvent(name, properties);
    });
}

}  // namespace QXHotUpdate
