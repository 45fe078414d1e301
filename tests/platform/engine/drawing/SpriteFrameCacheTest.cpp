/*
 * Checks how the frame cache registers picture sheets and finds their frames by name. The tests
 * write a plist and its picture into the package, add the sheet and look frames up through one
 * shared cache. That cache outlives a test, so the tests use sheet names of their own and put
 * changed settings back.
 */
#include "engine/drawing/SpriteFrameCache.h"

#include "Pictures.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/files/FileUtils.h"
#include "platform/engine/Stage.h"
#include "support/Screen.h"

using namespace engine;

namespace {

SpriteFrameCache* const cache = SpriteFrameCache::getInstance();

// A sheet of 8 × 8 with frames of 4 × 4 in its corner.
void writeSheet(const std::string& name, const std::vector<std::string>& frames, const std::string& more = "",
                const std::string& folder = "") {
    // All frames share the rectangle (0, 0, 4, 4), so only name, sheet or object tells them apart.
    // The folder changes where the two files go, not the picture name in the plist.
    writePicture(folder + name + ".png", Color4::red, 8, 8);
    std::string text =
        "<plist><dict><key>image</key><string>" + name + ".png</string><key>frames</key><dict>";
    for (const std::string& frame : frames) {
        text += "<key>" + frame +
                "</key><dict><key>x</key><integer>0</integer><key>y</key><integer>0</integer>"
                "<key>w</key><integer>4</integer><key>h</key><integer>4</integer></dict>";
    }
    writePackageFile(folder + name + ".plist", text + "</dict>" + more + "</dict></plist>");
}

}  // namespace

TEST(SpriteFrameCache, KeepsFramesOfOneNameFromTwoSheetsApart) {
    const Screen screen;
    writeSheet("s1", {"x.png", "y.png"});
    writeSheet("s2", {"x.png"});
    cache->addSheet("s1.plist");
    cache->addSheet("s2.plist");

    SpriteFrame* first = cache->findIn("x.png", {"s1.plist"});
    ASSERT_TRUE(first);
    EXPECT_EQ(first->getSheet(), "s1.plist");
    EXPECT_EQ(first->getName(), "x.png");
    EXPECT_EQ(cache->find("x.png")->getSheet(), "s2.plist");
    EXPECT_EQ(cache->findIn("x.png", {"s1.plist", "s2.plist"})->getSheet(), "s2.plist");
    EXPECT_FALSE(cache->findIn("y.png", {"s2.plist"}));
    // A list in which no sheet is known does not narrow the search: y.png comes from s1.
    EXPECT_TRUE(cache->findIn("y.png", {"never added.plist"}));

    // With s2 gone the plain name falls back to the frame of s1, the same object as before.
    cache->removeSheet("s2.plist");
    EXPECT_FALSE(cache->hasSheet("s2.plist"));
    EXPECT_EQ(cache->find("x.png"), first);
    runFrames(1);
    EXPECT_EQ(first->getReferenceCount(), 1u);

    cache->remove("x.png");
    EXPECT_FALSE(cache->find("x.png"));
    SpriteFrame* kept = cache->find("y.png");
    // Adding a known sheet again brings back only what is absent: x.png returns, while y.png stays
    // the same object, so pointers to it hold.
    cache->addSheet("s1.plist");
    EXPECT_TRUE(cache->find("x.png"));
    EXPECT_EQ(cache->find("y.png"), kept);
    cache->removeFramesOf(kept->getTexture());
    EXPECT_FALSE(cache->find("y.png"));
}

// What the game shows keeps its pictures until the next start.
TEST(SpriteFrameCache, AnUpdatedSheetAddsItsNewFramesFromItsOwnPicture) {
    const Screen screen;
    writeSheet("updated", {"old.png"});
    cache->addSheet("updated.plist");
    SpriteFrame* const old = cache->find("old.png");
    ASSERT_TRUE(old);

    FileUtils* const files = FileUtils::getInstance();
    const auto paths = files->searchPaths();
    writeSheet("updated", {"old.png", "new.png"}, "", "update/");
    // The second copy has the same name but lies in a folder that is searched first, so
    // addNewFrames reads it for the sheet it already knows.
    files->addSearchPath("update", true);
    cache->addNewFrames();
    EXPECT_EQ(cache->find("old.png"), old);
    ASSERT_TRUE(cache->find("new.png"));
    EXPECT_EQ(cache->find("new.png")->getTexture()->getPath(), "assets/update/updated.png");
    files->setSearchPaths(paths);
}

TEST(SpriteFrameCache, FindsAliasesWithOneReferenceAFrame) {
    const Screen screen;
    // The alias leads to the frame of its target and adds no reference; removing the target takes
    // the alias along.
    writeSheet("s3", {"real"}, "<key>aliases</key><dict><key>other</key><string>real</string></dict>");
    cache->addSheet("s3.plist");
    runFrames(1);
    ASSERT_TRUE(cache->find("other"));
    EXPECT_EQ(cache->find("other"), cache->find("real"));
    EXPECT_EQ(cache->find("real")->getReferenceCount(), 1u);
    cache->remove("real");
    EXPECT_FALSE(cache->find("other"));
}

TEST(SpriteFrameCache, RegistersNothingOfDamagedSheets) {
    const Screen screen;
    writePackageFile("cut.plist", "<plist><dict><key>frames</key><dict><key>a</ke");
    writePackageFile(
        "blind.plist",
        "<plist><dict><key>image</key><string>none.png</string><key>frames</key><dict><key>b</key>"
        "<dict/></dict></dict></plist>");
    // Even with a replacement picture set, a sheet whose own picture is missing must not be
    // registered.
    EngineConfig::setDefaultEmptyPic("empty.png");
    for (const char* sheet : {"missing.plist", "cut.plist", "blind.plist"}) {
        cache->addSheet(sheet);
        EXPECT_FALSE(cache->hasSheet(sheet)) << sheet;
    }
    EngineConfig::setDefaultEmptyPic("");

    writeSheet("wide", {"good"});
    std::string text = readFile(folders::package() + "wide.plist");
    // x and y are 0, so the first 4 is the width. At 9 it passes the edge of the picture, which is
    // 8 wide, and the frame is refused.
    text.replace(text.find("<integer>4"), 10, "<integer>9");
    writePackageFile("wide.plist", text);
    cache->addSheet("wide.plist");
    EXPECT_FALSE(cache->find("good"));
}

TEST(SpriteFrameCache, LoadsSinglePicturesWhenAllowed) {
    const Screen screen;
    writePicture("single.png", Color4::red, 6, 4);
    EXPECT_FALSE(cache->findOrLoad("single.png"));
    EngineConfig::setAutoAddSingleImage2Cache(true);
    SpriteFrame* frame = cache->findOrLoad("single.png");
    ASSERT_TRUE(frame);
    EXPECT_EQ(frame->getRect(), Rect(0, 0, 6, 4));
    EXPECT_EQ(cache->find("single.png"), frame);
    cache->remove("single.png");
    EXPECT_FALSE(cache->find("single.png"));
    EXPECT_FALSE(cache->findOrLoad("missing.png"));
    EngineConfig::setAutoAddSingleImage2Cache(false);
}
