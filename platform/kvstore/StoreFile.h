#pragma once
// Locks and writes the file of a store.

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

// Keeps other processes from writing the store that this process writes. It locks a small file beside the
// store's file.
class WriterLock {
public:
    // Takes the lock on the file `path`, and makes the file if it is missing. Returns null if another process
    // has the lock, or if the file can be neither made nor read.
    static std::unique_ptr<WriterLock> take(const std::string& path);
    ~WriterLock();

private:
    explicit WriterLock(int file) : file_(file) {}

    int file_;
};

// An open file whose whole size is reserved on the disk, so that `write` never fails because the disk is
// full.
class StoreFile {
public:
    // Opens an existing file and makes it at least `size` bytes long. Returns null if that fails.
    static std::unique_ptr<StoreFile> open(const std::string& path, size_t size);
    ~StoreFile();

    size_t size() const { return size_; }
    bool growTo(size_t size);

    // Writes bytes; all must lie within `size()`. They are not lost if the process is killed. After a write
    // has failed, further calls do nothing.
    void write(size_t offset, std::string_view bytes);
    bool hasFailed() const { return hasFailed_; }

    void flush();  // waits until the disk has stored everything

private:
    explicit StoreFile(int file) : file_(file) {}

    int file_;
    size_t size_ = 0;
    bool hasFailed_ = false;
};
