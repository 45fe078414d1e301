#pragma once
// Reads the entries of an archive file, in archive order.

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A small archive may unpack to any size, so each gives a limited number of bytes, all entries together.
// Names are not checked here: whoever unpacks refuses absolute ones and those with "..".
class ZipReader {
public:
    static constexpr uint64_t usualLimit = 256 << 20;

    struct Entry {
        std::string name;   // as stored; a folder's ends in "/"
        uint64_t size = 0;  // unpacked
    };

    // Null when the file is missing or no archive.
    static std::unique_ptr<ZipReader> open(const std::string& path, uint64_t mostBytes = usualLimit);

    // An archive in memory, which must outlive the reader. Null, and why, when it is none. Nothing is logged.
    static std::unique_ptr<ZipReader> openBytes(std::string_view archive, std::string& problem);

    ~ZipReader();

    int64_t count() const;

    // None beyond the end and for names above 1,023 bytes.
    std::optional<Entry> entry(int64_t index) const;

    // Begins to read an entry. An empty password means none; false when it is missing or wrong.
    bool openEntry(int64_t index, const std::string& password = {});

    // Bytes read, 0 at the end, negative on an error and beyond the limit. A wrong check sum shows only in
    // place of the final 0, so read to the end.
    int64_t read(void* buffer, size_t size);

    std::string problem() const;  // of the last failure

private:
    struct State;

    explicit ZipReader(std::unique_ptr<State> state);

    std::unique_ptr<State> state_;
};

}  // namespace engine
