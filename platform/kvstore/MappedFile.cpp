/*
 * Lets one process at a time write a store, and maps the store's file into memory.
 * `MappedFile::open` relies on `growTo` to reserve disk blocks and make the mapping, so later
 * writes are plain memory copies, which the kernel or a flush carries to the disk. Both classes
 * own their descriptor and close it when destroyed.
 */
#include "kvstore/MappedFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cassert>
#include <cstring>

std::unique_ptr<WriterLock> WriterLock::take(const std::string& path) {
    int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    if (file < 0) file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);  // another user's locks as well
    if (file < 0) return nullptr;
    std::unique_ptr<WriterLock> lock(new WriterLock(file));
    // The lock belongs to this one opening of the file, so a second `take` in the same process is
    // refused too.
    return flock(file, LOCK_EX | LOCK_NB) == 0 ? std::move(lock) : nullptr;
}

WriterLock::~WriterLock() {
    ::close(file_);
}

std::unique_ptr<MappedFile> MappedFile::open(const std::string& path, size_t size) {
    const int file = ::open(path.c_str(), O_RDWR | O_CLOEXEC);
    if (file < 0) return nullptr;
    std::unique_ptr<MappedFile> mapped(new MappedFile(file));
    struct stat status;
    if (fstat(file, &status) != 0) return nullptr;
    const size_t present = static_cast<size_t>(status.st_size);
    // Never shrinks the file: with `size` 0, one of 5000 bytes stays at 5000.
    return mapped->growTo(present > size ? present : size) ? std::move(mapped) : nullptr;
}

MappedFile::~MappedFile() {
    if (bytes_) munmap(bytes_, size_);
    ::close(file_);
}

bool MappedFile::growTo(size_t size) {
    if (posix_fallocate(file_, 0, static_cast<off_t>(size)) != 0) return false;
    void* const mapped = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED, file_, 0);
    if (mapped == MAP_FAILED) return false;
    // The old mapping goes only once the new one exists, so a failed call leaves `bytes_` and
    // `size_` usable.
    if (bytes_) munmap(bytes_, size_);
    bytes_ = static_cast<uint8_t*>(mapped);
    size_ = size;
    return true;
}

void MappedFile::write(size_t offset, std::string_view bytes) {
    assert(offset <= size_ && bytes.size() <= size_ - offset);
    std::memcpy(bytes_ + offset, bytes.data(), bytes.size());
}

void MappedFile::writeNumber(size_t offset, uint64_t number) {
    assert(offset % sizeof number == 0 && offset + sizeof number <= size_);
    std::atomic_ref(*reinterpret_cast<uint64_t*>(bytes_ + offset)).store(number, std::memory_order_release);
}

void MappedFile::flush() {
    fdatasync(file_);
}

void MappedFile::flushSoon() {
    // A length of 0 means up to the end of the file.
    sync_file_range(file_, 0, 0, SYNC_FILE_RANGE_WRITE);
}
