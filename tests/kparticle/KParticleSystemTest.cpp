// What particle systems look like.

#include "kparticle/KParticleSystem.h"

#include <sys/resource.h>

#include <filesystem>
#include <fstream>

#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "kparticle/Rand.h"
#include "kparticle/Systems.h"
#include "lumora/reader/SceneTest.h"
#include "platform/engine/drawing/Pictures.h"
#include "support/MakeScene.h"

using namespace engine;
using namespace KQV;

namespace {

// A soft disc.
Color4 glow(int x, int y) {
    // The middle of 32 pixels lies at 15.5. Light falls evenly to 0 at a distance of 16, so 8
    // pixels out it is 127. Alpha has the same value as the colours, which makes them
    // premultiplied.
    const float distance = Vec2(static_cast<float>(x) - 15.5f, static_cast<float>(y) - 15.5f).length();
    const auto light = static_cast<uint8_t>(255 * std::clamp(1 - distance / 16, 0.0f, 1.0f));
    return {light, light, light, light};
}

// Puts a particle straight into the system's array, so that its place, size and colour don't
// depend on emission or chance. It covers x from 140 to 180 and y from 100 to 140, and its 10
// seconds outlast the few short frames of a test.
class ParticlePicture : public Systems {
protected:
    // One particle of 40 points in the middle of the screen.
    KParticleSystem& addOne() {
        KParticleSystem& system = add();
        system.setPosition(160, 120);
        ParticleSystemParticle particle;
        particle.lifetime = particle.startLifetime = 10;
        particle.size = 40;
        particle.color = {255, 255, 255, 255};
        system.particles.AddParticle(particle);
        return system;
    }
};

// Red, green; blue, white.
Texture* fourColors() {
    return paintTexture(2, 2, [](int x, int y) {
        const Color4 colors[] = {Color4::red, Color4::green, {0, 0, 255, 255}, Color4::white};
        // Rows count from the top, so index 2, blue, is at the bottom left.
        return colors[2 * y + x];
    });
}

}  // namespace

TEST_F(ParticlePicture, ShowsItsTextureUpright) {
    KParticleSystem& system = addOne();
    screen.show(0.02f);
    // Without a texture the particle is not drawn at all.
    EXPECT_EQ(screen.at(150, 130), Color3::black);
    system.setTexture(fourColors());
    screen.show(0.02f);
    EXPECT_EQ(screen.at(145, 135), Color3::red);
    EXPECT_EQ(screen.at(175, 135), Color3::green);
    EXPECT_EQ(screen.at(145, 105), (Color3{0, 0, 255}));
    // Two points left of the particle's edge at 140.
    EXPECT_EQ(screen.at(138, 120), Color3::black);

    system.setColorModuleEnabled(true);
    // The colour of the module multiplies that of the texture: red 255 times 128 / 255 gives 128.
    system.setColorModuleGradient({{}, {}, {}, {128, 255, 255, 255}, Color});
    system.setSizeModuleEnabled(true);
    // Half of 40 points leaves 150 to 170 across and 110 to 130 upwards. So 155, 125 is still
    // inside, while 145, 135, red before, is now outside.
    system.setSizeModuleCurve({0.5f});
    screen.show(0.02f);
    EXPECT_EQ(screen.at(155, 125), (Color3{128, 0, 0}));
    EXPECT_EQ(screen.at(145, 135), Color3::black);
    system.setTexture(nullptr);
    screen.show(0.02f);
    EXPECT_EQ(screen.at(155, 125), Color3::black);
}

TEST_F(ParticlePicture, IsMirroredUnlessItTakesNoScale) {
    KParticleSystem& system = addOne();
    system.setTexture(fourColors());
    system.setScaleX(-1);
    for (const int scalingMode : {0, 1, 2}) {
        system.setScalingMode(scalingMode);
        screen.show(0.02f);
        // The upper left shows green, from the right column, when the node's scale of -1 counts.
        // In mode 2 it doesn't, and red stays.
        EXPECT_EQ(screen.at(145, 135), scalingMode == 2 ? Color3::red : Color3::green) << scalingMode;
    }
}

