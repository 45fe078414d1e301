#pragma once
// Reads the entries of an archive file, in archive order.

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace engine {

// Names are not checked here: whoever unpacks refuses absolute ones and those with "..".
class ZipReader {
public:
    struct Entry {
        std::string name;   // as stored; a folder's ends in "/"
        uint64_t size = 0;  // unpacked
    };

    // Null when the file is missing or no archive.
    static std::unique_ptr<ZipReader> open(const std::string& path);
    ~ZipReader();

    int64_t count() const;

    // None beyond the end and for names above 1,023 bytes.
    std::optional<Entry> entry(int64_t index) const;

    // Begins to read an entry. An empty password means none; false when it is missing or wrong.
    bool openEntry(int64_t index, const std::string& password = {});

    // Bytes read, 0 at the end, negative on an error. A wrong check sum shows only in place of the final 0,
    // so read to the end.
    int64_t read(void* buffer, size_t size);

private:
    struct State;

    explicit ZipReader(std::unique_ptr<State> state);

    std::unique_ptr<State> state_;
};

}  // namespace engine
