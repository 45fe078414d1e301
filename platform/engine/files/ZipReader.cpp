/*
 * Wraps libzip handles in a `State` that a reader owns for its whole life. Both ways of opening
 * create the reader only after the library has accepted the archive, so the other methods can rely
 * on `archive` being set. `openEntry` selects the entry that `read` then unpacks piece by piece.
 * All entries draw on the same `bytesLeft`, which opening another entry does not refill.
 */
#include "engine/files/ZipReader.h"

#include <zip.h>

#include <filesystem>

#include "engine/services/Folders.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

constexpr size_t longestName = 1023;

struct Closer {
    // Discarding closes the archive without writing anything back.
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_file_t* entry) const { zip_fclose(entry); }
};

// An error of the zip library. The destructor frees it.
struct Reason : zip_error_t {
    Reason(int code = ZIP_ER_OK) { zip_error_init_with_code(this, code); }
    // A copy would make two destructors free the same error.
    Reason(const Reason&) = delete;
    ~Reason() { zip_error_fini(this); }
};

}  // namespace

struct ZipReader::State {
    std::string path;  // the archive's file; empty for an archive in memory
    uint64_t bytesLeft;
    std::unique_ptr<zip_t, Closer> archive;
    std::unique_ptr<zip_file_t, Closer> entry;  // declared after the archive, so that it is closed first
    std::string problem;

    State(const std::string& path, uint64_t mostBytes) : path(path), bytesLeft(mostBytes) {}
    // An archive in memory has an empty path, which keeps its failures out of the log.
    void fail(const std::string& reason) {
        problem = reason;
        if (!path.empty()) log("cannot read the archive %s: %s", path.c_str(), reason.c_str());
    }
};

std::unique_ptr<ZipReader> ZipReader::open(const std::string& path, uint64_t mostBytes) {
    const std::string name = folders::onDisk(path);
    auto state = std::make_unique<State>(path, mostBytes);
    // This code remains if the file is empty and `zip_open` is skipped, so the caller still gets a
    // fitting reason.
    int code = ZIP_ER_NOZIP;
    // For a missing file `file_size` returns the largest number, not 0. `zip_open` is then tried
    // and supplies the real reason.
    std::error_code unknown;
    // The library would open an empty file as an archive without entries.
    if (std::filesystem::file_size(name, unknown) != 0) {
        state->archive.reset(zip_open(name.c_str(), ZIP_RDONLY, &code));
    }
    if (state->archive) return std::unique_ptr<ZipReader>(new ZipReader(std::move(state)));
    Reason reason(code);
    state->fail(zip_error_strerror(&reason));
    return nullptr;
}

std::unique_ptr<ZipReader> ZipReader::openBytes(std::string_view archive, std::string& problem) {
    if (archive.empty()) {  // the library would open it as an archive without entries
        problem = "it is empty";
        return nullptr;
    }
    Reason reason;
    // The 0 tells the library not to free the bytes. It does not copy them either, so they must
    // stay valid while the reader lives.
    zip_source_t* const source = zip_source_buffer_create(archive.data(), archive.size(), 0, &reason);
    auto state = std::make_unique<State>("", usualLimit);
    if (source) state->archive.reset(zip_open_from_source(source, ZIP_RDONLY, &reason));
    if (state->archive) return std::unique_ptr<ZipReader>(new ZipReader(std::move(state)));
    // The archive takes over the source only if it opens. After a failure the source still belongs
    // to this function; freeing null does nothing.
    zip_source_free(source);
    problem = zip_error_strerror(&reason);
    return nullptr;
}

ZipReader::ZipReader(std::unique_ptr<State> state) : state_(std::move(state)) {}
// Defined here because `State` must be a complete type where it is deleted.
ZipReader::~ZipReader() = default;

int64_t ZipReader::count() const {
    return zip_get_num_entries(state_->archive.get(), 0);
}

std::optional<ZipReader::Entry> ZipReader::entry(int64_t index) const {
    zip_t* const archive = state_->archive.get();
    // The raw flag returns the stored bytes; otherwise the library would guess the encoding and
    // convert the name.
    const char* const name = zip_get_name(archive, index, ZIP_FL_ENC_RAW);
    zip_stat_t status;
    if (!name || zip_stat_index(archive, index, 0, &status) != 0) {
        state_->problem = zip_strerror(archive);
        return std::nullopt;
    }
    Entry entry{name, status.size};
    if (entry.name.size() <= longestName) return entry;
    state_->problem = "a name is too long";
    return std::nullopt;
}

bool ZipReader::openEntry(int64_t index, const std::string& password) {
    zip_t* const archive = state_->archive.get();
    // The new entry is opened before `reset` closes the previous one. After a failure no entry is
    // open, and `read` returns -1.
    state_->entry.reset(
        zip_fopen_index_encrypted(archive, index, 0, password.empty() ? nullptr : password.c_str()));
    if (!state_->entry) state_->fail(zip_strerror(archive));
    return state_->entry != nullptr;
}

int64_t ZipReader::read(void* buffer, size_t size) {
    if (!state_->entry) return -1;
    const int64_t count = zip_fread(state_->entry.get(), buffer, size);
    if (count < 0) {
        state_->fail(zip_file_strerror(state_->entry.get()));
    } else if (static_cast<uint64_t>(count) > state_->bytesLeft) {
        // With 100 bytes allowed, a read of 60 leaves 40. Another read of 40 is fine, but one of
        // 41 fails. The bytes are already in the buffer by then, so the caller must ignore them;
        // closing the entry makes further reads fail too.
        state_->fail("it holds more than is allowed");
        state_->entry.reset();
        return -1;
    } else {
        state_->bytesLeft -= static_cast<uint64_t>(count);
    }
    return count;
}

std::string ZipReader::problem() const {
    return state_->problem;
}

}  // namespace engine
