/*
 * Writes small archives with libzip and reads them back through ZipReader. Entries are stored
 * without compression, and readAll turns a whole read into text that ends in "|end" or "|damaged".
 * The fixture counts log lines, as a failure in an archive must be named once and not repeatedly.
 */
#include "engine/files/ZipReader.h"

#include <gtest/gtest.h>
#include <zip.h>

#include <fstream>
#include <sstream>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"

using namespace engine;

namespace {

class Archives : public testing::Test {
protected:
    Archives() {
        // Each test starts without the file, on which the test of missing archives depends.
        std::remove(path.c_str());
        setLogSink([this](int, const std::string&, const std::string&) { ++lines; });
    }
    // The sink holds a pointer to this fixture and must not outlive it.
    ~Archives() override { setLogSink({}); }

    // Stored as they are, so that a test can damage a byte of the content.
    void write(const std::vector<std::pair<std::string, std::string>>& entries,
               const char* password = nullptr) {
        zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [name, content] : entries) {
            // The 0 leaves the buffer with the caller. libzip reads it no sooner than in
            // zip_close, so the entries must stay unchanged until then.
            zip_source_t* const source = zip_source_buffer(archive, content.data(), content.size(), 0);
            const auto index =
                static_cast<zip_uint64_t>(zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8));
            zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
            if (password) zip_file_set_encryption(archive, index, ZIP_EM_TRAD_PKWARE, password);
        }
        ASSERT_EQ(zip_close(archive), 0);
    }

    // What the reads give, then the last result.
    static std::string readAll(ZipReader& reader) {
        // Smaller than the usual ten-byte content, so an entry takes more than one read.
        char buffer[7];
        std::string text;
        while (true) {
            const int64_t count = reader.read(buffer, sizeof buffer);
            if (count <= 0) return text + (count < 0 ? "|damaged" : "|end");
            text.append(buffer, static_cast<size_t>(count));
        }
    }

    const std::string path = FileUtils::getInstance()->baseWritablePath() + "a.zip";
    int lines = 0;
};

}  // namespace

TEST_F(Archives, GiveTheirEntriesInOrder) {
    write({{"folder/", ""},
           {"folder/中.txt", "some words"},
           {"../" + std::string(1020, 'a'), "x"},
           {"../" + std::string(1021, 'a'), "x"}});
    const auto reader = ZipReader::open(path);
    ASSERT_TRUE(reader);
    EXPECT_EQ(reader->count(), 4);
    EXPECT_EQ(reader->entry(0)->name, "folder/");
    EXPECT_EQ(reader->entry(1)->name, "folder/中.txt");
    EXPECT_EQ(reader->entry(1)->size, 10u);
    EXPECT_TRUE(reader->entry(2));
    // This name has 1024 bytes and is refused, while the one before with 1023 is accepted. The
    // entry still counts, and its neighbours stay readable.
    EXPECT_FALSE(reader->entry(3));
    EXPECT_FALSE(reader->entry(4) || reader->entry(-1) || reader->openEntry(4));

    char byte;
    // Nothing has been opened yet, so reading is an error and not an empty end.
    EXPECT_LT(reader->read(&byte, 1), 0);
    EXPECT_TRUE(reader->openEntry(1));
    EXPECT_EQ(readAll(*reader), "some words|end");
    EXPECT_TRUE(reader->openEntry(1));  // and destroyed in the middle
}

TEST_F(Archives, AChangedByteShowsInTheLastRead) {
    write({{"a", "some words"}});
    std::stringstream bytes;
    bytes << std::ifstream(path, std::ios::binary).rdbuf();
    std::string text = bytes.str();
    // Finds the text because it is stored uncompressed. The check sum in the archive still belongs
    // to the old text.
    text.replace(text.find("words"), 1, "s");
    std::ofstream(path, std::ios::binary) << text;
    const auto reader = ZipReader::open(path);
    ASSERT_TRUE(reader && reader->openEntry(0));
    // The changed text is handed out before the check sum can be compared, so a caller must not
    // rely on what it has read until the last read gives 0.
    EXPECT_EQ(readAll(*reader), "some sords|damaged");
    EXPECT_EQ(lines, 1);
}

TEST_F(Archives, GiveNoMoreThanAllowed) {
    write({{"a", "some words"}, {"b", "more"}});
    // The 13 bytes are shared by all entries: the first uses 10, and the 3 that remain are too few
    // for the 4 of "more", which then gives nothing at all.
    const auto reader = ZipReader::open(path, 13);
    ASSERT_TRUE(reader && reader->openEntry(0));
    EXPECT_EQ(readAll(*reader), "some words|end");
    ASSERT_TRUE(reader->openEntry(1));
    EXPECT_EQ(readAll(*reader), "|damaged");
    EXPECT_EQ(lines, 1);
}

TEST_F(Archives, OpenWithTheRightPasswordOnly) {
    write({{"a", "some words"}}, "secret");
    const auto reader = ZipReader::open(path);
    ASSERT_TRUE(reader);
    EXPECT_FALSE(reader->openEntry(0));
    // One wrong password in a hundred passes the quick check of its bytes; then the content is damaged.
    int refused = 0;
    for (const char* wrong : {"wrong", "Secret", "secret ", "s", "x", "y", "z"}) {
        const bool opened = reader->openEntry(0, wrong);
        refused += !opened;
        // Reads just what was opened; a refused password leaves no entry to read.
        EXPECT_TRUE(!opened || readAll(*reader).ends_with("|damaged"));
    }
    EXPECT_GT(refused, 0);
    // The failed attempts leave the reader usable.
    ASSERT_TRUE(reader->openEntry(0, "secret"));
    EXPECT_EQ(readAll(*reader), "some words|end");
}

TEST_F(Archives, WhatIsNoArchiveIsNamedInOneLine) {
    // First a missing file, then a folder: one line each.
    EXPECT_FALSE(ZipReader::open(path));
    EXPECT_FALSE(ZipReader::open(FileUtils::getInstance()->baseWritablePath()));
    for (const char* content : {"", "PK\3\4 cut off"}) {
        std::ofstream(path) << content;
        EXPECT_FALSE(ZipReader::open(path)) << content;
        std::string problem;
        EXPECT_FALSE(ZipReader::openBytes(content, problem)) << content;
        EXPECT_NE(problem, "");
    }
    // Two lines from above and one for each content opened by path. openBytes hands its problem to
    // the caller and logs nothing.
    EXPECT_EQ(lines, 4);

    // The end record of a zip file with all its numbers zero, 22 bytes in all. This is a valid
    // archive without entries, not a broken one.
    std::ofstream(path, std::ios::binary) << "PK\5\6" + std::string(18, '\0');
    const auto empty = ZipReader::open(path);
    ASSERT_TRUE(empty);
    EXPECT_EQ(empty->count(), 0);
}
