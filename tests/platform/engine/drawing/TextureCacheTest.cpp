/*
 * Checks how the texture cache loads, shares, replaces and reloads pictures. The tests write files
 * into the package and ask one shared cache for them, at once or asynchronously. Pixels are
 * decoded only when a texture is needed for drawing, and asynchronous answers arrive only while
 * frames run, so the tests must run frames before they look at either. Settings that a test
 * changes reach the later ones and are put back.
 */
#include "engine/drawing/TextureCache.h"

#include <thread>

#include "Pictures.h"
#include "engine/base/EngineConfig.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/scene/ColorLayer.h"
#include "platform/engine/Stage.h"
#include "support/Screen.h"

using namespace engine;

namespace {

TextureCache* const cache = TextureCache::getInstance();

// Runs frames until as many answers have come as were asked for. On a busy machine that takes its time.
void awaitAnswers(const std::vector<Texture*>& answers, size_t count) {
    // After two minutes the wait ends without an error of its own; the caller's comparison of the
    // answers then fails. The callbacks fill the vector while frames run, which is why it is
    // passed by reference.
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (answers.size() < count && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        runFrames(1);
    }
}

}  // namespace

TEST(TextureCache, GivesOneTextureAFileUnderAllItsNames) {
    const Screen screen;
    const std::string path = writePicture("one.png", Color4::red);
    Texture* texture = cache->load("one.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(cache->load("one.png"), texture);

    const std::string text = cache->describe();
    const size_t end = text.find("one.png\" rc=");
    ASSERT_NE(end, std::string::npos);
    // The description quotes the full path. It starts behind the quotation mark before it and ends
    // after the 7 characters of one.png; asking by that path must give the same texture as the
    // short name.
    const size_t start = text.rfind('"', end) + 1;
    // Even at four bytes a pixel, 4 × 4 pixels take 64 bytes, which appear as 0 KB.
    EXPECT_NE(text.find(" 4x4 => 0 KB\n", end), std::string::npos);
    EXPECT_EQ(cache->find(text.substr(start, end + 7 - start)), texture);
    EXPECT_EQ(cache->find("one.png"), texture);
    runFrames(1);
    EXPECT_EQ(texture->getReferenceCount(), 1u);

    cache->remove("one.png");
    EXPECT_FALSE(cache->find("one.png"));
    EXPECT_TRUE(cache->describe().ends_with(" KB\n"));
}

TEST(TextureCache, KeepsTheTextureOfAKeyInUse) {
    const Screen screen;
    const uint32_t pixel = ~0u;
    Image image;
    image.init(1, 1, &pixel, true);
    // The key need not name a file. A second picture under a key in use is not taken up; the
    // caller gets the first texture back.
    Texture* texture = cache->add(&image, "Made::Here");
    EXPECT_EQ(cache->add(&image, "Made::Here"), texture);
    EXPECT_EQ(cache->find("Made::Here"), texture);
    cache->remove(texture);
    EXPECT_FALSE(cache->find("Made::Here"));
}

TEST(TextureCache, DecodesAPictureWhenItIsDrawn) {
    Screen screen;
    writePicture("late.png", Color4::red);
    Sprite* const sprite = Sprite::create("late.png");
    Texture* const texture = cache->find("late.png");
    sprite->setPosition({2, 2});
    sprite->setVisible(false);
    screen.scene->addChild(sprite);
    screen.show();
    // The size is known before the pixels are: a hidden sprite can be laid out while its picture
    // still waits to be decoded.
    EXPECT_EQ(texture->getContentSize(), Size(4, 4));
    EXPECT_TRUE(texture->getAwaitedPicture());

    sprite->setVisible(true);
    screen.show();
    EXPECT_FALSE(texture->getAwaitedPicture());
    EXPECT_EQ(screen.at(2, 2), (Color3{255, 0, 0}));

    // Giving up the pixels puts the texture back into the waiting state, and the next drawing
    // decodes the file again.
    texture->letPixelsGo();
    EXPECT_TRUE(texture->getAwaitedPicture());
    screen.show();
    EXPECT_EQ(screen.at(2, 2), (Color3{255, 0, 0}));
}

TEST(TextureCache, ShowsWidePhotos) {
    Screen screen;
    writePicture("photo.jpg", Color4::white, 80, 20);
    Sprite* const sprite = Sprite::create("photo.jpg");
    ASSERT_TRUE(sprite);
    sprite->setPosition({100, 100});
    screen.scene->addChild(sprite);
    screen.show();
    // The photo covers 60 to 140 across and 90 to 110 upwards. With width and height exchanged,
    // both results would be the opposite.
    EXPECT_EQ(screen.at(135, 100), Color3::white);
    EXPECT_EQ(screen.at(100, 115), Color3::black);
}

// Programs that shrink picture files store a picture without colours as greys with alpha.
TEST(TextureCache, AGreyPictureMayBeTransparent) {
    Screen screen;
    const char png[] =
        "\x89PNG\x0D\x0A\x1A\x0A\0\0\0\x0DIHDR\0\0\0\x01\0\0\0\x01\x08\x04\0\0\0\xB5\x1C\x0C\x02"
        "\0\0\0\x0BIDATx\xDA\x63``\0\0\0\x03\0\x01+\x09M\x84\0\0\0\0IEND\xAE\x42`\x82";
    // The data contains zero bytes, so its length is given; the 1 leaves out the zero that ends
    // the literal.
    writePackageFile("clear.png", {png, sizeof png - 1});
    Sprite* const sprite = Sprite::create("clear.png");
    ASSERT_TRUE(sprite);
    // The sprite is centred on the origin, so at 20 times its size it reaches at least 10 to each
    // side and covers (5, 5). Green there means that the layer shows through.
    sprite->setScale(20);
    screen.scene->addChild(ColorLayer::create(Color4::green));
    screen.scene->addChild(sprite);
    screen.show();
    EXPECT_EQ(screen.at(5, 5), Color3::green);
}

TEST(TextureCache, ReplacesMissingAndDamagedPicturesByTheDefaultOne) {
    const Screen screen;
    EXPECT_FALSE(cache->load("missing.png"));
    EngineConfig::setDefaultEmptyPic("default.png");
    // The default picture is named but its file does not exist yet, so the cache falls back to a
    // built-in one 2 pixels wide.
    Texture* builtIn = cache->load("missing.png");
    ASSERT_TRUE(builtIn);
    EXPECT_EQ(builtIn->getPixelsWide(), 2);

    writePicture("default.png", Color4::red);
    EXPECT_EQ(cache->load("missing.png"), cache->load("default.png"));
    // The replacement is not kept under the name that was asked for, so the real picture can still
    // be loaded under it later.
    EXPECT_FALSE(cache->find("missing.png"));
    EXPECT_FALSE(cache->load("(null).tiff"));

    EngineConfig::setAutoAddSingleImage2Cache(true);
    const std::string whole = readFile(writePicture("damaged.png", Color4::red));
    std::string changed = whole;
    // Changes one bit 5 bytes into the compressed data behind the four letters, so that the length
    // and the header stay right and only the content is wrong.
    changed.at(whole.find("IDAT") + 9) ^= 1;
    for (const std::string& damaged :
         {whole.substr(0, whole.size() / 2), changed, std::string("no picture")}) {
        writePackageFile("damaged.png", damaged);
        EXPECT_EQ(cache->load("damaged.png"), cache->load("default.png"));
        EXPECT_FALSE(cache->find("damaged.png"));
        // The caller gets a frame to show, but it is not stored, as it would otherwise hide the
        // real picture later.
        EXPECT_TRUE(SpriteFrameCache::getInstance()->findOrLoad("damaged.png"));
        EXPECT_FALSE(SpriteFrameCache::getInstance()->find("damaged.png"));
    }
    EngineConfig::setAutoAddSingleImage2Cache(false);
    EngineConfig::setDefaultEmptyPic("");

    // The file holds a PNG under another ending, so this checks the exchange of names and also
    // that the content, not the ending, decides how it is decoded.
    writePackageFile("twin.webp", readFile(writePicture("twin-source.png", Color4::red)));
    EngineConfig::setPictureReplaceWebp(true);
    EXPECT_TRUE(cache->load("twin.png"));
    EngineConfig::setPictureReplaceWebp(false);
}

TEST(TextureCache, AnswersEveryAsynchronousRequestOnceInOrder) {
    const Screen screen;
    writePicture("large.png", Color4::red, 1500, 1500);
    writePicture("small.png", Color4::red);
    writePackageFile("broken.png", "no picture");
    Texture* cached = cache->load("small.png");

    std::vector<Texture*> answers;
    const auto note = [&answers](Texture* texture) { answers.push_back(texture); };
    // Mixes a slow picture, a missing one, one already loaded, a damaged one and a repeat. The
    // answers must still come in this order, with null for the two failures.
    for (const char* name : {"large.png", "missing.png", "small.png", "broken.png", "large.png"})
        cache->loadAsync(name, note);
    // Even the loaded picture is not answered within the call itself.
    EXPECT_TRUE(answers.empty());
    awaitAnswers(answers, 5);
    // A few more frames, in which a second answer to a request would show up.
    runFrames(3);

    Texture* large = cache->find("large.png");
    ASSERT_TRUE(large);
    EXPECT_EQ(answers, (std::vector<Texture*>{large, nullptr, cached, nullptr, large}));
    EXPECT_EQ(large->getReferenceCount(), 1u);

    // One that asks again whenever there is no picture is answered once a frame.
    int calls = 0;
    std::function<void(Texture*)> retry = [&](Texture*) {
        if (++calls < 9) cache->loadAsync("missing.png", retry);
    };
    cache->loadAsync("missing.png", retry);
    runFrames(3);
    EXPECT_EQ(calls, 3);
    // Six more frames bring the count from 3 to 9, where the chain ends. Otherwise a waiting
    // callback would refer to variables that are gone after the test.
    runFrames(6);
}

TEST(TextureCache, ReadsANewPictureIntoTheSameTexture) {
    const Screen screen;
    writePicture("news.png", Color4::red);
    EXPECT_TRUE(cache->reload("news.png"));
    Texture* texture = cache->find("news.png");
    ASSERT_TRUE(texture);
    texture->getName();
    writePicture("news.png", Color4::red, 8, 6);
    // Sprites that hold the texture get the new picture without being told, because the object
    // stays the same and only its size and pixels change.
    EXPECT_TRUE(cache->reload("news.png"));
    EXPECT_EQ(cache->find("news.png"), texture);
    EXPECT_EQ(texture->getContentSize(), Size(8, 6));
    EXPECT_TRUE(texture->getAwaitedPicture()) << "so that the log tells who waits for it";

    // A picture that cannot be read makes reload fail and leaves the size of the texture as it
    // was.
    writePackageFile("news.png", "cut off");
    EXPECT_FALSE(cache->reload("news.png"));
    EXPECT_EQ(texture->getContentSize(), Size(8, 6));
}
