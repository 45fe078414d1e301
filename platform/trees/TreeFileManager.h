#pragma once

#include <string>

// An open file of a tree. To read a tree, only `GetSize` and one call of `Read` are needed. The other
// functions are for other code that uses such files.
class TreeFile {
public:
    enum class From { Start, Position, End };

    virtual ~TreeFile() = default;

    // Reads `count` bytes into `buffer`. Returns 1 after a success, and any other number after a failure.
    virtual unsigned Read(void* buffer, unsigned count) = 0;
    virtual unsigned GetSize() = 0;

    virtual unsigned Write(const void*, unsigned) { return 0; }
    virtual unsigned Seek(int, From) { return 0; }
    virtual void Flush() {}
    virtual unsigned GetCurrentPosition() { return Seek(0, From::Position); }
};

// Opens the files of behaviour trees. The manager that was made last is used. Once that manager is destroyed,
// its predecessor is used again.
class TreeFileManager {
public:
    enum class Mode { Read, Write };

    TreeFileManager();
    virtual ~TreeFileManager();

    TreeFileManager(const TreeFileManager&) = delete;
    TreeFileManager& operator=(const TreeFileManager&) = delete;

    static TreeFileManager* getInstance();  // returns null if there is no manager

    // Opens the file of a tree; null if there is none. `path` consists of the text that
    // `TreeWorkspace::setFilePath` has set, "/", the tree's path and ".xml".
    virtual TreeFile* FileOpen(const std::string& path, Mode mode) = 0;
    virtual void FileClose(TreeFile* file) = 0;

    virtual bool FileExists(const std::string&) { return false; }
    virtual long FileGetSize(const std::string&) { return 0; }
    virtual std::string GetCurrentWorkingDirectory() { return {}; }
};
