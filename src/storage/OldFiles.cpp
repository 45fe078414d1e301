#include "storage/OldFiles.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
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

// Removes an empty file that `makePlaces` has made.
void removePlace(const fs::path& place) {
    std::error_code error;
    if (fs::is_regular_file(place, error) && fs::is_empty(place, error)) fs::remove(place, error);
}

void safeRename(const fs::path& from, const fs::path& to) {
    std::error_code error, unmade;
    fs::create_directories(to.parent_path(), unmade);
    fs::rename(from, to, error);
    if (!error) return;
    note(from, error);
    removePlace(to);
}

}  // namespace

OldFiles::OldFiles(const std::string& base, const DataSyncConfig& config, const std::string& syncFolder,
                   const std::string& insyncFolder) {
    std::vector<std::string> files;
    listFiles(base, files);
    for (const std::string& file : files) {
        const std::string path = file.substr(base.size());
        if (containsAny(path, neverMoved)) continue;
        const bool stays = config.insyncFiles.contains(path) || containsAny(path, config.insyncPathParts);
        moves_.push_back({file, (stays ? insyncFolder : syncFolder) + path});
    }
}

bool OldFiles::makePlaces() const {
    const auto makePlace = [](const Move& move) {
        std::error_code error;
        fs::create_directories(move.to.parent_path(), error);
        return fs::exists(move.to, error) || std::ofstream(move.to).is_open();
    };
    if (std::ranges::all_of(moves_, makePlace)) return true;
    for (const Move& move : moves_) removePlace(move.to);
    return false;
}

void OldFiles::move() const {
    for (const Move& move : moves_) safeRename(move.from, move.to);
}

bool holdsData(const std::string& folder) {
    std::error_code error, unknown;
    fs::recursive_directory_iterator entry(folder, error);
    for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
        if (entry->is_regular_file(unknown) && !fs::is_empty(entry->path(), unknown)) return true;
    }
    return false;
}
