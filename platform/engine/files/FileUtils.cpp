/*
 * Turns names into full paths and does the file work on them. A look-up goes through
 * `State::find`, which tries each search path in order and lets an installed resource pack map the
 * name first; `folders::onDisk` then turns the full path into the one the system gets. State is
 * shared by all threads: its lock guards the search paths, the moves and the router, while the
 * pack and the notice flag are atomic. A list of search paths is never changed once it is
 * published, but replaced by a new one, so a search can go on without the lock.
 */
#include "engine/files/FileUtils.h"

#include <sys/stat.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <utility>

#include "engine/files/PropertyList.h"
#include "engine/files/RemovableFolder.h"
#include "engine/files/ResourcePack.h"
#include "engine/services/Folders.h"
#include "engine/services/Log.h"
#include "engine/services/WholeFile.h"

namespace engine {
namespace {

using Paths = std::vector<std::string>;

// Plain "assets" does not count as full. `storedForm` and `findFolder` therefore add the final
// slash before they ask.
bool isFull(const std::string& name) {
    return name.starts_with('/') || name.starts_with("assets/");
}

std::string asFolder(std::string path) {
    if (!path.ends_with('/')) path += '/';
    return path;
}

// Brings a search path into the one form in which paths are stored, so that equal paths can be
// found by comparing texts. "images" becomes "assets/images/", "/data/x" becomes "/data/x/", and
// an empty path becomes "assets/".
std::string storedForm(const std::string& searchPath) {
    const std::string path = searchPath.empty() ? "assets/" : asFolder(searchPath);
    return isFull(path) ? path : "assets/" + path;
}

// With an error code passed in, a missing file gives a status that is neither file nor folder
// instead of an exception. Links are followed.
std::filesystem::file_status statusOf(const std::string& fullPath) {
    std::error_code error;
    return std::filesystem::status(folders::onDisk(fullPath), error);
}

bool isFile(const std::string& fullPath) {
    return std::filesystem::is_regular_file(statusOf(fullPath));
}

bool isFolder(const std::string& fullPath) {
    return std::filesystem::is_directory(statusOf(fullPath));
}

// Returns whether files may be written to this path. Only absolute paths are allowed.
bool isWritable(const std::string& path) {
    return path.starts_with('/') && !folders::onDisk(path).empty();
}

// True while this thread is inside the FolderRouter. It is kept for each thread, so that a router
// running on one thread does not send the others to the base folder.
thread_local bool routing = false;

}  // namespace

struct FileUtils::State {
    mutable std::mutex lock;
    std::shared_ptr<const Paths> searchPaths = std::make_shared<Paths>(Paths{"assets/"});
    // Each entry names a search path and a folder that files of this path have moved to.
    std::vector<std::pair<std::string, std::string>> moves;
    std::shared_ptr<const FolderRouter> router;
    std::atomic<ResourcePack*> pack = nullptr;
    std::atomic<bool> missingFileNotice = false;

    // Returns the present search paths. Another thread may replace them at any time, so keep the pointer
    // while reading them.
    std::shared_ptr<const Paths> paths() const {
        std::lock_guard guard(lock);
        return searchPaths;
    }

    // The pointer that `paths` returns lives until the end of this whole expression, so the list
    // stays valid during the search.
    std::string find(const std::string& name) const { return find(name, *paths()); }

    std::string find(const std::string& name, const Paths& paths) const {
        if (name.empty() || isFull(name)) return name;
        // "ui/a.png" is split into "ui/" and "a.png". Without a slash `rfind` gives npos, and
        // adding 1 wraps to 0, so the whole name is the file.
        const size_t split = name.rfind('/') + 1;
        for (const std::string& path : paths) {
            // Both parts are built anew for each search path, so that what `mapName` makes of them
            // for one path does not carry over to the next.
            std::string folder = path + name.substr(0, split);
            std::string file = name.substr(split);
            if (ResourcePack* installed = pack) installed->mapName(folder, file);
            if (isFile(folder + file)) return folder + file;
        }
        return {};
    }

