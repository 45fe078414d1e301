/*
 * Packs a folder tree into a zip archive in memory with libzip, and unpacks such archives through
 * ZipReader. Packing first walks the tree and only registers entries; closing the archive reads
 * and packs the files, and the result is then copied out of the memory source. Unpacking goes
 * through the entries by index, checks each name before it touches the disk and stops at the first
 * failure. The libzip objects change owners on the way, so the order of keeping, closing,
 * releasing and reading matters.
 */
#include "storage/FolderArchive.h"

#include <zip.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>

#include "engine/files/ZipReader.h"
#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;

namespace {

// Discarding drops an archive without writing it, which suits the early returns. Freeing a source
// gives up one reference, and the source lives on while another is held.
struct Closer {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_source_t* source) const { zip_source_free(source); }
};
using Archive = std::unique_ptr<zip_t, Closer>;
using Source = std::unique_ptr<zip_source_t, Closer>;

// Ties the setup and the release of the error to a scope, so that each return path frees the text
// it may hold.
struct Problem : zip_error_t {
    Problem() { zip_error_init(this); }
    ~Problem() { zip_error_fini(this); }
};

void report(const std::string& what, const std::string& why = "") {
    std::fprintf(stderr, "%s%s\n", what.c_str(), why.c_str());
}

// Calls itself for each subfolder with a longer `prefix`: a file "b.txt" in the folder "a" is
// reached with the prefix "a/" and stored as "a/b.txt". `names` is compared with the bare file
// name, so it applies at every depth. Folders get an entry even if none of their files match.
bool addFolder(zip_t* archive, const fs::path& folder, const std::string& prefix,
               const std::set<std::string>& names) {
    std::error_code error;
    fs::directory_iterator entry(folder, error);
    // `increment` reports through `error`, where ++ would throw. A failure ends the loop, and the
    // check after it tells this apart from the normal end.
    for (; !error && entry != fs::directory_iterator(); entry.increment(error)) {
        const std::string file = entry->path().filename().string();
        if (file.ends_with(engine::unfinishedSuffix) || file.ends_with(engine::damagedSuffix)) continue;
        const std::string name = prefix + file;
        std::error_code unknown;
        // This looks at the link itself and not at its target. A link is then neither a folder nor
        // a regular file and falls through both branches, which also keeps the walk from going
        // round in circles.
        const fs::file_status status = entry->symlink_status(unknown);
        if (fs::is_directory(status)) {
            if (zip_dir_add(archive, name.c_str(), ZIP_FL_ENC_UTF_8) < 0) {
                report("Failed to add directory to zip: ", zip_strerror(archive));
                return false;
            }
            if (!addFolder(archive, entry->path(), name + "/", names)) return false;
        } else if (fs::is_regular_file(status) && (names.empty() || names.contains(file))) {
            // The library reads the file only when the archive is closed. It then also frees `content`.
            zip_source_t* const content = zip_source_file(archive, entry->path().c_str(), 0, -1);
            if (!content || zip_file_add(archive, name.c_str(), content, ZIP_FL_ENC_UTF_8) < 0) {
                report("Failed to add file to zip: ", zip_strerror(archive));
                // The archive takes over the source only if adding succeeds, so after a failure it
                // must be freed here. A null pointer is allowed.
                zip_source_free(content);
                return false;
            }
        }
    }
    if (error) report("Cannot read the folder " + folder.string() + ": ", error.message());
    return !error;
}

std::string contentOf(zip_source_t* source) {
    zip_stat_t status;
    // The size is usable only if its bit in `valid` is set. It then decides how large the text is
    // made.
    if (zip_source_stat(source, &status) != 0 || !(status.valid & ZIP_STAT_SIZE)) {
        report("Error getting zip source size");
        return {};
    }
    if (zip_source_open(source) != 0) {
        report("Error opening zip source");
        return {};
    }
    std::string bytes(status.size, '\0');
    const zip_int64_t count = zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    // Fewer bytes than announced, or -1 for an error, count as a failure, so a cut-off archive is
    // never returned.
    if (count == static_cast<zip_int64_t>(bytes.size())) return bytes;
    report("Error reading zip data");
    return {};
}

