/*
 * Writes particle plists into the test package, loads them with ParticleSystemQuad::create and
 * checks the systems that come out. The helpers stack: numbers(), entry() and packed() make pieces
 * of text, and writeParticles() wraps them into one dictionary and stores it. The tests cover
 * plain settings, the places a picture can come from, and files that must give no system.
 */
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/Codecs.h"
#include "engine/particles/ParticleSystem.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

#include <zlib.h>

using namespace engine;

namespace {

void writeParticles(const std::string& name, const std::string& entries) {
    writePackageFile(name, "<plist><dict>" + entries + "</dict></plist>");
}

// The text goes in as it is, without escaping, so it must not contain angle brackets or
// ampersands.
std::string entry(const std::string& key, const std::string& text) {
    return "<key>" + key + "</key><string>" + text + "</string>";
}

// std::to_string writes six decimals, so 770 becomes 770.000000 and 0.25 becomes 0.250000; whole
// numbers also reach the loader as reals.
std::string numbers(std::initializer_list<std::pair<const char*, float>> values) {
    std::string text;
    for (const auto& [key, value] : values)
        text += std::string("<key>") + key + "</key><real>" + std::to_string(value) + "</real>";
    return text;
}

std::string packed(const std::string& bytes) {
    uLongf size = compressBound(bytes.size());
    std::string result(size, '\0');
    // size enters as the room available and comes back as the length used, so the substr below
    // cuts off the unused zero bytes.
    compress(reinterpret_cast<Bytef*>(result.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    return base64Encode(result.substr(0, size));
}

}  // namespace

TEST(ParticleFile, SetsWhatItHolds) {
    const Screen screen;
    writeParticles("fx/fire.plist", numbers({{"maxParticles", 100},
                                             {"particleLifespan", 2},
                                             {"angle", 90},
                                             {"angleVariance", 5},
                                             {"speed", 40},
                                             {"speedVariance", 4},
                                             {"gravityy", -10},
                                             {"sourcePositionx", 7},
                                             {"sourcePositionVariancey", 3},
                                             {"startColorRed", 0.5f},
                                             {"startColorVarianceAlpha", 0.25f},
                                             {"blendFuncSource", 770},
                                             {"blendFuncDestination", 1},
                                             {"duration", -1}}) +
                                        entry("textureFileName", "elsewhere/fire.png"));
    // The plist names another folder, where the test puts nothing; the picture beside the plist
    // must be found by its file name.
    writePicture("fx/fire.png", {255, 0, 0, 255});
    auto* fire = ParticleSystemQuad::create("fx/fire.plist");
    ASSERT_TRUE(fire);
    EXPECT_EQ(fire->getTotalParticles(), 100);
    // The file gives no rate: it follows from 100 particles over a life of 2 seconds.
    EXPECT_EQ(fire->emissionRate, 50);
    EXPECT_EQ(fire->angle.variance, 5);
    EXPECT_EQ(fire->getSpeedVar(), 4);
    EXPECT_EQ(fire->getGravity(), Vec2(0, -10));
    EXPECT_EQ(fire->getPosition(), Vec2(7, 0));
    EXPECT_EQ(fire->posVar, Vec2(0, 3));
    EXPECT_EQ(fire->startColor, (ColorF{0.5f, 0, 0, 0}));
    EXPECT_EQ(fire->startColorVar, (ColorF{0, 0, 0, 0.25f}));
    EXPECT_TRUE(fire->isBlendAdditive());
    EXPECT_EQ(fire->yFlip, 1);
    EXPECT_EQ(fire->getTexture(), TextureCache::getInstance()->find("fx/fire.png"));

    // It tells its name when it goes.
    std::string left;
    // Appending instead of assigning would show a second call as a doubled name.
    fire->setCbOnExit([&left](const std::string& file, ParticleEmitter*) { left += file; });
    screen.scene->addChild(fire);
    fire->removeFromParent();
    EXPECT_EQ(left, "fx/fire.plist");
}

TEST(ParticleFile, TakesItsPictureFromASheetOrFromItself) {
    const Screen screen;
    Texture* sheet = paintTexture(8, 8, [](int, int) { return Color4::white; });
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(sheet, Rect(0, 0, 4, 4)), "spark.png");
    // The test writes no file of this name, so the frame cache has to supply it, and the system
    // gets the whole 8 by 8 sheet, not just the 4 by 4 part.
    writeParticles("spark.plist", entry("textureFileName", "spark.png"));
    auto* spark = ParticleSystemQuad::create("spark.plist");
    EXPECT_EQ(spark->getTexture(), sheet);

    const std::string picture = readFile(writePicture("source.png", {0, 0, 255, 255}, 3, 2));
    writeParticles("inside.plist", entry("textureImageData", packed(picture)));
    auto* inside = ParticleSystemQuad::create("inside.plist");
    ASSERT_TRUE(inside && inside->getTexture());
    EXPECT_EQ(inside->getTexture()->getContentSize(), Size(3, 2));

    // This unpacks well but holds no picture, so no system may come out.
    writeParticles("broken.plist", entry("textureImageData", packed("no picture")));
    EXPECT_FALSE(ParticleSystemQuad::create("broken.plist"));
    writeParticles("unknown.plist", numbers({{"emitterType", 2}}));
    EXPECT_FALSE(ParticleSystemQuad::create("unknown.plist"));
    EXPECT_FALSE(ParticleSystemQuad::create("missing.plist"));
}
