#include "sdk/hot_update/PatchFiles.h"

#include <openssl/evp.h>

#include <algorithm>
#include <fstream>
#include <iostream>
#include <memory>
#include <optional>
#include <vector>

#include "engine/files/ZipReader.h"
#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;

namespace QXHotUpdate {

namespace {

bool report(const std::string& problem) {
    std::cout << problem << std::endl;
    return false;
}

bool unpackEntry(engine::ZipReader& archive, const std::string& target) {
    std::ofstream file(target, std::ios::binary);
    if (!file) return report("Could not open destination file");
    char buffer[8192];
    int64_t count;
    while ((count = archive.read(buffer, sizeof buffer)) > 0) {
        if (!hasRoomFor(static_cast<uint64_t>(count), target)) {
            return report("Could not write destination file");
        }
        file.write(buffer, count);
    }
    if (count < 0) return report("Error " + std::to_string(count) + " has occurred while reading the file");
    file.close();
    return file || report("Could not write destination file");
}

void moveInto(const fs::path& from, const fs::path& to) {
    fs::create_directory(to);
    const std::vector<fs::directory_entry> entries(fs::directory_iterator(from), {});
    for (const fs::directory_entry& entry : entries) {
        const fs::path target = to / entry.path().filename();
        const bool isFolder = fs::is_directory(entry.symlink_status());
        const bool replacesFolder = fs::is_directory(target);
        if (isFolder && replacesFolder) {
            moveInto(entry, target);
            continue;
        }
        // A renamed file replaces an old file by itself. If one of the two is a folder, the old one must be
        // removed first.
        if (isFolder || replacesFolder) fs::remove(target);
        fs::rename(entry, target);
    }
}

}  // namespace

bool leadsInside(const std::string& name) {
    const fs::path path = name;
    const auto isName = [](const fs::path& part) { return !part.empty() && part != "/" && part != "."; };
    return name.find('\0') == name.npos && std::find(path.begin(), path.end(), "..") == path.end() &&
           std::any_of(path.begin(), path.end(), isName);
}

bool isPatchName(const std::string& name) {
    return name.find('/') == name.npos && leadsInside(name);
}

bool _checkMD5(const std::string& path, const std::string& expected) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return false;
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(digest.get(), EVP_md5(), nullptr);
    char buffer[1024];
    while (file.read(buffer, sizeof buffer), file.gcount() > 0) {
        EVP_DigestUpdate(digest.get(), buffer, static_cast<size_t>(file.gcount()));
    }
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_DigestFinal_ex(digest.get(), bytes, &size);
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text == expected;
}

bool hasRoomFor(uint64_t bytes, const std::string& path) {
    constexpr uintmax_t roomLeft = 32 << 20;
    std::error_code problem;  // ignored: if the free room is not known, it counts as enough
    const fs::space_info disk = fs::space(path, problem);
    // Disks without a limit may report a size of 0 bytes.
    if (disk.capacity == 0 || bytes <= disk.available - std::min(disk.available, roomLeft)) return true;
    std::cerr << "The disk has too little room for " << path << std::endl;
    return false;
}

bool unzipFile(const std::string& zipPath, const std::string& folder) {
    const std::unique_ptr<engine::ZipReader> archive = engine::ZipReader::open(zipPath);
    if (!archive) return report("Cannot open ZIP file!");
    for (int64_t i = 0; i < archive->count(); ++i) {
        const auto entry = archive->entry(i);
        if (!entry) return report("Could not read file info");
        if (!archive->openEntry(i)) return report("Could not open file");
        if (entry->name.starts_with('/') || !leadsInside(entry->name)) {
            return report("Could not open destination file");
        }
        if (!unpackEntry(*archive, folder + "/" + entry->name)) return false;
    }
    return true;
}

bool ensureDirectoryExists(const std::string& path) {
    return files().createFolder(path.substr(0, path.find_last_of("/\\")));
}

std::vector<std::string> filesBelow(const std::string& folder) {
    std::vector<std::string> paths;
    std::error_code problem;
    fs::recursive_directory_iterator entry(folder, problem);
    for (; !problem && entry != fs::recursive_directory_iterator(); entry.increment(problem)) {
        if (entry->is_regular_file()) paths.push_back(entry->path().string().substr(folder.size()));
    }
    return paths;
}

bool copyFile(const std::string& source, const std::string& destination) {
    ensureDirectoryExists(destination);
    const std::optional<std::string> content = engine::readWholeFile(source);
    const bool done = content && engine::replaceWholeFile(destination, *content, true);
    if (!done) std::cerr << "Error opening files!" << std::endl;
    return done;
}

bool moveTempFilesToPatch(const fs::path& tempFolder, const fs::path& patchFolder) {
    std::string problem = "cannot remove " + tempFolder.string();
    try {
        if (!fs::exists(tempFolder)) return true;
        moveInto(tempFolder, patchFolder);
        if (files().removeFolder(tempFolder.string())) return true;
    } catch (const fs::filesystem_error& error) {
        problem = error.what();
    }
    std::cerr << "文件移动失败: " << problem << std::endl;
    return false;
}

}  // namespace QXHotUpdate
