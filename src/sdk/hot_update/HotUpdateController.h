#pragma once
// Asks a server for patches (files that replace the game's own) and settings, installs them step by step and
// puts them into effect.
//
// The files of an installed patch lie in its main folder. A new version's files are downloaded and arranged
// in a temp folder of their own, and files that the version no longer has are parked in a delete folder; the
// next start merges the first into the main folder and removes the second. Both states are saved after every
// change, so a process killed at any moment leaves the old version or the new one.

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "callbacks/CallbackList.h"
#include "hot_update/HotUpdateState.pb.h"
#include "json11/json11.hpp"
#include "sdk/hot_update/AsyncWorker.h"

namespace httplib {
class Client;
}

namespace QXHotUpdate {

// What makes a run start.
enum class HotUpdateTiming { Normal, OnStart };

inline const std::map<HotUpdateTiming, std::string> kHotUpdateTimingMap = {
    {HotUpdateTiming::Normal, "Normal"}, {HotUpdateTiming::OnStart, "OnStart"}};

// How a run ended.
struct DownloadSummary {
    bool success = false;
    int32_t downloadedBytes = 0;
    int32_t processedAssetCount = 0;
    std::vector<std::string> changedFiles;  // added or removed, as in "a/b.json"; also those of a failed run
    float spare = 0;
};

// The server wants the player to get a new version of the app.
struct AskForUpdateConfig {
    bool isForce = false;
    std::string url;
    std::string title;
    std::string msg;
};

class HotUpdateController {
public:
    // The first call puts into effect what is installed and queues a run. Without a host in the app's
    // settings it does neither.
    static HotUpdateController* getInstance();
    HotUpdateController(const HotUpdateController&) = delete;
    ~HotUpdateController();

    // Called on the thread of the runs, which holds the state: who wants to do more than take a note posts it
    // to the main thread.
    CallbackList<void(DownloadState)> stateObservers;  // after every saved change
    CallbackList<void(DownloadSummary)> endObservers;
    CallbackList<void()> startObservers;
    CallbackList<void(AskForUpdateConfig)> askUpgradeObservers;

    void onResume();  // runs unless the last run is less than 20 minutes ago

    // False while a run is active, and without a host. The members go into the request, in place of its own
    // of the same name.
    bool startHotUpdate(const json11::Json::object& members = {});
    void forceUpdate();  // after the active run, if there is one

    // What is installed, from any thread and without waiting for a run. A run tells of each step it has
    // saved.
    LocalState getCurrentLocalState() const;
    std::string getCurrentHotUpdateKVInfo() const;  // as in "set_other"
    json11::Json getCurrentLocalStateDebugInfo() const;
    std::string getCurrentHotUpdatePatchInfo() const;  // as in "patch:3_other:12"

    // On the main thread: make the engine follow a state. Settings that are marked as applied stay as they
    // are.
    void applyLocalPatch(const LocalState& state) const;
    void updateSearchPaths(const LocalState& state) const;
    void applyKVInfos(const LocalState& state) const;

private:
    HotUpdateController();

    bool hasHost() const { return !stateFolder.empty(); }  // else nothing is asked, and nothing kept

    // At the start.
    void _restoreState();
    void findPatchFolders();
    void _undoUnfinishedCommits();
    bool _applyLocalPatchSync();  // true when there were new settings

    // Runs and their steps.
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

    // The server's answer.
    void _processInstructions(const std::string& answer);
    void _processPatch(const json11::Json& entry);

    // Downloads.
    bool _downloadPatch(PatchUpdateInfo& patch);
    bool _downloadAndExtractProcess(AssetDownloadState& asset, const std::string& folder);

    // Installation.
    void _commitPatch(PatchUpdateInfo& patch);
    void _commitKVUpdate(const KVInfo& settings);
    LocalPatchInfo* findLocalPatch(const std::string& name);  // null when there is none
    LocalPatchInfo* _createLocalPatchWithDownloadPatch(const PatchUpdateInfo& patch);
    void _commitAsset(AssetCommitState& operation, const PatchUpdateInfo& patch, LocalPatchInfo& installed,
                      int remainingUses);
    void _commitAddOperation(AssetCommitState& operation, const std::string& folder, int remainingUses);
    void _commitRemoveOperation(AssetCommitState& operation, const PatchUpdateInfo& patch,
                                LocalPatchInfo& installed);
    void _setCommitError(AssetCommitState& operation, const std::string& reason);
    std::string deleteFolderOf(const LocalPatchInfo& installed) const;

    // State.
    bool _markSettingsApplied();  // true when there were new ones
    void _confirmSettings(const LocalState& written);
    void _setErrorState(const std::string& reason);
    void _storeState();
    void _onStateChanged();  // stores the state and tells who observes it

    // Reports.
    static std::string patchTextOf(const LocalState& state);
    static std::string settingsTextOf(const LocalState& state);
    DownloadSummary summary() const;
    void _sendHotUpdateCompleteEvent() const;
    void _sendHotUpdateFailedEvent(const std::string& reason) const;
    void _sendEvent(const std::string& name, std::map<std::string, std::string> properties) const;

    // From the first run on they belong to the thread of the runs.
    LocalState localState;
    DownloadState downloadState;
    std::set<std::string> changedPatches;  // since the start

    mutable std::mutex stateMutex;  // of the next
    LocalState savedState;          // what `localState` was when it was last saved

    std::string stateFolder;                  // empty without a host
    std::unique_ptr<httplib::Client> client;  // null without a usable host

    std::mutex fileMutex;                     // of the state files and the next
    std::set<std::string> unwrittenSettings;  // ids of sets that the main thread has yet to write

    AsyncWorker stateWorker;
    const std::shared_ptr<AsyncWorker> runWorker = std::make_shared<AsyncWorker>();
};

}  // namespace QXHotUpdate
