#include "storage/FolderArchive.h"

#include <zip.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>

#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;

namespace {

struct Closer {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_source_t* source) const { zip_source_free(source); }
    void operator()(zip_file_t* entry) const { zip_fclose(entry); }
};
using Archive = std::unique_ptr<zip_t, Closer>;
using Source = std::unique_ptr<zip_source_t, Closer>;
using Entry = std::unique_ptr<zip_file_t, Closer>;

struct Problem : zip_error_t {
    Problem() { zip_error_init(this); }
    ~Problem() { zip_error_fini(this); }
};

void report(const std::string& what, const char* why = "") {
    std::fprintf(stderr, "%s%s\n", what.c_str(), why);
}

bool addFolder(zip_t* archive, const fs::path& folder, const std::string& prefix,
               const std::set<std::string>& names) {
    std::error_code error;
    fs::directory_iterator entry(folder, error);
    for (; !error && entry != fs::directory_iterator(); entry.increment(error)) {
        const std::string file = entry->path().filename().string();
        if (file.ends_with(engine::unfinishedSuffix)) continue;
        const std::string name = prefix + file;
        std::error_code unknown;
        const fs::file_status status = entry->symlink_status(unknown);
        if (fs::is_directory(status)) {
            if (zip_dir_add(archive, name.c_str(), ZIP_FL_ENC_UTF_8) < 0) {
                report("Failed to add directory to zip: ", zip_strerror(archive));
                return false;
            }
            if (!addFolder(archive, entry->path(), name + "/", names)) return false;
        } else if (fs::is_regular_file(status) && (names.empty() || names.contains(file))) {
            // Read from the disk when the archive is closed, which also frees the source.
            zip_source_t* const content = zip_source_file(archive, entry->path().c_str(), 0, -1);
            if (!content || zip_file_add(archive, name.c_str(), content, ZIP_FL_ENC_UTF_8) < 0) {
                report("Failed to add file to zip: ", zip_strerror(archive));
                zip_source_free(content);
                return false;
            }
        }
    }
    if (error) report("Cannot read the folder " + folder.string() + ": ", error.message().c_str());
    return !error;
}

std::string contentOf(zip_source_t* source) {
    zip_stat_t status;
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
    if (count == static_cast<zip_int64_t>(bytes.size())) return bytes;
    report("Error reading zip data");
    return {};
}

// An absolute name or one with ".." would leave the folder.
bool staysInside(const fs::path& name) {
    return !name.is_absolute() && std::find(name.begin(), name.end(), "..") == name.end();
}

bool copyEntry(zip_file_t* entry, const fs::path& target) {
    std::ofstream file(target, std::ios::binary);
    if (!file) {
        std::ostringstream name;
        name << target;
        report("Error opening output file: ", name.str().c_str());
        return false;
    }
    char chunk[8192];
    zip_int64_t count;
    while ((count = zip_fread(entry, chunk, sizeof chunk)) > 0) file.write(chunk, count);
    if (count < 0) {
        report("Error reading zip file: ", zip_file_strerror(entry));
        return false;
    }
    file.close();
    if (!file) report("Error writing " + target.string());
    return !file.fail();
}

bool extractEntry(zip_t* archive, zip_uint64_t index, const fs::path& folder) {
    const char* const name = zip_get_name(archive, index, ZIP_FL_ENC_GUESS);
    if (!name) {
        report("Error getting entry name: ", zip_strerror(archive));
        return false;
    }
    if (!staysInside(name)) {
        report("Error opening zip file: it would leave the folder: ", name);
        return false;
    }
    const fs::path target = folder / name;
    const bool isFolder = !target.has_filename();
    std::error_code error;
    fs::create_directories(isFolder ? target : target.parent_path(), error);
    if (isFolder) return !error;

    const Entry entry(zip_fopen_index(archive, index, 0));
    if (!entry) report("Error opening zip file: ", zip_strerror(archive));
    return entry && copyEntry(entry.get(), target);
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
    zip_source_keep(source.get());  // the archive frees it too
    if (!addFolder(archive.get(), folder, "", names)) return {};
    if (zip_get_num_entries(archive.get(), 0) == 0) return {};
    if (zip_close(archive.get()) != 0) {
        report("Error closing zip archive");
        return {};
    }
    archive.release();  // closing has freed it
    return contentOf(source.get());
}

bool extract_zip_from_string(const std::string& bytes, const std::string& folder) {
    Problem error;
    zip_source_t* const source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error);
    if (!source) {
        report("Error creating zip source: ", zip_error_strerror(&error));
        return false;
    }
    const Archive archive(zip_open_from_source(source, ZIP_RDONLY, &error));
    if (!archive) {
        report("Error opening zip archive: ", zip_error_strerror(&error));
        zip_source_free(source);
        return false;
    }
    std::error_code unmade;
    fs::create_directories(folder, unmade);
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i) {
        if (!extractEntry(archive.get(), i, folder)) return false;
    }
    return true;
}

}  // namespace Utils
