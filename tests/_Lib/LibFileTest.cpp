/*
 * Checks the helpers that cut paths and split texts, and those that look for and delete files. The
 * file tests create their own files in the package and in the writable folder, and compare what is
 * found or left.
 */
#include "_Lib/LibFile.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/files/FileUtils.h"
#include "platform/engine/files/TestPackage.h"

using engine::FileUtils;
using Texts = std::vector<std::string>;

TEST(LibFile, CutsPaths) {
    // The last dot counts even when it is in a folder: pack.old/readme becomes pack. A dot at the
    // very end is no suffix and stays. Without a slash, removeName gives the whole text back.
    const struct {
        const char *path, *noSuffix, *name, *folder;
    } paths[] = {
        {"a/b.png", "a/b", "b.png", "a"},
        {"a/b", "a/b", "b", "a"},
        {"pack.old/readme", "pack", "readme", "pack.old"},
        {"a/b/", "a/b/", "", "a/b"},
        {"b.", "b.", "b.", "b."},
        {"/b", "/b", "b", ""},
        {"", "", "", ""},
    };
    for (const auto& [path, noSuffix, name, folder] : paths) {
        EXPECT_EQ(LibFile::removeSuffix(path), noSuffix);
        EXPECT_EQ(LibFile::removePathFast(path), name);
        EXPECT_EQ(LibFile::removeName(path), folder);
    }
    for (const char* suffix : {"jpg", ".jpg", "x.jpg"}) {
        EXPECT_EQ(LibFile::changeSuffix("a/b.png", suffix), "a/b.jpg");
    }
}

TEST(LibFile, SplitsTexts) {
    // Pieces are trimmed. An empty one in the middle is kept, one at the end is dropped.
    EXPECT_EQ(LibFile::splitStr("a, b ,,c,", ','), (Texts{"a", "b", "", "c"}));
    EXPECT_EQ(LibFile::splitStr("", ','), Texts());
    EXPECT_EQ(LibFile::lrTrim("\r\n \t"), "");
    EXPECT_EQ(LibFile::rTrim("a//", '/'), "a/");
    writePackageFile("lines.txt", "one \r\n\r\n  two\r\nthree");
    EXPECT_EQ(LibFile::readLineByLine("lines.txt"), (Texts{"one", "two", "three"}));
    EXPECT_EQ(LibFile::readLineByLine("missing.txt"), Texts());
}

TEST(LibFile, RemovesAnArchiveWithAllThatCameOfIt) {
    FileUtils* files = FileUtils::getInstance();
    // The dot in the folder's name matters for plain and missing, which have none of their own:
    // their last dot is that of packs.v1.
    const std::string folder = files->writablePath() + "packs.v1/";
    const auto fill = [&] {
        for (const char* name : {"level.zip", "level.zip.tmp", "level/a", "plain/a", "..zip", "kept"}) {
            const std::string path = folder + name;
            files->createFolder(LibFile::removeName(path));
            ASSERT_TRUE(files->writeText("x", path));
        }
    };
    const auto left = [&] {
        Texts names = files->listFiles(folder);
        for (std::string& name : names) name = name.substr(folder.size());
        return names;
    };
    fill();
    _libFile()->deleteZipAndFolder(folder + "level.zip");
    EXPECT_EQ(left(), (Texts{"..zip", "kept", "plain/"}));
    // Without its suffix ..zip is a single dot, which names the folder itself. Only the archive
    // may go then, and kept has to survive.
    for (const char* name : {"plain", "..zip", "missing", "missing.zip"}) {
        _libFile()->deleteZipAndFolder(folder + name);
    }
    EXPECT_EQ(left(), Texts{"kept"});
}

TEST(LibFile, ListsPackageAndWritableFolder) {
    writePackageFile("res/board7.json", "{}");
    FileUtils* files = FileUtils::getInstance();
    files->addSearchPath("res");
    files->writeText("", files->writablePath() + "board12.json");
    LibFile library;
    EXPECT_TRUE(library.isFileExist("board7.json", false));
    EXPECT_TRUE(library.isFileExist("board12.json", false));
    EXPECT_FALSE(library.isFileExist("res/board7.json", false));
    EXPECT_FALSE(library.isFileExist("", true));

    std::vector<Texts> matches;
    // Each match gives the name without suffix and then its groups; the optional group that took
    // no part gives an empty text. The order of the files is not fixed, so they are sorted, as
    // texts: board12 before board7.
    library.getFilesByRegex("board([0-9]+)(x)?", "", matches);
    std::sort(matches.begin(), matches.end());
    EXPECT_EQ(matches, (std::vector<Texts>{{"board12", "12", ""}, {"board7", "7", ""}}));
}
