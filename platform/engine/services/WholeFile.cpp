#include "engine/services/WholeFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <utility>

#include "engine/services/Log.h"

namespace engine {
namespace {

class OpenFile {
public:
    OpenFile(const std::string& path, int flags) : handle_(open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (handle_ >= 0) ::close(handle_);
    }
    operator int() const { return handle_; }

private:
    int handle_;
};

// The file beside the target has one name, so that leftovers of killed processes do not pile up. Whoever
// holds its lock writes; who waited may find that the file has become the target meanwhile, and opens anew.
bool isStillNamed(int file, const std::string& path) {
    struct stat opened, named;
    return fstat(file, &opened) == 0 && stat(path.c_str(), &named) == 0 && opened.st_ino == named.st_ino &&
           opened.st_dev == named.st_dev;
}

bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return true;
}

bool replace(const std::string& path, std::string_view content, bool waitForDisk) {
    const std::string beside = path + ".~new";
    while (true) {
        const OpenFile file(beside, O_WRONLY | O_CREAT | O_NOFOLLOW);
        if (file < 0) return false;
        if (flock(file, LOCK_EX) != 0) return false;
        if (!isStillNamed(file, beside)) continue;

        if (ftruncate(file, 0) == 0 && writeAll(file, content) && (!waitForDisk || fdatasync(file) == 0) &&
            rename(beside.c_str(), path.c_str()) == 0) {
            return true;
        }
        const int reason = errno;
        unlink(beside.c_str());
        errno = reason;
        return false;
    }
}

}  // namespace

std::optional<std::string> readWholeFile(const std::string& path) {
    const OpenFile file(path, O_RDONLY | O_NONBLOCK);  // a pipe would wait for its writer
    struct stat status;
    if (file < 0 || fstat(file, &status) != 0 || !S_ISREG(status.st_mode)) return std::nullopt;

    // One byte more than expected shows the end without another round.
    std::string content(status.st_size + 1, '\0');
    size_t size = 0;
    while (true) {
        const ssize_t count = read(file, content.data() + size, content.size() - size);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return std::nullopt;
        if (count == 0) break;
        size += count;
        if (size == content.size()) content.resize(2 * size);
    }
    content.resize(size);
    return content;
}

bool replaceWholeFile(const std::string& path, std::string_view content, bool waitForDisk) {
    if (replace(path, content, waitForDisk)) return true;
    log("cannot write %s: %s", path.c_str(), std::strerror(errno));
    return false;
}

}  // namespace engine
