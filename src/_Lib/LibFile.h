#pragma once
// Paths, text files, and which files the package and the writable folder hold.

#include <set>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "_Lib/TextCuts.h"

class LibFile : public TextCuts {
public:
    static std::string changeSuffix(const std::string& path, const std::string& suffix);  // "png" or ".png"
    static std::string removePath(const std::string& path) { return removePathFast(path); }
    static std::string removeName(const std::string& path);  // what stands before the last "/"
    static std::string rTrim(const std::string& text, char last);

    // Trimmed, without empty lines; none when the file is missing.
    static std::vector<std::string> readLineByLine(const std::string& fileName);

    // Removes an archive, its unfinished download and the folder that it was unpacked into, which has its
    // name without the extension.
    static void deleteZipAndFolder(const std::string& path);

    static bool isHunXiao() { return false; }

    // ---- File names by folder. A folder is read when nothing is known of it, and again on request.
    using Names = std::unordered_set<std::string>;

    void listFilesInAndroidWithoutPath(const std::string& folder);  // of the package
    void listFilesInAppleWithoutPath(const std::string& folder);    // of the device
    void listFilesInBigFileWithoutPath(const std::string& /*folder*/) {}
    const Names& getFilesInApp(const std::string& folder, bool refresh);
    const Names& getFilesInDir(const std::string& folder, bool refresh);

    // Looks in the search paths and the writable folder, not below them.
    bool isFileExist(const std::string& name, bool refresh);

    // For every name that the pattern is found in: the match and its groups.
    void getFilesByRegex(const std::string& pattern, const std::string& unused,
                         std::vector<std::vector<std::string>>& matches);

    static std::set<std::string>& listFiles();

private:
    std::unordered_map<std::string, Names> fileCache;
};

// The shared one, which is never destroyed.
LibFile* _libFile();
