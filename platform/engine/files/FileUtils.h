#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Value.h"
#include "engine/files/Data.h"

namespace engine {

class ResourcePack;

// Finds, reads and writes files, from any thread. A full path is absolute or begins with "assets/", the
// package folder; any other name is looked for in the search paths. Names are compared byte for byte.
// Functions that write, rename or remove take absolute paths only.
class FileUtils {
public:
    static FileUtils* getInstance();

    // Looks for a file in the search paths and returns its full path; empty when none of them has the file. A
    // full path comes back unchanged, whether the file exists or not.
    std::string fullPath(const std::string& name) const;

    // Remembers the search paths of one moment. With a Moment, `fullPath` searches these paths and the
    // folders that their files have moved to since then.
    struct Moment {
        std::vector<std::string> searchPaths;
        size_t moves;  // how many moves `noteMove` had noted at that moment
    };
    Moment getMoment() const;
    std::string fullPath(const std::string& name, const Moment& moment) const;

    // Call this when files of a search path move to another folder. If `searchPath` is a search path at
    // present, `folder` becomes the next one after it. An earlier Moment still finds the files, even when
    // `folder` is no longer a search path. Does nothing if `folder` is a search path already.
    void noteMove(const std::string& searchPath, const std::string& folder);

    bool fileExists(const std::string& name) const;    // whether there is a regular file of this name
    bool folderExists(const std::string& path) const;  // whether the folder exists; a final "/" is ignored
    int64_t fileSize(const std::string& name) const;   // the size in bytes; -1 when the file is missing

    Data readBytes(const std::string& name) const;  // the content; null data if the file cannot be read
    std::string readText(const std::string& name) const;

    // Returns the dictionary of an XML property list; empty when the file is missing, broken or holds
    // something else.
    ValueMap readPropertyList(const std::string& name) const;

    // Writes a text file. The text goes to a new file, which then replaces the old one, so an interrupted
    // write leaves the old file as it was. Returns false when writing fails or the path is not absolute.
    bool writeText(const std::string& text, const std::string& path);
    // Writes bytes to a file in the same way as `writeText` writes a text. For null data returns false and
    // writes nothing.
    bool writeBytes(const Data& data, const std::string& path);

    // Makes a folder and its missing parent folders. Returns true when the folder exists afterwards.
    bool createFolder(const std::string& path);
    bool removeFile(const std::string& path);  // returns whether a file was removed
    // Renames a file. A file that is already at `to` is replaced.
    bool renameFile(const std::string& from, const std::string& to);

    // Removes the folder with all its contents; links are removed, never what they point to. Returns true
    // when the folder is gone, or was not there before.
    bool removeFolder(const std::string& path);

    // Returns the full paths of all files and folders directly in `folder`, sorted; those of folders end in
    // "/".
    std::vector<std::string> listFiles(const std::string& folder) const;

    // Returns the sorted names of the files in a folder of the package, or nothing if the package has no such
    // folder. An empty name means the package itself. Search paths and the resource pack make no difference.
    std::optional<std::vector<std::string>> packageFiles(const std::string& folder) const;

    // Returns the folder for the game's files: absolute, existing and ending in "/". It may change while the
    // game runs, so ask each time.
    std::string writablePath();
    // Like `writablePath`, but for files that must stay on this device.
    std::string insyncPath();
    // Returns the folder for the game's files that is used unless a FolderRouter names another one. It never
    // changes.
    std::string baseWritablePath() const;

    enum class Folder { Writable, Insync };
    // A function that chooses the folders that `writablePath` and `insyncPath` return. Each call of these two
    // calls the function, on the same thread. Inside the function both return the base writable path.
    using FolderRouter = std::function<std::string(Folder)>;
    void setFolderRouter(FolderRouter router);

    // Returns the search paths in the order in which they are searched. Each ends in "/"; the package is
    // always among them.
    std::vector<std::string> searchPaths() const;
    void setSearchPaths(const std::vector<std::string>& paths);
    void addSearchPath(const std::string& path, bool atFront = false);
    void removeSearchPath(const std::string& path);  // removes a search path, but never the package folder

    // Does nothing, because look-ups are never cached.
    void purgeCachedPaths() {}

    // Installs the pack, which tells where files are stored and deciphers them. The pack must live as long as
    // it is installed. Null removes it.
    void setResourcePack(ResourcePack* pack);

    // Sets whether `fullPath` logs a line when it does not find a file. The default is false.
    void setMissingFileNotice(bool on);
    bool missingFileNotice() const;

private:
    struct State;

    FileUtils();

    std::string route(Folder folder);

    std::unique_ptr<State> state_;
};

}  // namespace engine
