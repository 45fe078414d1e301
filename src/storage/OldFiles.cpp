#include "storage/OldFiles.h"

#include <algorithm>
#include <filesystem>
#include <string_view>

#include "engine/services/Log.h"

namespace fs = std::filesystem;

namespace {

// Files with one of these texts in their paths are not moved: they are already in the game's own folder, or
// belong to other parts of the app.
constexpr std::string_view neverMoved[] = {
    "_game_data",
    ".com.google.firebase.crashlytics.files.v2",
    "firebase_activate.json",
    "UnityAdsStorage-private-data",
    "sp_global_file",
    "sp_global_privacy",
    "ttopenadsdk",
    "ia-global.config",
    "tt_sdk_event_",
    "UnityAdsStorage-public-data",
    "tt_ads_",
    "TTCache",
};

bool containsAny(const std::string& path, const auto& parts) {
    return std::ranges::any_of(parts, [&](const auto& part) { return path.find(part) != path.npos; });
}

void note(const fs::path& path, const std::error_code& error) {
    engine::log("old data stay in %s: %s", path.c_str(), error.message().c_str());
}

// Adds all files in a folder and its subfolders to `files`. If a folder cannot be read, logs that.
void listFiles(const fs::path& folder, std::vector<std::string>& files) {
    std::error_code error;
    fs::directory_iterator entry(folder, error);
    for (; !error && entry != fs::directory_iterator(); entry.increment(error)) {
        std::error_code unknown;
        if (entry->is_directory(unknown)) {
            if (!entry->is_symlink(unknown)) listFiles(entry->path(), files);
        } else {
            files.push_back(entry->path().string());
        }
    }
    if (error) note(folder, error);
}

void safeRename(const fs::path& from, const fs::path& to) {
    std::error_code error;
    fs::create_directories(to.parent_path(), error);
    fs::rename(from, to, error);
    if (error) note(from, error);
}

}  // namespace

void moveOldFiles(const std::string& base, const DataSyncConfig& config, const std::string& syncFolder,
                  const std::string& insyncFolder) {
    std::vector<std::string> files;
    listFiles(base, files);
    for (const std::string& file : files) {
        const std::string path = file.substr(base.size());
        if (containsAny(path, neverMoved)) continue;
        const bool stays = config.insyncFiles.contains(path) || containsAny(path, config.insyncPathParts);
        safeRename(file, (stays ? insyncFolder : syncFolder) + path);
    }
}
