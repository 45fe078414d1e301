#pragma once

#include <string>
#include <string_view>

namespace engine {

// Writes a new file beside its target, then renames it to the target. The new file is always named `target` +
// `suffix`, so that leftovers of killed processes do not pile up. The writer locks the new file, so that
// several threads and processes may replace one target. After the first failure all functions return false.
class NewFile {
public:
    // What the constructor does if another writer is replacing the same target at the moment.
    enum class WhenBusy { Wait, Fail };

    NewFile(const std::string& target, const std::string& suffix, WhenBusy whenBusy);
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;
    ~NewFile();  // removes the new file unless it has replaced the target

    // Reserves `size` bytes on the disk. Call it before the first write: writing that many bytes then cannot
    // fail for lack of room.
    bool reserve(size_t size);
    bool write(std::string_view bytes);
    // Renames the new file to the target; with `waitForDisk` only after its content has reached the disk.
    bool replaceTarget(bool waitForDisk = false);

    int problem() const { return problem_; }  // the errno value of the first failure, or 0

private:
    bool note(bool success);

    std::string target_;
    std::string name_;
    int file_ = -1;
    int problem_ = 0;
};

}  // namespace engine
