#pragma once
// The file of a store while this process may write it.

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

// Keeps other processes from writing what this one writes: a lock on a small file beside it.
class WriterLock {
public:
    // Null while another process holds it, or when the file can be neither made nor read.
    static std::unique_ptr<WriterLock> take(const std::string& path);
    ~WriterLock();

private:
    explicit WriterLock(int file) : file_(file) {}

    int file_;
};

// The disk keeps room for every byte of it, so that a full one refuses nothing later.
class StoreFile {
public:
    // An existing file, made at least as large as said. Null when that fails.
    static std::unique_ptr<StoreFile> open(const std::string& path, size_t size);
    ~StoreFile();

    size_t size() const { return size_; }
    bool growTo(size_t size);

    // Within the size. A killed process leaves what it has written. After the first failure nothing more is
    // written.
    void write(size_t offset, std::string_view bytes);
    bool hasFailed() const { return hasFailed_; }

    void flush();  // waits for the disk

private:
    explicit StoreFile(int file) : file_(file) {}

    int file_;
    size_t size_ = 0;
    bool hasFailed_ = false;
};
