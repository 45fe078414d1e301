#pragma once
// The file of a store while this process may write it.

#include <cstddef>
#include <cstdint>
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

// Every byte is backed by disk space before it is touched, because a full disk would end the process
// otherwise.
class MappedFile {
public:
    // An existing file, made at least as large as said. Null when that fails.
    static std::unique_ptr<MappedFile> open(const std::string& path, size_t size);
    ~MappedFile();

    size_t size() const { return size_; }
    bool growTo(size_t size);

    // Both within the size.
    void write(size_t offset, std::string_view bytes);
    // In one step, and after everything written before it. The offset is a multiple of 8.
    void writeNumber(size_t offset, uint64_t number);

    void flush();      // waits for the disk
    void flushSoon();  // only starts it

private:
    explicit MappedFile(int file) : file_(file) {}

    int file_;
    uint8_t* bytes_ = nullptr;
    size_t size_ = 0;
};
