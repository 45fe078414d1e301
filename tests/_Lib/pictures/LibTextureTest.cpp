/*
 * Checks how LibTexture loads pictures and sheets, singly or as a group, and how it lets them go.
 * Loading fills the texture and frame caches; a removal asked for is carried out in later frames,
 * once nobody holds the object any more. The library and the caches are single instances that all
 * tests share, so each test uses file names of its own. References held by a test decide when
 * something may disappear.
 */
#include "_Lib/pictures/LibTexture.h"

#include <gtest/gtest.h>

#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/labels/FontAtlas.h"
#include "engine/labels/FontAtlasCache.h"
#include "platform/engine/Stage.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;
using Texts = std::vector<std::string>;

namespace {

class LibTextureTest : public testing::Test {
protected:
    // A picture and a sheet with one frame that covers it.
    static void writeSheet(const std::string& base, const std::string& extension) {
        // The file is renamed after it is written, so its bytes stay the same under each
        // extension, and the loader has to cope with a .jpg or .webp that holds other data than
        // its name says.
        writePicture(base + ".png", Color4::red);
        std::filesystem::rename(folders::package() + base + ".png", folders::package() + base + extension);
        writePackageFile(base + ".plist", "<plist><dict><key>frames</key><dict><key>" + base +
                                              "_frame</key><dict><key>w</key><integer>4</integer><key>h</key>"
                                              "<integer>4</integer></dict></dict></dict></plist>");
    }

    template <class Condition>
    static bool comes(Condition condition) {
        // Loading a group takes an unknown number of frames and some real time. So this runs up to
        // 2000 frames with a pause of 1 ms each, and then asks once more for the result.
        for (int i = 0; i < 2000 && !condition(); ++i) {
            runFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }

    const ScreenOf<640, 1136> screen;
    LibTexture* library = LibTexture::getInstance();
    TextureCache* textures = TextureCache::getInstance();
    SpriteFrameCache* frames = SpriteFrameCache::getInstance();
};

}  // namespace

TEST_F(LibTextureTest, ASheetIsLoadedWithTheBestPictureThereIs) {
    // The .jpg stays in the package, so the later rounds show that .png and .webp are each
    // preferred to it. Renaming takes best.png away in the last round.
    for (const char* extension : {".jpg", ".png", ".webp"}) {
        writeSheet("best", extension);
        library->_loadTexture("best.plist", nullptr);
        EXPECT_TRUE(textures->find(std::string("best") + extension));
        EXPECT_TRUE(frames->find("best_frame"));
        library->_removeTexture("best.plist", true);
        // The frames are gone at once, while the texture needs the frames run below.
        EXPECT_FALSE(frames->find("best_frame"));
    }
    runFrames(2);
    EXPECT_FALSE(textures->find("best.png") || textures->find("best.webp"));
}

TEST_F(LibTextureTest, AGroupIsLoadedWhenItsLastFileIsDone) {
    writeSheet("one", ".png");
    writeSheet("two", ".png");
    int done = 0, refused = 0;
    // A missing picture and a bare extension among the names must not keep the group from
    // finishing.
    library->asyncLoadTextures("group", {{"one", "missing.png", ".png", "two.png"}, [&] { ++done; }});
    // The group is still loading, so this call is turned away and its callback does not run, not
    // even later.
    library->asyncLoadTextures("group", {{}, [&] { ++refused; }});
    EXPECT_EQ(done, 0);
    EXPECT_TRUE(comes([&] { return done > 0; }));
    EXPECT_TRUE(frames->find("one_frame") && frames->find("two_frame"));
    // A group that is already loaded calls back at once, without a frame in between.
    library->asyncLoadTextures("group", {{}, [&] { ++done; }});
    EXPECT_EQ(done, 2);
    EXPECT_EQ(refused, 0);
}

TEST_F(LibTextureTest, WhatIsInUseStaysUntilItIsLetGo) {
    writeSheet("used", ".png");
    library->_loadTexture("used", nullptr);
    // The sprite uses the frame and, through it, the texture, so none of the three requests below
    // may take effect while it lives.
    RefPtr<Sprite> sprite = Sprite::createWithFrameName("used_frame");
    runFrames(1);
    Texts gone;
    library->removeFrame("used_frame", [&] { gone.push_back("frame"); });
    library->removeUnused("used.png", [&] { gone.push_back("texture"); });
    library->autoRemoveUnused();
    runFrames(3);
    EXPECT_TRUE(textures->find("used.png"));
    EXPECT_EQ(gone, Texts());

    // Asking twice for the same texture still leads to a single call: gone ends with one
    // "texture".
    library->removeUnused("used.png", [&] { gone.push_back("texture"); });
    sprite.reset();
    runFrames(1);
    EXPECT_FALSE(textures->find("used.png"));
    // The frame goes before the texture it refers to, and one pass is enough for both.
    EXPECT_EQ(gone, (Texts{"frame", "texture"}));
}

TEST_F(LibTextureTest, AFontGoesWithItsPicture) {
    writePicture("digits.png", Color4::red);
    writePackageFile("digits.fnt",
                     "info face=\"digits\" size=10\ncommon lineHeight=10 base=8 scaleW=4 scaleH=4 pages=1\n"
                     "page id=0 file=\"digits.png\"\nchars count=1\n"
                     "char id=48 x=0 y=0 width=4 height=4 xoffset=0 yoffset=0 xadvance=5 page=0\n");
    RefPtr<FontAtlas> atlas = FontAtlasCache::getBitmap("digits.fnt");
    ASSERT_TRUE(atlas);
    // The character with id 48 in the file is '0'.
    atlas->getGlyph('0');
    runFrames(1);
    ASSERT_TRUE(textures->find("digits.png"));
    library->removeUnused("nothing");  // starts the passes
    library->releaseBMFontTexture("digits.fnt");
    runFrames(2);
    // The atlas is still held here, so the request waits; after the reset one frame removes both
    // the font and its picture.
    EXPECT_TRUE(FontAtlasCache::findBitmap("digits.fnt"));
    atlas.reset();
    runFrames(1);
    EXPECT_FALSE(FontAtlasCache::findBitmap("digits.fnt"));
    EXPECT_FALSE(textures->find("digits.png"));
}

TEST(LibTextureTexts, AreCutAtSeparatorsAndAtTheLimit) {
    const auto cut = [](const std::string& text, int limit) {
        return LibTexture::safeSplitStr(text, '\n', limit);
    };
    EXPECT_EQ(cut("abc\n\nde", 300), (Texts{"abc", "", "de"}));
    // A separator at the end adds no empty piece, unlike two in a row.
    EXPECT_EQ(cut("ab\n", 300), Texts{"ab"});
    EXPECT_EQ(cut("", 300), Texts());
    // The limit counts bytes, and a piece ends with the character that reaches it. The first two
    // letters have 2 bytes each, so a piece of 4 passes the limit of 3 rather than being cut
    // inside a character.
    EXPECT_EQ(cut("äöü€x", 3), (Texts{"äö", "ü€", "x"}));
    // The byte E4 announces two more that are not there. It is kept as it is, and nothing may be
    // read past the end.
    EXPECT_EQ(cut("a\xE4", 300), Texts{"a\xE4"});  // the last character is cut off
    const Texts pieces = cut(std::string(700, 'x'), 300);
    ASSERT_EQ(pieces.size(), 3u);
    EXPECT_EQ(pieces[2].size(), 100u);
}
