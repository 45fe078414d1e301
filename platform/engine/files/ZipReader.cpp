#include "engine/files/ZipReader.h"

#include <zip.h>

#include <filesystem>

#include "engine/services/Folders.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

constexpr size_t longestName = 1023;

struct Closer {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_file_t* entry) const { zip_fclose(entry); }
};

void report(const std::string& path, zip_error_t* error) {
    log("cannot read the archive %s: %s", path.c_str(), zip_error_strerror(error));
}

}  // namespace

struct ZipReader::State {
    std::string path;
    std::unique_ptr<zip_t, Closer> archive;
    std::unique_ptr<zip_file_t, Closer> entry;  // below the archive, so that it is closed before it
};

std::unique_ptr<ZipReader> ZipReader::open(const std::string& path) {
    const std::string name = folders::onDisk(path);
    int code = ZIP_ER_NOZIP;
    std::error_code unknown;
    // The library takes a file without a single byte for an archive without entries.
    zip_t* const archive =
        std::filesystem::file_size(name, unknown) == 0 ? nullptr : zip_open(name.c_str(), ZIP_RDONLY, &code);
    if (archive) {
        return std::unique_ptr<ZipReader>(
            new ZipReader(std::unique_ptr<State>(new State{path, {archive, {}}, nullptr})));
    }
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    report(path, &error);
    zip_error_fini(&error);
    return nullptr;
}

ZipReader::ZipReader(std::unique_ptr<State> state) : state_(std::move(state)) {}
ZipReader::~ZipReader() = default;

int64_t ZipReader::count() const {
    return zip_get_num_entries(state_->archive.get(), 0);
}

std::optional<ZipReader::Entry> ZipReader::entry(int64_t index) const {
    zip_t* const archive = state_->archive.get();
    const char* const name = zip_get_name(archive, index, ZIP_FL_ENC_RAW);
    zip_stat_t status;
    if (!name || zip_stat_index(archive, index, 0, &status) != 0) return std::nullopt;
    Entry entry{name, status.size};
    return entry.name.size() <= longestName ? std::optional(std::move(entry)) : std::nullopt;
}

bool ZipReader::openEntry(int64_t index, const std::string& password) {
    zip_t* const archive = state_->archive.get();
    state_->entry.reset(
        zip_fopen_index_encrypted(archive, index, 0, password.empty() ? nullptr : password.c_str()));
    if (!state_->entry) report(state_->path, zip_get_error(archive));
    return state_->entry != nullptr;
}

int64_t ZipReader::read(void* buffer, size_t size) {
    if (!state_->entry) return -1;
    const int64_t count = zip_fread(state_->entry.get(), buffer, size);
    if (count < 0) report(state_->path, zip_file_get_error(state_->entry.get()));
    return count;
}

}  // namespace engine
