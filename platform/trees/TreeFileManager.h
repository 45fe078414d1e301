#pragma once
// Where the trees get their files from.

#include <string>

// Reading a tree takes `size` and one `read`; the rest is there for others who use the same files.
class TreeFile {
public:
    enum class From { Start, Position, End };

    virtual ~TreeFile() = default;

    virtual unsigned read(void* buffer, unsigned count) = 0;  // 1 = good
    virtual unsigned size() = 0;

    virtual unsigned write(const void*, unsigned) { return 0; }
    virtual unsigned seek(int, From) { return 0; }
    virtual void flush() {}
    virtual unsigned position() { return seek(0, From::Position); }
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
    virtual TreeFile* open(const std::string& path, Mode mode) = 0;
    virtual void close(TreeFile* file) = 0;

    virtual bool exists(const std::string&) { return false; }
    virtual long fileSize(const std::string&) { return 0; }
    virtual std::string currentFolder() { return {}; }
};
