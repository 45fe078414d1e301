#include "kvstore/StoreFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cassert>
#include <cerrno>

std::unique_ptr<WriterLock> WriterLock::take(const std::string& path) {
    int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    // Another user's file can perhaps only be read. That is enough to lock it.
    if (file < 0) file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return nullptr;
    std::unique_ptr<WriterLock> lock(new WriterLock(file));
    return flock(file, LOCK_EX | LOCK_NB) == 0 ? std::move(lock) : nullptr;
}

WriterLock::~WriterLock() {
    ::close(file_);
}

std::unique_ptr<StoreFile> StoreFile::open(const std::string& path, size_t size) {
    const int file = ::open(path.c_str(), O_RDWR | O_CLOEXEC);
    if (file < 0) return nullptr;
    std::unique_ptr<StoreFile> opened(new StoreFile(file));
    struct stat status;
    if (fstat(file, &status) != 0) return nullptr;
    const size_t present = static_cast<size_t>(status.st_size);
    return opened->growTo(present > size ? present : size) ? std::move(opened) : nullptr;
}

StoreFile::~StoreFile() {
    ::close(file_);
}

bool StoreFile::growTo(size_t size) {
    if (posix_fallocate(file_, 0, static_cast<off_t>(size)) != 0) return false;
    size_ = size;
    return true;
}

void StoreFile::write(size_t offset, std::string_view bytes) {
    assert(offset <= size_ && bytes.size() <= size_ - offset);
    while (!hasFailed_ && !bytes.empty()) {
        const ssize_t written = pwrite(file_, bytes.data(), bytes.size(), static_cast<off_t>(offset));
        hasFailed_ = written < 0 && errno != EINTR;
        if (written <= 0) continue;
        bytes.remove_prefix(static_cast<size_t>(written));
        offset += static_cast<size_t>(written);
    }
}

void StoreFile::flush() {
    fdatasync(file_);
}
