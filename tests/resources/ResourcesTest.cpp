// What the build makes of resources/, as the game takes it in.

#include <cmath>
#include <filesystem>
#include <numbers>

#include "audio/ZubWise.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/Texture.h"
#include "engine/files/FileUtils.h"
#include "engine/labels/Label.h"
#include "engine/services/Folders.h"
#include "engine/sound/AudioEngine.h"
#include "support/Screen.h"
#include "support/soundFrames.h"

using namespace engine;

struct Resources : testing::Test {
    Resources() {
        // Has to come before the sheets, which are looked for by bare names along this path.
        FileUtils::getInstance()->addSearchPath("res");
        sheets->addSheet("pGame.plist");
        sheets->addSheet("tecVexa_menuLayer.plist");
    }
    // Nothing put here leaves the scene before the test ends, so what comes later at the same
    // place has to cover what was there.
    void put(Node* node, float x, float y, float scale = 1) {
        node->setPosition(Vec2(x, y));
        node->setScale(scale);
        screen.scene->addChild(node);
    }

    Screen screen;
    SpriteFrameCache* const sheets = SpriteFrameCache::getInstance();
};

TEST_F(Resources, FramesThatTheGameAsksForAreOnTheSheets) {
    // These are looked up as frames of the two sheets; the names in the second loop are files of
    // their own.
    for (const char* name : {
             "0orth1.png",
             "0orth2.png",
             "0orth3.png",
             "0orth4.png",
             "0orth5.png",
             "0orth6.png",
             "0orthg.png",
             "0orths.png",
             "0orthb.png",
             "orthHint.png",
             "orthShadow2.png",
             "orthbk.png",
             "btnEffect.png",
             "btnEffectOff.png",
             "btnEffect_1.png",
             "btnEffect_2.png",
             "btnEffectOff_1.png",
             "btnEffectOff_2.png",
             "btnMusic.png",
             "btnMusicOff.png",
             "btnMode2.png",
             "btnSun.png",
             "btnMoon.png",
             "rate_btn_xingxing.png",
             "rate_btn_xingxing_2.png",
         })
        EXPECT_TRUE(sheets->find(name)) << name;
    for (const char* name : {"background.png", "board.png", "zouguang.png", "empty_for_crash.png"})
        EXPECT_TRUE(FileUtils::getInstance()->fileExists(name)) << name;
}

TEST_F(Resources, PicturesAndNumbersLookGoodTogether) {
    put(Sprite::create("background.png"), 160, 120, 2);
    put(Sprite::create("board.png"), 304, 378);
    // Makes two rows of three: colors 1 to 3 at y 193, 4 to 6 at y 119. Color 5 has (5 - 1) % 3 =
    // 1 and so x = 45 + 74 = 119.
    for (int color = 1; color <= 6; ++color) {
        Sprite* const block = Sprite::createWithFrameName("0orth" + std::to_string(color) + ".png");
        // This is set on the texture and not on the sprite, so it holds for whatever else is drawn
        // from the same texture.
        block->getTexture()->setNearest();
        put(block, 45 + 74 * static_cast<float>((color - 1) % 3), color < 4 ? 193 : 119, 0.5f);
    }
    put(Sprite::createWithFrameName("btnPause.png"), 275, 40, 0.8f);
    put(Label::createWithBitmapFont("1,250", "score.fnt"), 120, 40, 0.7f);
    screen.show();
    EXPECT_LOOKS_LIKE(screen, "together");
}

// Returns how far a white word stands out from a ground: from 1, not at all, to 21, which black is.
static double contrastToWhite(Color3 ground) {
    // Turns a byte of sRGB into linear light, from 0 for 0 to 1 for 255. Dark values lie on a
    // straight line, the others on a power curve.
    const auto light = [](uint8_t part) {
        const double value = part / 255.0;
        return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
    };
    // The three weights add up to 1, so white gives 1.05 / 1.05 = 1 and black 1.05 / 0.05 = 21. A
    // grey of 128 has a light of about 0.216 and gives 3.95: enough for large words, too little
    // for small ones.
    return 1.05 / (0.2126 * light(ground.r) + 0.7152 * light(ground.g) + 0.0722 * light(ground.b) + 0.05);
}

// Also in sunlight: 3 is the least for large words, 4.5 for small ones.
TEST_F(Resources, WhiteWordsStandOutFromButtonsAndSky) {
    for (const char* button : {"btnGreen.png", "btnGreen_2.png", "btnOrange.png", "btnOrange_2.png",
                               "btnBlue.png", "btnBlue_2.png", "btnGrey.png"}) {
        put(Sprite::createWithFrameName(button), 160, 120);
        screen.show();
        // One pixel, where the middle of the button lies, speaks for the whole button.
        EXPECT_GE(contrastToWhite(screen.at(160, 120)), 3) << button;
    }
    constexpr float scoreAboveMiddle = 260;  // where the sky is brightest, behind the best score
    // The middle of the picture goes to y = -140, so that the point 260 above it lies at 120,
    // where the pixel is read.
    put(Sprite::create("background.png"), 160, 120 - scoreAboveMiddle);
    screen.show();
    EXPECT_GE(contrastToWhite(screen.at(160, 120)), 4.5);
}

// A score that counts up must not tremble.
TEST_F(Resources, AllDigitsOfAFontAreEquallyWide) {
    for (const char* font : {"score.fnt", "NEW.fnt"}) {
        const float ones = Label::createWithBitmapFont("1111", font)->getContentSize().width;
        // Without this, a font that gives no width at all would pass, as 0 equals 0.
        EXPECT_GT(ones, 100) << font;
        EXPECT_EQ(Label::createWithBitmapFont("4080", font)->getContentSize().width, ones) << font;
    }
}

