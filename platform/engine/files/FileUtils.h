#pragma once
// Finds, reads and writes files by the names that the game uses.

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/files/Data.h"

namespace engine {

class ResourcePack;

// Safe from any thread. A full path is absolute or begins with "assets/", which is the package; other names
// are looked for in the search paths. Names are compared byte for byte.
class FileUtils {
public:
    static FileUtils* getInstance();

    // Empty when there is no such file. A full path comes back unchanged, whether it exists or not.
    std::string fullPath(const std::string& name) const;

    // The same as at an earlier moment, for who still needs the files of that time.
    struct Moment {
        std::vector<std::string> searchPaths;
        size_t moves;  // before it
    };
    Moment getMoment() const;
    std::string fullPath(const std::string& name, const Moment& moment) const;

    // Files that leave a search path for another folder from now on are found there by the look-up above.
    void noteMove(const std::string& searchPath, const std::string& folder);

    bool fileExists(const std::string& name) const;    // regular files only
    bool folderExists(const std::string& path) const;  // with or without a final "/"
    int64_t fileSize(const std::string& name) const;   // -1 when missing

    Data readBytes(const std::string& name) const;  // null when missing, unreadable or a folder
    std::string readText(const std::string& name) const;

    // The dictionary of an XML property list; empty when the file is missing, broken or holds something else.
    ValueMap readPropertyList(const std::string& name) const;

    // Written beside the target and renamed over it: an interrupted write leaves the old file. Like
    // everything below they take absolute paths only; the package is never changed.
    bool writeText(const std::string& text, const std::string& path);
    bool writeBytes(const Data& data, const std::string& path);

    bool createFolder(const std::string& path);  // with all missing levels; true also when it is there
    bool removeFile(const std::string& path);    // true when a file was removed
    bool renameFile(const std::string& from, const std::string& to);  // replaces an existing file

    // With all contents. Removes links, never what they point to. A missing folder is no error.
    bool removeFolder(const std::string& path);

    // Full paths of the direct entries, sorted; folders end in "/".
    std::vector<std::string> listFiles(const std::string& folder) const;

    // Both are absolute, exist and end in "/". The answer changes in mid-run, so ask each time.
    std::string writablePath();
    std::string insyncPath();
    std::string baseWritablePath() const;

    // Asked on every call of the two above, on the calling thread. A call that the router itself makes gets
    // the base writable path.
    enum class Folder { Writable, Insync };
    using FolderRouter = std::function<std::string(Folder)>;
    void setFolderRouter(FolderRouter router);

    // In search order; every path ends in "/". The package is always among them.
    std::vector<std::string> searchPaths() const;
    void setSearchPaths(const std::vector<std::string>& paths);
    void addSearchPath(const std::string& path, bool atFront = false);

    // Look-ups are never cached, so there is nothing to forget.
    void purgeCachedPaths() {}

    // From now on the pack may rename and decipher what is read. Never destroyed while installed.
    void setResourcePack(ResourcePack* pack);

    // When on, a failed look-up writes one log line. Off at the start.
    void setMissingFileNotice(bool on);
    bool missingFileNotice() const;

private:
    struct State;

    FileUtils();

    std::string route(Folder folder);

    std::unique_ptr<State> state_;
};

}  // namespace engine
