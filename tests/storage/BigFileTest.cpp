/*
 * Checks that resources packed by the build's own program can be read by their names through
 * FileUtils once BigFile has opened the pack, and that they stay ciphered on disk. A test writes
 * the pack and settles the key before it makes a BigFile, since that is when the pack is opened.
 * The cipher is also checked alone, against fixed bytes.
 */
#include "storage/BigFile.h"

#include "engine/files/FileUtils.h"
#include "engine/services/WholeFile.h"
#include "platform/engine/files/TestPackage.h"
#include "platform/jni/JavaTest.h"
#include "programs/runProgram.h"
#include "storage/PackCipher.h"
#include "support/testFolder.h"

using engine::Data;
using engine::FileUtils;

namespace {

class Pack : public JavaTest {
protected:
    // FileUtils is a singleton and would otherwise keep the pack of a test that is over.
    ~Pack() override { files.setResourcePack(nullptr); }

    // Packs one resource with the program that the build uses.
    static void makePack(const std::string& key) {
        const std::string from = engine::folders::data() + "sources";
        std::filesystem::create_directories(from + "/res/ui");
        engine::replaceWholeFile(from + "/res/ui/a.txt", "a resource");
        const std::string program = std::string(programFolder) + "/makepack";
        const ProgramEnd end = runProgram({program, key, from, engine::folders::package()});
        // A failed ASSERT leaves only makePack(); the test that called it goes on.
        ASSERT_EQ(end.status, 0) << end.told;
    }

    FileUtils& files = *FileUtils::getInstance();
};

std::string ciphered(std::string text, const std::string& key) {
    applyPackCipher(key, reinterpret_cast<uint8_t*>(text.data()), text.size());
    return text;
}

}  // namespace

TEST_F(Pack, HidesResourcesThatTheGameReadsByTheirNames) {
    makePack("game.blocks");
    writePackageFile("res/plain.txt", "plain");
    files.addSearchPath("res");
    EXPECT_EQ(files.readText("ui/a.txt"), "");

    // Up to here the packed file reads as empty; getting the BigFile is what lets FileUtils find
    // it. Files outside the pack stay readable beside it.
    BigFile& pack = *BigFile::getInstance();
    EXPECT_EQ(files.readText("ui/a.txt"), "a resource");
    EXPECT_EQ(files.readText("assets/res/plain.txt"), "plain");
    const std::string stored = files.fullPath("ui/a.txt");
    EXPECT_TRUE(pack.needDecode(stored));
    // Just the path that fullPath() gave counts as packed, not the plain name and not the same
    // path below another folder.
    EXPECT_FALSE(pack.needDecode("assets/res/ui/a.txt") || pack.needDecode("/elsewhere/" + stored));
    EXPECT_NE(engine::readWholeFile(engine::folders::onDisk(stored)), "a resource");
    EXPECT_EQ(pack.getPathCfgRoot().object_items().count("res/ui/a.txt"), 1u);

    std::string folder = "short", file = "";
    pack.targetFileNameFromDirAndFile(folder, file);
    EXPECT_EQ(folder, "short");
}

TEST_F(Pack, StaysClosedWithoutItsKey) {
    makePack("other.key");
    // The pack has another key, so neither of these opens it, and each failure has to leave a line
    // in the log.
    for (const char* key : {"game.blocks", ""}) {
        answer("Support.getPackageName", key);
        LogLines log;
        const BigFile pack(false);
        EXPECT_TRUE(pack.getPathCfgRoot().is_null());
        EXPECT_FALSE(pack.needDecode("assets/bin/Data/mainData"));
        EXPECT_FALSE(log.lines.empty());
    }
}

TEST_F(Pack, KeepsDecipheredFilesOnlyWithACache) {
    const Data content("x", 1);
    BigFile with(true), without(false);
    for (BigFile* const pack : {&with, &without}) pack->saveDataToCache("a/b.png", content.bytes(), 1);
    // The cache goes by the file name without its folder, so files of the same name in two folders
    // share one entry.
    EXPECT_EQ(with.getDataFromCache("other/b.png"), content);
    EXPECT_TRUE(without.getDataFromCache("a/b.png").isNull());
    with.clearDataCache();
    EXPECT_TRUE(with.getDataFromCache("a/b.png").isNull());
}

TEST(PackCipher, GoesBothWays) {
    const std::string zeros(300, '\0');
    const std::string stream = ciphered(zeros, "game.blocks");
    // The fixed bytes are needed because the round trip below would also pass with a changed
    // cipher, which could no longer read packs made before.
    EXPECT_EQ(stream.substr(0, 6), "\x87\xcd\x87\xd3\xde\x14");
    EXPECT_EQ(stream.substr(294), "\x26\x9e\xbf\xf1\xd8\x64");
    EXPECT_EQ(ciphered(stream, "game.blocks"), zeros);
    EXPECT_EQ(ciphered("abc", ""), "abc");
}
