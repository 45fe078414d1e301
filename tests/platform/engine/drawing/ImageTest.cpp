/*
 * Decodes pictures that the tests write themselves and checks pixels, alpha and the refusal of bad
 * data. Image reads from a file, from encoded bytes or from raw pixels, and its init() reports
 * failure by returning false. Colours are expected multiplied by alpha only if the file has an
 * alpha channel.
 */
#include "engine/drawing/Image.h"

#include "Pictures.h"
#include "support/Screen.h"

using namespace engine;

namespace {

Color4 firstPixel(const Image& image) {
    const uint8_t* p = image.getPixels();
    return {p[0], p[1], p[2], p[3]};
}

}  // namespace

TEST(Image, MultipliesColoursByAlphaOnlyWhereAFileHasAlpha) {
    Image transparent, opaque;
    ASSERT_TRUE(transparent.init(writePicture("alpha.png", Color4(200, 100, 0, 128))));
    EXPECT_TRUE(transparent.hasPremultipliedAlpha());
    // 200 * 128 / 255 is about 100, and 100 * 128 / 255 about 50.
    EXPECT_EQ(firstPixel(transparent), Color4(100, 50, 0, 128));

    ASSERT_TRUE(opaque.init(writePicture("plain.jpg", Color4::white)));
    EXPECT_FALSE(opaque.hasPremultipliedAlpha());
    EXPECT_EQ(firstPixel(opaque), Color4::white);

    // Saved and read again it is the same picture.
    const std::string copy = folders::package() + "copy.png";
    // Saving has to undo the multiplication: written as it is, the 100 would come back as 50.
    ASSERT_TRUE(transparent.save(copy));
    Image again;
    ASSERT_TRUE(again.init(copy));
    EXPECT_EQ(firstPixel(again), Color4(100, 50, 0, 128));
}

TEST(Image, TellsTheKindByContent) {
    const char webp[] = "RIFF\x1A\0\0\0WEBPVP8L\x0D\0\0\0\x2F\0\0\0\x10\x07\x10\x11\x11\x88\x88\xFE\x07\0";
    Image image;
    // The data contains zero bytes, so its length has to be given; the 1 taken off is the
    // terminating zero of the literal.
    ASSERT_TRUE(image.init(webp, sizeof webp - 1));
    EXPECT_EQ(image.getWidth(), 1);

    writePackageFile("misnamed.png", readFile(writePicture("real.jpg", Color4::red)));
    EXPECT_TRUE(image.init("misnamed.png"));
}

TEST(Image, RefusesDamagedPictures) {
    const std::string png = readFile(writePicture("whole.png", Color4::red, 32, 32));
    const std::string jpeg = readFile(writePicture("whole.jpg", Color4::red, 32, 32));
    for (const std::string& whole : {png, jpeg}) {
        // Steps through beginnings of the file up to three quarters of its length. Later cuts are
        // not tested.
        for (size_t size = 0; size < whole.size() * 3 / 4; size += 7) {
            Image image;
            EXPECT_FALSE(image.init(whole.data(), size)) << size << " of " << whole.size();
        }
        std::string garbled = whole;
        // Starts at byte 20 so that the signature stays whole and the decoder gets as far as the
        // damaged part.
        for (size_t i = 20; i < garbled.size(); i += 11) garbled[i] ^= 0x55;
        Image().init(garbled.data(), garbled.size());  // true or false, but it comes back
    }
    Image image;
    EXPECT_FALSE(image.init(0, 5, png.data(), false));
    // A width of 1048576 must be refused before any pixel is read, because the buffer is far
    // shorter than that.
    EXPECT_FALSE(image.init(1 << 20, 1, png.data(), false));
    EXPECT_FALSE(image.init("missing.png"));
}