    // Returns a folder's full path, ending in "/". A name is looked for in the search paths; the result is
    // empty when none of them has the folder. A full path is not checked.
    std::string findFolder(const std::string& name) const {
        const std::string folder = asFolder(name);
        if (name.empty() || isFull(folder)) return name.empty() ? name : folder;
        // The pointer must have a name here: a temporary one could be gone before the loop reads
        // the list.
        const auto current = paths();
        for (const std::string& path : *current) {
            if (isFolder(path + folder)) return path + folder;
        }
        return {};
    }
};

FileUtils* FileUtils::getInstance() {
    static FileUtils* only = new FileUtils;
    return only;
}

FileUtils::FileUtils() : state_(std::make_unique<State>()) {}

std::string FileUtils::fullPath(const std::string& name) const {
    std::string path = state_->find(name);
    if (path.empty() && missingFileNotice()) log("no such file: %s", name.c_str());
    return path;
}

FileUtils::Moment FileUtils::getMoment() const {
    std::lock_guard guard(state_->lock);
    // Both are taken under one lock. Otherwise a move noted in between could be missing from the
    // paths and yet be counted as known.
    return {*state_->searchPaths, state_->moves.size()};
}

// Puts the folders of later moves right behind the path that they belong to. With saved paths
// "/a/" and "assets/" and a later move from "/a/" to "/b/", the search order is "/a/", "/b/",
// "assets/". The lock is released before the search, so slow disk access does not hold up other
// threads.
std::string FileUtils::fullPath(const std::string& name, const Moment& moment) const {
    Paths paths;
    {
        std::lock_guard guard(state_->lock);
        const auto& moves = state_->moves;
        for (const std::string& path : moment.searchPaths) {
            paths.push_back(path);
            for (size_t i = moment.moves; i < moves.size(); ++i)
                if (moves[i].first == path) paths.push_back(moves[i].second);
        }
    }
    return state_->find(name, paths);
}

void FileUtils::noteMove(const std::string& searchPath, const std::string& folder) {
    const std::string from = storedForm(searchPath), to = asFolder(folder);
    std::lock_guard guard(state_->lock);
    Paths paths = *state_->searchPaths;
    if (std::find(paths.begin(), paths.end(), to) != paths.end()) return;
    // The move is noted even if `from` is no longer a search path, because an earlier Moment may
    // still hold it.
    state_->moves.emplace_back(from, to);
    const auto place = std::find(paths.begin(), paths.end(), from);
    if (place == paths.end()) return;
    paths.insert(place + 1, to);
    state_->searchPaths = std::make_shared<const Paths>(std::move(paths));
}

bool FileUtils::fileExists(const std::string& name) const {
    return isFile(state_->find(name));
}

bool FileUtils::folderExists(const std::string& path) const {
    return isFolder(state_->findFolder(path));
}

// Uses `find` and not `fullPath`, so asking for a missing file logs nothing. Folders give -1 as
// well.
int64_t FileUtils::fileSize(const std::string& name) const {
    struct stat status;
    const bool found = stat(folders::onDisk(state_->find(name)).c_str(), &status) == 0;
    return found && S_ISREG(status.st_mode) ? status.st_size : -1;
}

// Without a pack the file is simply read. With one, its cached content is preferred; otherwise the
// file is read and, if enciphered, deciphered in place.
Data FileUtils::readBytes(const std::string& name) const {
    const std::string path = fullPath(name);
    if (path.empty()) return {};
    // Read once, so that all steps below use the same pack even if another is installed meanwhile.
    ResourcePack* const pack = state_->pack;
    const auto stored = [&] {
        auto content = readWholeFile(folders::onDisk(path));
        return content ? Data(std::move(*content)) : Data();
    };
    if (!pack) return stored();

    Data data;
    if (pack->cached(path, data)) return data;
    const bool enciphered = pack->isEnciphered(path);
    data = stored();
    if (enciphered && !data.isNull()) {
        pack->decipher(data.bytes(), data.size());
        // Comes after `decipher`, so that the pack is offered the deciphered bytes. Files that are
        // not enciphered are not offered.
        pack->offer(path, data.bytes(), data.size());
    }
    return data;
}

// A missing file gives an empty text, just like an empty file; use `readBytes` to tell them apart.
std::string FileUtils::readText(const std::string& name) const {
    return readBytes(name).takeText();
}

ValueMap FileUtils::readPropertyList(const std::string& name) const {
    const Data data = readBytes(name);
    return data.isNull() ? ValueMap() : parsePropertyList(data.view(), name);
}

bool FileUtils::writeText(const std::string& text, const std::string& path) {
    return isWritable(path) && replaceWholeFile(path, text);
}

// Empty data is not null and writes an empty file.
bool FileUtils::writeBytes(const Data& data, const std::string& path) {
    return !data.isNull() && isWritable(path) && replaceWholeFile(path, data.view());
}

bool FileUtils::createFolder(const std::string& path) {
    std::error_code error;
    if (isWritable(path)) std::filesystem::create_directories(path, error);
    // The result rests on what is on the disk afterwards, not on `error`. A folder that was there
    // before counts as success, even one in the package that could not be made here.
    return isFolder(path);
}

bool FileUtils::removeFile(const std::string& path) {
    std::error_code error;
    // `remove` would also delete an empty folder, so folders are refused first. `symlink_status`
    // looks at a link itself; a link to a folder therefore passes, and only the link is removed.
    return isWritable(path) && !std::filesystem::is_directory(std::filesystem::symlink_status(path, error)) &&
           std::filesystem::remove(path, error);
}

bool FileUtils::renameFile(const std::string& from, const std::string& to) {
    return isWritable(from) && isWritable(to) && std::rename(from.c_str(), to.c_str()) == 0;
}

bool FileUtils::removeFolder(const std::string& path) {
    const std::string folder = removableFolder(path);
    if (folder.empty()) return false;
    std::error_code error;
    // `removableFolder` has cut off a final "/", so a link is seen here as a link. `isFolder`
    // below follows it: a link to a folder goes on to `remove_all`, which deletes just the link,
    // while a file or a link to a file is refused.
    const auto status = std::filesystem::symlink_status(folder, error);
    if (!std::filesystem::exists(status)) return true;
    if (!isFolder(folder)) return false;
    std::filesystem::remove_all(folder, error);
    return !error;
}

std::vector<std::string> FileUtils::listFiles(const std::string& folder) const {
    const std::string path = state_->findFolder(folder);
    std::error_code error;
    std::vector<std::string> entries;
    std::filesystem::directory_iterator entry(folders::onDisk(path), error);
    // An error while reading ends the loop, and the entries found so far are returned.
    for (; !error && entry != std::filesystem::directory_iterator(); entry.increment(error)) {
        std::error_code unknown;
        const bool isFolder = entry->is_directory(unknown);
        entries.push_back(path + entry->path().filename().string() + (isFolder ? "/" : ""));
    }
    std::sort(entries.begin(), entries.end());
    return entries;
}

// The path begins with "assets/", so `listFiles` takes it as full and does not search. An empty
// name becomes "assets//"; the listed paths begin with the same text, so cutting off `path.size()`
// characters still leaves the bare name.
std::optional<std::vector<std::string>> FileUtils::packageFiles(const std::string& folder) const {
    std::string path = asFolder(folder);
    if (!path.starts_with("assets/")) path = "assets/" + path;
    if (!isFolder(path)) return std::nullopt;
    std::vector<std::string> names;
    for (const std::string& file : listFiles(path))
        if (isFile(file)) names.push_back(file.substr(path.size()));
    return names;
}

std::string FileUtils::writablePath() {
    return route(Folder::Writable);
}

std::string FileUtils::insyncPath() {
    return route(Folder::Insync);
}

std::string FileUtils::baseWritablePath() const {
    // Makes the folder if it is missing: the game itself may have deleted it.
    std::error_code error;
    std::filesystem::create_directories(folders::writable(), error);
    return folders::writable();
}

// Asks the router for a folder and falls back to the base folder if there is no router, if its
// answer is not absolute, or if that folder cannot be made. A call from inside the router gets the
// base folder at once, which prevents endless recursion.
std::string FileUtils::route(Folder folder) {
    if (routing) return baseWritablePath();
    std::shared_ptr<const FolderRouter> router;
    {
        std::lock_guard guard(state_->lock);
        // The router is copied out and called without the lock, since it may call functions of
        // this class that take the same lock. The copy also keeps it alive if another thread
        // replaces it during the call.
        router = state_->router;
    }
    if (!router) return baseWritablePath();

    routing = true;
    const std::string path = (*router)(folder);
    routing = false;
    return path.starts_with('/') && createFolder(path) ? asFolder(path) : baseWritablePath();
}

void FileUtils::setFolderRouter(FolderRouter router) {
    std::lock_guard guard(state_->lock);
    // An empty function is stored as null, which `route` checks before calling.
    state_->router = router ? std::make_shared<const FolderRouter>(std::move(router)) : nullptr;
}

std::vector<std::string> FileUtils::searchPaths() const {
    return *state_->paths();
}

// The first of several equal paths keeps its place, and the package is added last unless it is
// listed already. "b", "" and "b/" give "assets/b/" and "assets/".
void FileUtils::setSearchPaths(const std::vector<std::string>& paths) {
    Paths stored;
    const auto append = [&](const std::string& path) {
        if (std::find(stored.begin(), stored.end(), path) == stored.end()) stored.push_back(path);
    };
    for (const std::string& path : paths) append(storedForm(path));
    append("assets/");

    std::lock_guard guard(state_->lock);
    state_->searchPaths = std::make_shared<const Paths>(std::move(stored));
}

void FileUtils::addSearchPath(const std::string& path, bool atFront) {
    const std::string stored = storedForm(path);
    std::lock_guard guard(state_->lock);
    Paths paths = *state_->searchPaths;
    const auto place = std::find(paths.begin(), paths.end(), stored);
    // At the front, a path already present is moved there. Otherwise it keeps its place, so adding
    // it again does not change the search order.
    if (atFront) {
        if (place != paths.end()) paths.erase(place);
        paths.insert(paths.begin(), stored);
    } else if (place == paths.end()) {
        paths.push_back(stored);
    }
    state_->searchPaths = std::make_shared<const Paths>(std::move(paths));
}

void FileUtils::removeSearchPath(const std::string& path) {
    const std::string stored = storedForm(path);
    // This also catches an empty path, whose stored form is the package folder.
    if (stored == "assets/") return;
    std::lock_guard guard(state_->lock);
    Paths paths = *state_->searchPaths;
    std::erase(paths, stored);
    state_->searchPaths = std::make_shared<const Paths>(std::move(paths));
}

void FileUtils::setResourcePack(ResourcePack* pack) {
    state_->pack = pack;
}

void FileUtils::setMissingFileNotice(bool on) {
    state_->missingFileNotice = on;
}

bool FileUtils::missingFileNotice() const {
    return state_->missingFileNotice;
}

}  // namespace engine
