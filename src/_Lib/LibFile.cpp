/*
 * Cuts paths, reads and deletes files, and looks up file names in a cache that holds a set of
 * names for each folder. `isFileExist` picks the kind of listing by how the path begins, and a
 * folder is listed when its set is empty or a refresh is asked for. `getFilesByRegex` searches the
 * same cache, after `isFileExist` has filled it.
 */
#include "_Lib/LibFile.h"

#include <regex>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"

using engine::FileUtils;

LibFile* _libFile() {
    static LibFile* const shared = new LibFile;
    return shared;
}

// ---- Paths and text files

std::string LibFile::changeSuffix(const std::string& path, const std::string& suffix) {
    // Works with or without a dot: for "png", `rfind` gives `npos`, and `npos + 1` wraps to 0,
    // which keeps the whole text.
    return removeSuffix(path) + "." + suffix.substr(suffix.rfind('.') + 1);
}

std::string LibFile::removeName(const std::string& path) {
    return path.substr(0, path.rfind('/'));
}

std::string LibFile::rTrim(const std::string& text, char last) {
    return text.ends_with(last) ? text.substr(0, text.size() - 1) : text;
}

std::vector<std::string> LibFile::readLineByLine(const std::string& fileName) {
    std::vector<std::string> lines = splitStr(FileUtils::getInstance()->readText(fileName), '\n');
    std::erase(lines, "");
    return lines;
}

// Removes an archive and the folder that it was unpacked into. The folder has the archive's path without the
// extension. Only the file name is searched for the extension: to cut the path at a dot in a folder's name
// would remove a folder that contains the archive.
void LibFile::deleteZipAndFolder(const std::string& path) {
    const std::string name = removePathFast(path);
    if (path.empty() || name == "." || name == "..") return;
    FileUtils* files = FileUtils::getInstance();
    files->removeFile(path);
    files->removeFile(path + ".tmp");
    const std::string stem = name.substr(0, name.rfind('.'));
    // A stem that is empty or has only dots would lead to the containing folder or one above it.
    // For "a/..zip" the stem is ".", so the path itself is used; "a.b/pack.zip" gives the folder
    // "a.b/pack".
    const bool isName = stem.find_first_not_of('.') != std::string::npos;
    files->removeFolder(isName ? path.substr(0, path.size() - name.size()) + stem : path);
}

// ---- File names by folder

void LibFile::listFilesInAndroidWithoutPath(const std::string& folder) {
    Names& names = fileCache[folder];
    const FileUtils* const files = FileUtils::getInstance();
    if (!files->folderExists("assets/"))
        return engine::log("getAssetManage() in func%s  return null", __func__);
    const auto listed = files->packageFiles(folder);
    if (!listed) return engine::log("AAssetManager_openDir() in func%s  return null", __func__);
    names.insert(listed->begin(), listed->end());
    names.erase("");
}

void LibFile::listFilesInAppleWithoutPath(const std::string& folder) {
    Names& names = fileCache[folder];
    for (const std::string& path : FileUtils::getInstance()->listFiles(folder)) {
        names.insert(removePathFast(path));
    }
    names.erase("");
}

const LibFile::Names& LibFile::getFilesInApp(const std::string& folder, bool refresh) {
    // An empty set counts as not yet listed, so a folder without files is listed again at each
    // call.
    if (refresh || fileCache[folder].empty()) listFilesInAndroidWithoutPath(folder);
    return fileCache[folder];
}

const LibFile::Names& LibFile::getFilesInDir(const std::string& folder, bool refresh) {
    if (refresh || fileCache[folder].empty()) listFilesInAppleWithoutPath(folder);
    return fileCache[folder];
}

bool LibFile::isFileExist(const std::string& name, bool refresh) {
    std::vector<std::string> folders = FileUtils::getInstance()->searchPaths();
    folders.push_back(FileUtils::getInstance()->writablePath());
    for (const std::string& path : folders) {
        const std::string folder = rTrim(path, '/');
        // `front` must not be called on an empty text. This also skips the root folder "/", of
        // which trimming leaves nothing.
        if (folder.empty()) continue;
        const bool onDevice = folder.front() == '/';
        const Names& names = onDevice ? getFilesInDir(folder, refresh) : getFilesInApp(folder, refresh);
        if (names.contains(name)) return true;
    }
    return false;
}

void LibFile::getFilesByRegex(const std::string& pattern, const std::string& /*unused*/,
                              std::vector<std::vector<std::string>>& matches) {
    // No set holds this name, because both listing functions erase it. The search therefore runs
    // through all the folders and fills the cache before the loop below reads it.
    isFileExist("", false);
    const std::regex regex(pattern);
    for (const auto& [folder, names] : fileCache) {
        for (const std::string& name : names) {
            std::smatch match;
            // The pattern may match anywhere in the name. A row holds the whole match and then the
            // groups: `level(\d+)` on "level12.json" adds "level12" and "12".
            if (std::regex_search(name, match, regex)) matches.emplace_back(match.begin(), match.end());
        }
    }
}

std::set<std::string>& LibFile::listFiles() {
    static std::set<std::string> names;
    return names;
}
