#pragma once
// Where the trees get their files from.

#include <string>

// Reading a tree takes `GetSize` and one `Read`; the rest is there for others who use the same files.
class TreeFile {
public:
    enum class From { Start, Position, End };

    virtual ~TreeFile() = default;

    virtual unsigned Read(void* buffer, unsigned count) = 0;  // 1 = good
    virtual unsigned GetSize() = 0;

    virtual unsigned Write(const void*, unsigned) { return 0; }
    virtual unsigned Seek(int, From) { return 0; }
    virtual void Flush() {}
    virtual unsigned GetCurrentPosition() { return Seek(0, From::Position); }
};

// The one constructed last is asked; its destruction brings the one before back.
class TreeFileManager {
public:
    enum class Mode { Read, Write };

    TreeFileManager();
    virtual ~TreeFileManager();

    TreeFileManager(const TreeFileManager&) = delete;
    TreeFileManager& operator=(const TreeFileManager&) = delete;

    static TreeFileManager* getInstance();  // null when there is none

    // The path is "/", the tree's path and ".xml". Null when there is no such file.
    virtual TreeFile* FileOpen(const std::string& path, Mode mode) = 0;
    virtual void FileClose(TreeFile* file) = 0;

    virtual bool FileExists(const std::string&) { return false; }
    virtual long FileGetSize(const std::string&) { return 0; }
    virtual std::string GetCurrentWorkingDirectory() { return {}; }
};