TEST_F(ParticlePicture, FramesLieInTheirUntrimmedBox) {
    KParticleSystem& system = addOne();
    // A quarter turned clockwise in the texture: upright it is 1 wide and 2 high.
    const Rect rect(0, 0, 1, 2);
    // The box of 4 by 4 pixels fills the 40 points, 10 for each pixel. Moved right by 1, the frame
    // covers x from 165 to 175 and y from 110 to 130. It holds the upper row of the texture, red
    // and green, and turned upright it has green on top.
    system.setDisplayFrame(SpriteFrame::create(fourColors(), rect, true, {1, 0}, {4, 4}));
    EXPECT_TRUE(system.frameNeedsExtents);
    screen.show(0.02f);
    EXPECT_EQ(screen.at(170, 125), Color3::green);
    EXPECT_EQ(screen.at(170, 115), Color3::red);
    EXPECT_EQ(screen.at(160, 125), Color3::black);
    EXPECT_EQ(screen.at(170, 133), Color3::black);
    // A frame that fills its whole box needs no extents, so the flag must go back and not stay
    // from the frame before.
    system.setDisplayFrame(SpriteFrame::create(fourColors()));
    EXPECT_TRUE(system.vertexInfo ==
                KQV_PARTICLEQUAD_VERTEX_INFO::Create(system.texture, {0, 0, 2, 2}, false, {}, {2, 2}));
    EXPECT_FALSE(system.frameNeedsExtents);
}

TEST_F(ParticlePicture, BlendsAsTheTextureNeeds) {
    KParticleSystem& system = addOne();
    const uint8_t half[] = {255, 255, 255, 128};
    system.setTexture(Texture::create(1, 1, half, false));
    // The texture is made with colours that are not premultiplied, and the system picks the
    // matching blending by itself. White at alpha 128 over black gives 128.
    EXPECT_EQ(system.getBlendFunc(), BlendFunc::straight);
    screen.show(0.02f);
    EXPECT_EQ(screen.at(160, 120), (Color3{128, 128, 128}));

    system.setTexture(fourColors());
    system.setBlendFunc(BlendFunc::premultiplied);
    EXPECT_TRUE(system.premultipliedAlpha);
    // With premultiplied blending the particle's colour has to be multiplied by its own alpha:
    // 200, 100, 50 times 128 / 255 are 100, 50, 25. The pixel is read in the white quarter so that
    // the texture changes nothing.
    system.particles.color[0] = {200, 100, 50, 128};
    screen.show(0.02f);
    EXPECT_EQ(screen.at(175, 105), (Color3{100, 50, 25}));
    system.setBlendFunc(BlendFunc::additive);
    EXPECT_FALSE(system.premultipliedAlpha);
}

TEST_F(ParticlePicture, MaterialsDrawTheWholeTexture) {
    // The shader writes the texture coordinates as red and green and the particle's blue as blue,
    // which lets the pixels tell which part of the texture they would show.
    writePackageFile("particle.vert", R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_color;
void main() { gl_Position = u_mvp * a_position; v_color = vec4(a_texCoord, a_color.b, 1.0); })");
    writePackageFile("particle.frag", "varying vec4 v_color; void main() { gl_FragColor = v_color; }");
    writePackageFile("particle.material", R"(
material particle { technique normal { pass 0 { shader {
    vertexShader = particle.vert
    fragmentShader = particle.frag
} } } })");
    KParticleSystem& system = addOne();
    // Asking for a material before one is loaded draws nothing; it doesn't fall back to the usual
    // drawing.
    system.setUseMaterialFile(true);
    screen.show(0.02f);
    EXPECT_EQ(screen.at(160, 120), Color3::black);
    system.setMaterialFile("particle.material");
    ASSERT_TRUE(system.material);
    screen.show(0.02f);
    // Both points lie 2 points in from a corner of the 40. That is 0.05 or 0.95 of the texture,
    // about 13 and 242 of 255, hence the limits 20 and 235.
    const Color3 topLeft = screen.at(142, 138), bottomRight = screen.at(178, 102);
    EXPECT_LT(topLeft.r, 20);
    EXPECT_LT(topLeft.g, 20);
    EXPECT_EQ(topLeft.b, 255);
    EXPECT_GT(bottomRight.r, 235);
    EXPECT_GT(bottomRight.g, 235);
}

TEST_F(ParticlePicture, MemoryIsThereBeforeTheFirstParticle) {
    KParticleSystem& system = add();
    system.setInitialModuleLifetime({2});
    system.setEmissionModuleRate({5});
    // Five particles a second living 2 seconds make 10, and the bursts add 10 and 20, so there is
    // room for 40. Four bursts are kept at most; the fifth, with its 1000, counts neither there
    // nor in the room.
    system.setEmissionModuleBurstData({{{0, 10}, {1, 20}, {2, 0}, {3, 0}, {4, 1000}}});
    EXPECT_EQ(system.quads.size(), 40u);
    EXPECT_EQ(system.emissionModule.data.m_BurstCount, 4);
}

