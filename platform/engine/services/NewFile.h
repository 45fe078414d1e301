#pragma once
// A file that is written beside its target and then takes the target's place.

#include <string>
#include <string_view>

namespace engine {

// The file beside has one name, so that leftovers of killed processes do not pile up. Who writes holds its
// lock, so that several threads and processes may replace one target.
class NewFile {
public:
    // Of two that write at once, the later waits or fails.
    enum class WhenBusy { Wait, Fail };

    NewFile(const std::string& target, const std::string& suffix, WhenBusy whenBusy);
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;
    ~NewFile();  // removes what has not become the target

    // All three are false from the first failure on.
    bool reserve(size_t size);  // before the first write: room on the disk, for later changes as well
    bool write(std::string_view bytes);
    bool replaceTarget(bool waitForDisk = false);

    int problem() const { return problem_; }  // the system's number for the first failure, or 0

private:
    bool note(bool success);

    std::string target_;
    std::string name_;
    int file_ = -1;
    int problem_ = 0;
};

}  // namespace engine
