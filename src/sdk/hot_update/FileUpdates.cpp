#include "sdk/hot_update/FileUpdates.h"

#include <algorithm>

#include "engine/scene/scheduler.h"
#include "sdk/hot_update/HotUpdateController.h"

void QXHotUpdate::listenForNewFile(const std::string& name, const std::function<void()>& reload) {
    HotUpdateController::getInstance()->endObservers.append([name, reload](const DownloadSummary& update) {
        const auto& files = update.changedFiles;
        if (!update.success || std::find(files.begin(), files.end(), name) == files.end()) return;
        engine::scheduler().runOnMainThread(reload);
    });
}