#ifndef __SANITIZE_ADDRESS__  // the sanitiser ends the program when there is no memory
TEST_F(ParticlePicture, IsBackOnceThereIsMemoryAgain) {
    KParticleSystem& system = addOne();
    system.setTexture(fourColors());
    // The particles get their memory before the limit is set, so that it is drawing, which needs a
    // quad for each of them, that runs short.
    system.particles.array_resize(200000);
    rlimit usual;
    getrlimit(RLIMIT_DATA, &usual);
    // Only the soft limit is lowered. The hard one stays as it was, because without it the limit
    // could not be raised again.
    const rlimit nothingMore{1, usual.rlim_max};  // Linux may take 0 for no limit
    setrlimit(RLIMIT_DATA, &nothingMore);
    EXPECT_NO_THROW(system.draw(nullptr, Mat4(), 0));
    // Lifted right after drawing, since the checks and the test framework need memory themselves.
    setrlimit(RLIMIT_DATA, &usual);
    // The failed drawing leaves no quads behind, and the next one, with a single particle, makes
    // them anew.
    EXPECT_TRUE(system.quads.empty());
    system.particles.array_resize(1);
    screen.show(0.02f);
    EXPECT_EQ(screen.at(145, 135), Color3::red);
}
#endif

// ---- From a scene file

using ParticleScene = lumora::SceneTest;

TEST_F(ParticleScene, RocketsRiseAndBurstIntoStars) {
    const std::filesystem::path folder = FileUtils::getInstance()->searchPaths().front();
    std::filesystem::create_directories(folder / "scenes");
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // when makeScene reads it. The outer system sends up the rockets; the one nested in it has a
    // rate of 0 and gives its 16 stars in a single burst.
    std::ofstream(folder / "scenes/rockets.scene") << R"(
sheet sparks.plist
CCNode
    KParticleSystem
        displayFrame: glow.png
        blendFunc: add
        position: 160 20
        Rotation3D: -90 0 0
        RandomSeed: 7
        LengthInSec: 3
        Looping: true
        PlayOnAwake: true
        Speed: 1
        RendererScale: 1
        InitialModuleLifetime: 1 to 1.4
        InitialModuleSpeed: 150 to 200
        InitialModuleSize: 16
        InitialModuleRotation: 0
        InitialModuleColor: #ffd040ff
        InitialModuleMaxNumParticles: 50
        InitialModuleGravityModifier: 4
        EmissionModuleEnabled: true
        EmissionModuleRate: 6
        EmissionModuleBurst: (0 2)
        ShapeModuleEnabled: true
        ShapeModuleType: 4
        ShapeModuleAngle: 20
        ShapeModuleRadius: 4
        ShapeModuleRadiusThickness: 1
        KParticleSystem
            displayFrame: glow.png
            blendFunc: add
            LengthInSec: 1
            Looping: false
            Speed: 1
            RendererScale: 1
            InitialModuleLifetime: 0.5 to 0.9
            InitialModuleSpeed: 30 to 90
            InitialModuleSize: 18
            InitialModuleColor: #ff4060ff to #40a0ffff
            InitialModuleMaxNumParticles: 500
            EmissionModuleEnabled: true
            EmissionModuleRate: 0
            EmissionModuleBurst: (0 16)
            ShapeModuleEnabled: true
            ShapeModuleType: 1
            ShapeModuleRadius: 1
            ColorModuleEnabled: true
            ColorModuleGradient: gradient (0 #ffffffff) (1 #ffffff00)
            SizeModuleEnabled: true
            SizeModuleCurve: curve (0 1) (1 0.3)
            SubEmitterModuleEnabled: true
            SubEmitterModuleSubEmitterType: 2
)";
    save(
        "<plist "
        "version=\"1.0\"><dict><key>frames</key><dict><key>glow.png</key><dict/></dict></dict></plist>",
        "sparks.plist");
    // The sheet only lists the name glow.png with no data, so the picture itself is put into the
    // cache before the scene is read.
    SpriteFrameCache::getInstance()->add(SpriteFrame::create(paintTexture(32, 32, glow)), "glow.png");
    makeScene(folder, "rockets.scene", "rockets.lumora");
    // The outer system has its own seed, 7, but the nested one names none. Without this its stars
    // would depend on what ran before, and the picture would not repeat.
    ResetGlobalRandomSeed();  // the bursts draw theirs
    Node* const root = read("rockets.lumora");
    ASSERT_TRUE(root);
    screen.scene->addChild(root);
    // 118 steps of a sixtieth are just under 2 seconds. Rockets live 1 to 1.4 seconds and stars
    // 0.5 to 0.9, so the first rockets have ended by then while stars can still be seen. Equal
    // steps keep the picture the same on each run.
    for (int i = 0; i < 118; ++i) screen.show(1 / 60.0f);
    EXPECT_TRUE(screen.looksLike("rockets"));
    // Reading and playing the scene must not have logged anything.
    EXPECT_EQ(log, std::vector<std::string>());
}
