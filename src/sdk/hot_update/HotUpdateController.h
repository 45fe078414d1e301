#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "engine/base/CallbackList.h"
#include "hot_update/HotUpdateState.pb.h"
#include "json11/json11.hpp"
#include "sdk/hot_update/AsyncWorker.h"

namespace httplib {
class Client;
}

namespace QXHotUpdate {

// What starts a run of the hot update: `OnStart` is the start of the game, `Normal` anything later.
enum class HotUpdateTiming { Normal, OnStart };

inline const std::map<HotUpdateTiming, std::string> kHotUpdateTimingMap = {
    {HotUpdateTiming::Normal, "Normal"}, {HotUpdateTiming::OnStart, "OnStart"}};

// What a run of the hot update has done.
struct DownloadSummary {
    bool success = false;
    int32_t downloadedBytes = 0;
    int32_t processedAssetCount = 0;
    // Paths of the files that the run adds, removes or puts into effect, as in "a/b.json". A failed run lists
    // those that it was to add or remove.
    std::vector<std::string> changedFiles;
    float spare = 0;
};

// A message from the server that asks the player to install a new version of the app.
struct AskForUpdateConfig {
    bool isForce = false;
    std::string url;
    std::string title;
    std::string msg;
};

// Asks a server for patches (files that replace the game's own) and settings, installs them step by step and
// puts them into effect.
//
// The files of an installed patch lie in its main folder. The files of a new version are downloaded to a temp
// folder. Files that the new version does not contain are moved to a delete folder. The next start merges the
// temp folder into the main folder and removes the delete folder. Every step is saved at once, so a process
// killed at any moment leaves either the old version or the new one.
class HotUpdateController {
public:
    // Returns the only controller. The first call puts installed updates into effect and queues a run of the
    // hot update, but only if the app's settings name a host.
    static HotUpdateController* getInstance();
    HotUpdateController(const HotUpdateController&) = delete;
    ~HotUpdateController();

    // ---- Observers. They are called on the hot update's own thread. An observer that takes long, or needs
    // the main thread, must post its work to the main thread.

    // Called after every saved change of the state, and after every file that was downloaded or has failed.
    engine::CallbackList<void(DownloadState)> stateObservers;
    engine::CallbackList<void(DownloadSummary)> endObservers;
    engine::CallbackList<void()> startObservers;
    engine::CallbackList<void(AskForUpdateConfig)> askUpgradeObservers;

    // ---- Runs of the hot update.

    // Starts a run if none is active and the last one began at least 20 minutes ago.
    void onResume();

    // Starts a run. Returns false if a run is active, or if there is no host. `members` are added to the
    // request to the server, and replace its usual members of the same name.
    bool startHotUpdate(const json11::Json::object& members = {});
    void forceUpdate();  // starts a run; if a run is active, the new one follows it

    // ---- What is installed, as it was last saved. These functions can be called from any thread and do not
    // wait for a run.

    LocalState getCurrentLocalState() const;
    // Returns the ids of the installed sets of settings, joined by "_", as in "set_other".
    std::string getCurrentHotUpdateKVInfo() const;
    json11::Json getCurrentLocalStateDebugInfo() const;
    // Returns the names and versions of the patches, joined by "_", as in "patch:3_other:12".
    std::string getCurrentHotUpdatePatchInfo() const;

    // ---- Functions that put installed updates into effect. Main thread only.

    void applyLocalPatch(const LocalState& state) const;
    void updateSearchPaths(const LocalState& state) const;
    // Writes the server's settings to `engine::UserStore`, except sets that are marked as applied.
    void applyKVInfos(const LocalState& state) const;

private:
    HotUpdateController();

    bool hasHost() const { return !stateFolder.empty(); }  // without a host the hot update is off

    // ---- What happens when the game starts.

    void _restoreState();
    void findPatchFolders();
    void _undoUnfinishedCommits();
    // Puts installed patches and settings into effect; returns whether there were new settings.
    bool _applyLocalPatchSync();

    // ---- Runs and their steps.

    void _addHotUpdateTask(HotUpdateTiming timing, const json11::Json::object& members = {});
    void _setToStartState(const std::string& requestBody);
    void _execHotUpdate(HotUpdateTiming timing);
    void _doNextStep(HotUpdateTiming timing);
    void _syncHotUpdatePatchs();
    void _organizeLocalPatch();
    void _cleanPatch();
    void _fetchHotUpdateInstructions(HotUpdateTiming timing);
    void _downloadResources();
    void leaveForNextStart();
    bool needsNextStart(const PatchUpdateInfo& update);
    bool comesAnew(const PatchUpdateInfo& withdrawal) const;
    void removeSupersededDownloads() const;
    void _commitResources();
    void _applyLocalPatch();
    void _confirmPatches();

    // ---- The server's answer.

    void _processInstructions(const std::string& answer);
    void _processPatch(const json11::Json& entry);

    // ---- Downloads.

    bool _downloadPatch(PatchUpdateInfo& patch);
    bool _downloadAndExtractProcess(AssetDownloadState& asset, const std::string& folder);

    // ---- Installation.

    void _commitPatch(PatchUpdateInfo& patch);
    void _commitKVUpdate(const KVInfo& settings);
    LocalPatchInfo* findLocalPatch(const std::string& name);  // the patch of this name, or null
    LocalPatchInfo* _createLocalPatchWithDownloadPatch(const PatchUpdateInfo& patch);
    void _commitAsset(AssetCommitState& operation, const PatchUpdateInfo& patch, LocalPatchInfo& installed,
                      int remainingUses);
    void _commitAddOperation(AssetCommitState& operation, const std::string& folder, int remainingUses);
    void _commitRemoveOperation(AssetCommitState& operation, const PatchUpdateInfo& patch,
                                LocalPatchInfo& installed);
    void _setCommitError(AssetCommitState& operation, const std::string& reason);
    std::string deleteFolderOf(const LocalPatchInfo& installed) const;

    // ---- The saved state of the hot update.

    bool _markSettingsApplied();  // marks all settings as applied; returns whether any were not marked before
    void _confirmSettings(const LocalState& written);
    void _setErrorState(const std::string& reason, const std::string& answer = "");
    void _storeState();
    void _onStateChanged();  // stores the state and calls `stateObservers`

    // ---- Reports.

    static std::string patchTextOf(const LocalState& state);
    static std::string settingsTextOf(const LocalState& state);
    DownloadSummary summary() const;
    void _sendHotUpdateCompleteEvent() const;
    void _sendHotUpdateFailedEvent(const std::string& reason) const;
    void _sendEvent(const std::string& name, std::map<std::string, std::string> properties) const;

    // ---- Members that only the hot update's own thread uses, once its first run has begun.

    LocalState localState;
    DownloadState downloadState;
    // True after an update of the app, until the server has been asked: installed patches have no effect yet.
    bool arePatchesWaiting = false;

    // ---- Other members.

    mutable std::mutex stateMutex;  // guards `savedState`
    LocalState savedState;          // what `localState` was when it was last saved

    std::string stateFolder;                  // the folder of patches and saved states; empty without a host
    std::unique_ptr<httplib::Client> client;  // connection to the update server; null without a usable host

    std::mutex fileMutex;  // guards the state files and `unwrittenSettings`
    // Ids of the sets of settings that the main thread has not written to `engine::UserStore` yet.
    std::set<std::string> unwrittenSettings;

    AsyncWorker stateWorker;
    const std::shared_ptr<AsyncWorker> runWorker = std::make_shared<AsyncWorker>();
};

}  // namespace QXHotUpdate
