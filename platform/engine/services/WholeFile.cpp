#include "engine/services/WholeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <map>
#include <mutex>

#include "engine/services/Log.h"
#include "engine/services/NewFile.h"

namespace engine {
namespace {

class OpenFile {
public:
    // Without O_NONBLOCK, opening a pipe would wait for its writer.
    explicit OpenFile(const std::string& path)
        : handle_(open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC)) {}
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (handle_ >= 0) ::close(handle_);
    }
    operator int() const { return handle_; }

private:
    int handle_;
};

// Logs a line when writing a file fails for a new reason, and when it works again. Repeated failures are not
// logged. `problem` is an errno value, or 0 after a successful write.
void tellProblem(const std::string& path, int problem) {
    static std::mutex lock;
    // The present problem of each file. The map is never destroyed, because static objects write files in
    // their destructors.
    static std::map<std::string, int>& known = *new std::map<std::string, int>;
    std::lock_guard guard(lock);
    const auto before = known.find(path);
    if (problem == (before == known.end() ? 0 : before->second)) return;
    if (problem) {
        known[path] = problem;
        log("cannot write %s: %s", path.c_str(), std::strerror(problem));
    } else {
        known.erase(before);
        log("%s can be written again", path.c_str());
    }
}

}  // namespace

std::optional<std::string> readWholeFile(const std::string& path) {
    const OpenFile file(path);
    struct stat status;
    if (file < 0 || fstat(file, &status) != 0 || !S_ISREG(status.st_mode)) return std::nullopt;

    // The buffer has one byte more than the expected size, so that the end of the file is noticed before the
    // buffer has to grow.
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

bool replaceWholeFile(const std::string& path, std::string_view content, bool waitForDisk, size_t size) {
    NewFile file(path, std::string(unfinishedSuffix), NewFile::WhenBusy::Wait);
    const bool written =
        (size == 0 || file.reserve(size)) && file.write(content) && file.replaceTarget(waitForDisk);
    tellProblem(path, written ? 0 : file.problem());
    return written;
}

bool keepDamagedFile(const std::string& path) {
    const std::optional<std::string> content = readWholeFile(path);
    // Makes no copy of an empty file: it would replace an earlier copy, which may hold something.
    if (content && content->empty()) {
        log("%s is empty", path.c_str());
        return true;
    }
    const std::string copy = path + std::string(damagedSuffix);
    const bool isKept = content && replaceWholeFile(copy, *content);
    log("%s is damaged; %s", path.c_str(), isKept ? ("kept as " + copy).c_str() : "no copy could be kept");
    return isKept;
}

}  // namespace engine