// Returns whether a file of this name would lie in the folder. An absolute name, or one with "..", would lead
// out of the folder.
bool staysInside(const fs::path& name) {
    return !name.is_absolute() && std::find(name.begin(), name.end(), "..") == name.end();
}

bool copyEntry(engine::ZipReader& archive, const fs::path& target) {
    std::ofstream file(target, std::ios::binary);
    if (!file) {
        std::ostringstream name;
        name << target;
        report("Error opening output file: ", name.str());
        return false;
    }
    char chunk[8192];
    // An entry of 20000 bytes takes three passes if each fills the chunk: 8192, 8192 and 3616
    // bytes. Zero ends the loop normally, a negative count means an error.
    int64_t count;
    while ((count = archive.read(chunk, sizeof chunk)) > 0) file.write(chunk, count);
    if (count < 0) {
        report("Error reading zip file: ", archive.problem());
        return false;
    }
    // Closing writes out what is still buffered, so a full disk may show only now. Failed writes
    // in the loop also leave their mark on the stream until this check.
    file.close();
    if (!file) report("Error writing " + target.string());
    return !file.fail();
}

bool extractEntry(engine::ZipReader& archive, int64_t index, const fs::path& folder) {
    const auto entry = archive.entry(index);
    if (!entry) {
        report("Error getting entry name: ", archive.problem());
        return false;
    }
    // This must come before any folder is made, since even creating the parent folders could
    // otherwise happen outside.
    if (!staysInside(entry->name)) {
        report("Error opening zip file: it would leave the folder: ", entry->name);
        return false;
    }
    const fs::path target = folder / entry->name;
    // A name such as "a/" ends without a file name and stands for a folder; "a/b.txt" does not.
    const bool isFolder = !target.has_filename();
    std::error_code error;
    // The parent folders are made for files too, because an archive may list a file without or
    // before its folder. If that fails for a file, opening the file fails next.
    fs::create_directories(isFolder ? target : target.parent_path(), error);
    if (isFolder) return !error;

    if (archive.openEntry(index)) return copyEntry(archive, target);
    report("Error opening zip file: ", archive.problem());
    return false;
}

}  // namespace

namespace Utils {

std::string compress_folder_to_string(const std::string& folder, const std::set<std::string>& names) {
    Problem error;
    const Source source(zip_source_buffer_create(nullptr, 0, 0, &error));
    if (!source) {
        report("Failed to create memory zip source: ", zip_error_strerror(&error));
        return {};
    }
    Archive archive(zip_open_from_source(source.get(), ZIP_TRUNCATE, &error));
    if (!archive) {
        report("Error creating zip archive: ", zip_error_strerror(&error));
        return {};
    }
    zip_source_keep(source.get());  // needed because the archive also frees the source
    if (!addFolder(archive.get(), folder, "", names)) return {};
    // libzip writes no archive if there are no entries, so this case ends before the close.
    if (zip_get_num_entries(archive.get(), 0) == 0) return {};
    // If closing fails, the archive still belongs to `archive`, which then discards it.
    if (zip_close(archive.get()) != 0) {
        report("Error closing zip archive");
        return {};
    }
    archive.release();  // zip_close has freed the archive
    // The source outlives the archive because of the extra reference taken above, and it now holds
    // the finished bytes.
    return contentOf(source.get());
}

bool extract_zip_from_string(const std::string& bytes, const std::string& folder) {
    std::string problem;
    const auto archive = engine::ZipReader::openBytes(bytes, problem);
    if (!archive) {
        report("Error opening zip archive: ", problem);
        return false;
    }
    std::error_code unmade;
    fs::create_directories(folder, unmade);
    for (int64_t i = 0; i < archive->count(); ++i) {
        if (!extractEntry(*archive, i, folder)) return false;
    }
    return true;
}

}  // namespace Utils
