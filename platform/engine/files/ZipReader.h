#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Reads a ZIP archive, from a file or from memory, entry by entry. A small archive may unpack to any size, so
// a reader gives only a limited number of bytes, counted over all entries. Names are not checked here: code
// that unpacks to the disk must refuse absolute names and those with "..".
class ZipReader {
public:
    static constexpr uint64_t usualLimit = 256 << 20;

    struct Entry {
        std::string name;   // as stored in the archive; the name of a folder ends in "/"
        uint64_t size = 0;  // the unpacked size in bytes
    };

    // Opens an archive file. Returns null when the file is missing or is no archive. The reader gives at most
    // `mostBytes` unpacked bytes.
    static std::unique_ptr<ZipReader> open(const std::string& path, uint64_t mostBytes = usualLimit);

    // Opens an archive in memory, which must outlive the reader. When it is no archive, returns null and puts
    // the reason into `problem`. Neither this function nor the reader writes to the log.
    static std::unique_ptr<ZipReader> openBytes(std::string_view archive, std::string& problem);

    ~ZipReader();

    int64_t count() const;

    // Returns the name and size of an entry. Returns nothing for an index beyond the end, or when the name is
    // longer than 1,023 bytes.
    std::optional<Entry> entry(int64_t index) const;

    // Begins to read an entry. An empty password means none. Returns false when the entry cannot be opened,
    // for example because the password is missing or wrong.
    bool openEntry(int64_t index, const std::string& password = {});

    // Reads the next bytes of the entry that was opened last. Returns how many bytes there were, 0 at the end
    // of the entry, and a negative number on an error. More bytes than the reader's limit allows are an
    // error, too. A wrong check sum is noticed only at the end of the entry, where it gives an error instead
    // of 0.
    int64_t read(void* buffer, size_t size);

    std::string problem() const;  // the reason of the last failure

private:
    struct State;

    explicit ZipReader(std::unique_ptr<State> state);

    std::unique_ptr<State> state_;
};

}  // namespace engine