TEST_F(Resources, SoundsThatTheGameAsksForCanBePlayed) {
    for (const char* name : {"btn.mp3", "play.mp3", "appear.mp3", "put1.mp3", "put2.mp3", "erase.mp3",
                             "score.mp3", "over.mp3"}) {
        const int id = AudioEngine::play(name);
        EXPECT_EQ(AudioEngine::getState(id), AudioEngine::State::Playing) << name;
        // Each sound is stopped before the next one starts, so that they do not pile up.
        AudioEngine::stop(id);
    }
}

// Returns what a phone's loudspeaker plays of a sound's left side: little below 500 Hz.
static std::vector<float> fromAPhone(const std::vector<SoundFrame>& frames) {
    // The share of the way that a smoothed value goes towards its input at each of 44100 frames in
    // a second: about 0.069 for 500 Hz.
    const float smoothing = 1 - std::exp(-2 * std::numbers::pi_v<float> * 500 / 44100);
    float low = 0, lower = 0;
    std::vector<float> heard;
    for (const SoundFrame& frame : frames) {
        // `low` follows the bass and is taken off; `lower` follows the bass still left in the rest
        // and is taken off too. Two passes cut more steeply than one. A steady input of 1 gives
        // 0.867 at first and then fades to 0.
        low += (frame[0] - low) * smoothing;
        lower += (frame[0] - low - lower) * smoothing;
        heard.push_back(frame[0] - low - lower);
    }
    return heard;
}

// Only music may lose its bass.
TEST_F(Resources, EffectsAreHeardFromAPhonesLoudspeaker) {
    // One known file leads to the folder, so a sound added there later is tested without being
    // named here.
    const std::filesystem::path some = folders::onDisk(FileUtils::getInstance()->fullPath("put1.mp3"));
    for (const auto& file : std::filesystem::directory_iterator(some.parent_path())) {
        const std::string name = file.path().filename();
        if (file.path().extension() != ".mp3" || name == "bk.mp3") continue;
        const std::vector<SoundFrame> frames = soundFrames(FileUtils::getInstance()->readText(name));
        // Sums of squares, that is energy, before and after the bass is taken off.
        float whole = 0, heard = 0;
        for (const SoundFrame& frame : frames) whole += frame[0] * frame[0];
        for (const float value : fromAPhone(frames)) heard += value * value;
        // The root makes it a ratio of amplitudes: 0.36 means that about 13% of the energy must be
        // left. A silent file gives 0 / 0, which is not greater than anything, and fails.
        EXPECT_GT(std::sqrt(heard / whole), 0.36f) << name;
    }
}

// What happens in each turn must not drown what is rare, nor be drowned itself.
TEST_F(Resources, SoundsOfLevelsAreAsLoudAsTheyMatter) {
    // The loudness of the loudest tenth of a second, in dB.
    const auto loudness = [](const std::string& name) {
        constexpr size_t tenth = 4410;
        const auto heard = fromAPhone(soundFrames(FileUtils::getInstance()->readText(name + ".mp3")));
        double sum = 0, loudest = 0;
        for (size_t i = 0; i < heard.size(); ++i) {
            // A sliding sum: the newest square comes in and the one 4410 frames older goes out, so
            // frame 4410 drops frame 0. A sound shorter than a tenth of a second is simply summed
            // whole.
            sum += heard[i] * heard[i] - (i < tenth ? 0 : heard[i - tenth] * heard[i - tenth]);
            loudest = std::max(loudest, sum);
        }
        // This is the sum and not the mean, so the number alone says little; the difference
        // between two sounds is right, as both windows are equally long.
        return 10 * std::log10(loudest);
    };
    // The other sounds are measured against these two. A step of 2 dB is about 1.6 times the
    // power, one of 4 dB about 2.5 times.
    const double landing = loudness("block3dLevel放置块音效"), clear = loudness("科技BLOCK_消除");
    EXPECT_GT(loudness("bombBomb"), clear);
    EXPECT_LT(loudness("bombCome"), landing + 2);
    EXPECT_LT(loudness("block3dLevel刷新块音效"), clear - 4);
    EXPECT_GT(loudness("sound_candy_iceeat_eat"), landing - 2);
}

// Silence that a packed file adds at its ends would be heard at each round.
TEST_F(Resources, MusicGoesRoundWithoutAGap) {
    const std::string file = FileUtils::getInstance()->readText("bk.mp3");
    // Two rounds in one piece, so that the seam between them is in it.
    const std::vector<SoundFrame> twice = soundFrames(file, 2);
    const size_t length = twice.size() / 2;
    // 46.08 seconds are 2032128 frames, and the tolerance is about 220 frames, so a few hundredths
    // of a second of added silence would show.
    EXPECT_NEAR(static_cast<double>(length) / 44100, 46.08, 0.005);
    // Compares each hundredth frame of the first round with its partner in the second. ASSERT
    // stops at the first difference, as a shifted round would otherwise fail thousands of times.
    for (size_t i = 0; i < length; i += 100) ASSERT_NEAR(twice[i][0], twice[length + i][0], 2) << i;
}

TEST_F(Resources, ScenesFindTheirSoundsInBanks) {
    ZubWise& sounds = *ZubWise::getInstance();
    // This one warning, that Init.txt is not read, is expected; the exact comparison lets no other
    // message through.
    EXPECT_EQ(sounds.getMessages().errors, "Warn:不读取Init.txt\n");
    for (const char* event : {"play", "record", "btn", "muteBGM", "unmuteBGM", "muteSFX", "unmuteSFX"})
        EXPECT_NE(sounds.postEvent(event, true, nullptr).playingId, 0u) << event;
    // The instance is shared by the whole program, so the events posted here must not stay behind.
    sounds.clearAndReset();
}
