#include "sdk/core/Unpack.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/files/FileUtils.h"
#include "engine/files/ZipReader.h"

namespace {

// Returns whether the entry stays inside the folder that it is unpacked into.
bool isInside(const std::string& entryName) {
    const std::filesystem::path path = entryName;
    return path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
}

// Unpacks the open entry into a file. Also makes the file's folder, because an archive need not list its
// folders.
bool unpackFile(engine::ZipReader& archive, const std::string& path) {
    engine::FileUtils::getInstance()->createFolder(path.substr(0, path.rfind('/')));
    std::ofstream file(path, std::ios::binary);
    char buffer[16384];
    int64_t count;
    while ((count = archive.read(buffer, sizeof buffer)) > 0) file.write(buffer, count);
    file.close();
    return count == 0 && file;
}

}  // namespace

bool unpackAll(const std::string& archivePath, const std::string& password, const UnpackLimits& limits) {
    const std::unique_ptr<engine::ZipReader> archive = engine::ZipReader::open(archivePath, limits.mostBytes);
    if (!archive) return false;
    const std::string folder = archivePath.substr(0, archivePath.rfind('/') + 1);
    for (int64_t i = 0; i < archive->count(); ++i) {
        const auto entry = archive->entry(i);
        if (!entry || !isInside(entry->name)) return false;
        if (!entry->name.starts_with(limits.below)) continue;
        const std::string path = folder + entry->name;
        const bool done = path.ends_with('/') ? engine::FileUtils::getInstance()->createFolder(path)
                                              : archive->openEntry(i, password) && unpackFile(*archive, path);
        if (!done) return false;
    }
    return true;
}
