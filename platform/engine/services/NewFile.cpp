#include "engine/services/NewFile.h"

#include <fcntl.h>
#include <linux/fs.h>
#include <sys/file.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>

namespace engine {
namespace {

bool isStillNamed(int file, const std::string& name) {
    struct stat opened, named;
    return fstat(file, &opened) == 0 && stat(name.c_str(), &named) == 0 && opened.st_ino == named.st_ino &&
           opened.st_dev == named.st_dev;
}

}  // namespace

NewFile::NewFile(const std::string& target, const std::string& suffix, WhenBusy whenBusy)
    : target_(target), name_(target + suffix) {
    const int lock = LOCK_EX | (whenBusy == WhenBusy::Fail ? LOCK_NB : 0);
    while (true) {
        file_ = open(name_.c_str(), O_WRONLY | O_CREAT | O_NOFOLLOW | O_CLOEXEC, 0666);
        if (!note(file_ >= 0)) return;
        const bool locked = note(flock(file_, lock) == 0);
        if (locked && isStillNamed(file_, name_)) break;
        // Gives up if the file could not be locked. Tries again if another writer has renamed or removed it
        // meanwhile.
        close(file_);
        file_ = -1;
        if (!locked) return;
    }
    note(ftruncate(file_, 0) == 0);
}

NewFile::~NewFile() {
    if (file_ < 0) return;
    unlink(name_.c_str());
    close(file_);
}

bool NewFile::reserve(size_t size) {
    if (problem_ != 0) return false;
    // Some file systems write each change to a new place on the disk, so that the reserved room would not be
    // used. With the flag FS_NOCOW_FL they write into the reserved room.
    int flags = 0;
    if (ioctl(file_, FS_IOC_GETFLAGS, &flags) == 0) {
        flags |= FS_NOCOW_FL;
        ioctl(file_, FS_IOC_SETFLAGS, &flags);
    }
    problem_ = posix_fallocate(file_, 0, static_cast<off_t>(size));
    return problem_ == 0;
}

bool NewFile::write(std::string_view bytes) {
    while (problem_ == 0 && !bytes.empty()) {
        const ssize_t written = ::write(file_, bytes.data(), bytes.size());
        note(written >= 0 || errno == EINTR);
        if (written > 0) bytes.remove_prefix(written);
    }
    return problem_ == 0;
}

bool NewFile::replaceTarget(bool waitForDisk) {
    if (problem_ != 0 || (waitForDisk && !note(fdatasync(file_) == 0)) ||
        !note(rename(name_.c_str(), target_.c_str()) == 0)) {
        return false;
    }
    close(file_);
    file_ = -1;
    return true;
}

bool NewFile::note(bool success) {
    if (!success && problem_ == 0) problem_ = errno;
    return success;
}

}  // namespace engine
