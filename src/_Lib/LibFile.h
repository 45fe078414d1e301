#pragma once

#include <set>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "_Lib/TextCuts.h"

// Handles paths and text files, and lists the files of the package and of the writable folder.
class LibFile : public TextCuts {
public:
    // Replaces a path's extension. `suffix` may begin with a dot: "png" and ".png" do the same.
    static std::string changeSuffix(const std::string& path, const std::string& suffix);
    static std::string removePath(const std::string& path) { return removePathFast(path); }
    // Returns what stands before the last "/", or the whole path if it has none.
    static std::string removeName(const std::string& path);
    static std::string rTrim(const std::string& text, char last);

    // Returns the lines of a text file, trimmed and without empty ones. A missing file has no lines.
    static std::vector<std::string> readLineByLine(const std::string& fileName);

    // Removes an archive, its unfinished download, and the folder that it was unpacked into. The folder has
    // the archive's name without the extension.
    static void deleteZipAndFolder(const std::string& path);

    static bool isHunXiao() { return false; }

    // ---- Names of files. The names in a folder are read at the first request for them, and at each request
    // with `refresh`.

    using Names = std::unordered_set<std::string>;

    // Reads the names of the files in a folder of the package, for getFilesInApp.
    void listFilesInAndroidWithoutPath(const std::string& folder);
    // Reads the names of the files in a folder of the device, for getFilesInDir.
    void listFilesInAppleWithoutPath(const std::string& folder);
    void listFilesInBigFileWithoutPath(const std::string& /*folder*/) {}
    const Names& getFilesInApp(const std::string& folder, bool refresh);
    const Names& getFilesInDir(const std::string& folder, bool refresh);

    // Returns whether a file of this name lies in one of the search paths or in the writable folder. Does not
    // look into subfolders.
    bool isFileExist(const std::string& name, bool refresh);

    // Searches the names of all files in the search paths, in the writable folder and in other folders that
    // have been read. For each name that matches `pattern`, appends the match and its groups to `matches`.
    void getFilesByRegex(const std::string& pattern, const std::string& unused,
                         std::vector<std::vector<std::string>>& matches);

    static std::set<std::string>& listFiles();

private:
    std::unordered_map<std::string, Names> fileCache;
};

// Returns the one LibFile that all callers share. It is never destroyed.
LibFile* _libFile();
