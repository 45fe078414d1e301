/*
 * Checks labels by what can be read back from them: their content size, their string, and the
 * pixels of a rendered screen. The layout tests question a bare label right after a setter, while
 * the tests of pixels add it to the scene of a Screen and call show() before they look. Fonts come
 * from files made by writeFont or from the system font. The font caches, the localisation lookups
 * and the view outlive a test, so names are not shared and changes are put back.
 */
#include "engine/labels/Label.h"

#include "engine/base/EngineConfig.h"
#include "engine/base/ReleasePool.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/TextureCache.h"
#include "engine/labels/FontAtlasCache.h"
#include "platform/engine/labels/TestFont.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// A font of two letters made for size 20: A is red and 10 x 12, B green and 6 x 6 standing on the baseline.
std::string writeFont(const std::string& name) {
    writePicture(name + ".png", 32, 16, [](int x, int) { return x < 16 ? Color4::red : Color4::green; });
    // C is cut from x 30 with a width of 60 and so would end at 90 on a page of 32, yet it has an
    // advance of 10 like B.
    writePackageFile(name + ".fnt",
                     "info face=\"Two Letters\" size=20 bold=0\n"
                     "common lineHeight=24 base=16 scaleW=32 scaleH=16 pages=1\n"
                     "page id=0 file=\"" +
                         name +
                         ".png\"\n"
                         "char id=-1 x=0 y=0 width=1 height=1 xoffset=0 yoffset=0 xadvance=1 page=0\n"
                         "char id=65 x=2 y=2 width=10 height=12 xoffset=0 yoffset=4 xadvance=12 page=0\n"
                         "char id=66 x=18 y=2 width=6 height=6 xoffset=2 yoffset=10 xadvance=10 page=0\n"
                         "char id=67 x=30 y=2 width=60 height=6 xoffset=0 yoffset=0 xadvance=10 page=0\n"
                         "kerning first=65 second=66 amount=-2\n");
    return name + ".fnt";
}

}  // namespace

TEST(Label, ItsSizeFollowsTextFontAndLimitsAtOnce) {
    Label* label = Label::create();
    EXPECT_EQ(label->getContentSize(), Size());
    label->setString("Two words");
    const Size one = label->getContentSize();
    EXPECT_GT(one.width, 90);
    label->setSystemFontSize(48);
    EXPECT_NEAR(label->getContentSize().width, 2 * one.width, 10);
    label->setSystemFontSize(24);

    // One unit less than the text needs, so it has to break at its space and gives two lines.
    // Their one gap takes the line spacing once.
    label->setMaxLineWidth(one.width - 1);
    EXPECT_EQ(label->getContentSize().height, 2 * one.height);
    EXPECT_LT(label->getContentSize().width, one.width);
    label->setLineSpacing(5);
    EXPECT_EQ(label->getContentSize().height, 2 * one.height + 5);
    // Without wrapping the limit has no effect, and a single line has no gap to add 5 to.
    label->enableWrap(false);
    EXPECT_EQ(label->getContentSize(), one);
    label->setDimensions(200, 0);
    EXPECT_EQ(label->getContentSize(), Size(200, one.height));

    // A size set from outside stays until the text is laid out again. A new colour does not do
    // that, but setting a string does, even the same one.
    label->setContentSize({300, 99});
    label->setTextColor(Color4::red);
    EXPECT_EQ(label->getContentSize(), Size(300, 99));
    label->setString("Two words");
    EXPECT_EQ(label->getContentSize(), Size(200, one.height));
}

TEST(Label, WithoutItsFontTheTextIsKept) {
    Screen screen;
    Label* label = Label::createWithBitmapFont("007", "missing.fnt");
    screen.scene->addChild(label);
    screen.show();
    EXPECT_EQ(label->getString(), "007");
    EXPECT_EQ(label->getContentSize(), Size());
    label->setFontFileConfig({"missing.ttf", 30});
    EXPECT_EQ(label->getContentSize(), Size());
    // Unlike a missing font file, a system font name that is not found still gives a text with a
    // width.
    label->setSystemFontName("missing.ttf");
    EXPECT_GT(label->getContentSize().width, 0);
}

TEST(Label, BitmapFontsShowTheirPictures) {
    Screen screen;
    Label* label = Label::createWithBitmapFont("ABC", writeFont("letters"));
    label->setAnchorPoint({0, 0});
    label->setPosition(100, 100);
    screen.scene->addChild(label);
    screen.show();
    EXPECT_EQ(label->getContentSize(), Size(30, 24));  // 12 - 2 + 10 + 10
    EXPECT_EQ(screen.at(101, 109), Color3::red);       // the baseline is 8 above the line's foot
    EXPECT_EQ(screen.at(101, 107), Color3::black);
    EXPECT_EQ(screen.at(109, 119), Color3::red);
    // B starts after A's advance of 12, less 2 of kerning, plus its own offset of 2, so it covers
    // x from 112 to 118.
    EXPECT_EQ(screen.at(113, 109), Color3::green);
    EXPECT_EQ(screen.at(121, 109), Color3::black);  // a picture outside the page is none

    label->setBitmapFont("letters.fnt", {}, 40);
    EXPECT_EQ(label->getContentSize(), Size(60, 48));
    // The offset moves where letters are cut from: A now begins at x 2 + 16 = 18, in the green
    // half of the page.
    label->setBitmapFont("letters.fnt", {16, 0});
    screen.show();
    EXPECT_EQ(screen.at(101, 109), Color3::green);
}

TEST(Label, AnAtlasGoesWhenOnlyTheCacheHoldsIt) {
    Screen screen;
    EXPECT_EQ(FontAtlasCache::findBitmap("fading.fnt"), nullptr);
    const RefPtr<Label> label(Label::createWithBitmapFont("A", writeFont("fading")));
    // Lets go of what the pool still holds, so that the RefPtr alone keeps the label.
    ReleasePool::drain();
    FontAtlas* atlas = FontAtlasCache::findBitmap("fading.fnt");
    ASSERT_TRUE(atlas);
    // The label still uses the atlas, so release refuses. After the change to a system font the
    // cache is the last holder.
    EXPECT_FALSE(FontAtlasCache::release(atlas));
    label->setSystemFontSize(20);
    EXPECT_TRUE(FontAtlasCache::release(atlas));
    // One reference is left, that of the texture cache: the atlas has given up its page.
    EXPECT_EQ(TextureCache::getInstance()->find("fading.png")->getReferenceCount(), 1u);
    EXPECT_EQ(FontAtlasCache::findBitmap("fading.fnt"), nullptr);
}

TEST(Label, LocalisedTextsComeFromTheSecondFormFirst) {
    Label* label = Label::create();
    label->setLocalizationString("key");
    EXPECT_EQ(label->getString(), "key");
    localizationLookups().first = [](const std::string& text, const LocalizationModel& model) {
        return model.key + "1" + text;
    };
    // Gives a translation, an empty text, or the key unchanged. The last two count as no
    // translation, and then the first form is asked.
    localizationLookups().second = [](const std::string& text, const LocalizationModelV2& model) {
        return text == "known" ? model.lanKey + "2" : text == "untranslated" ? "" : text;
    };
    label->setLocalizationModel({true, false, "", "k"});
    label->setLocalizationString("known");
    EXPECT_EQ(label->getString(), "k1known");
    label->setLocalizationModelV2({true, "", "l"});
    label->setLocalizationString("known");
    EXPECT_EQ(label->getString(), "l2");
    for (const std::string text : {"other", "untranslated"}) {
        label->setLocalizationString(text);
        EXPECT_EQ(label->getString(), "k1" + text);
    }
    // The lookups are shared by the whole program, so a later test would get these answers.
    localizationLookups() = {};
}

TEST(Label, LabelsOfSeveralSizesAreDrawnTogether) {
    Screen screen;
    for (int size = 10; size < 30; ++size) {
        Label* label = Label::createWithSystemFont("Score 1234567890", "", static_cast<float>(size));
        label->setPosition(160, static_cast<float>(size * 8));
        screen.scene->addChild(label);
    }
    screen.show();
    // Twenty labels of sizes 10 to 29 fit into one draw call because their letters share a
    // texture.
    EXPECT_EQ(Director::getInstance()->getRenderer()->getDrawCalls(), 1);
}

// A text takes up the same room on every window, and is drawn for the window's pixels.
TEST(Label, IsAsSharpAsTheWindow) {
    Screen screen;
    GLView* view = Director::getInstance()->getView();
    // Shows one label alone in a window that is pointsWide points across, and returns its size in
    // points.
    const auto show = [&](float size, float pointsWide) {
        view->setDesignResolutionSize(pointsWide, 0, ResolutionPolicy::FixedWidth);
        Label* label = Label::createWithSystemFont("Wave", "", size);
        label->setAnchorPoint({0, 0});
        screen.scene->removeAllChildren();
        screen.scene->addChild(label);
        screen.show();
        return label->getContentSize();
    };
    const auto countEdges = [&] {  // pixels that are neither text nor background
        int count = 0;
        for (int y = 0; y < Screen::height; ++y) {
            for (int x = 0; x < Screen::width; ++x) count += screen.at(x, y).r > 0 && screen.at(x, y).r < 255;
        }
        return count;
    };
    const Size small = show(24, Screen::width);
    show(96, Screen::width);
    const int sharp = countEdges();
    // Four pixels to a point make 24 points as tall as the 96 pixels before. Letters of 24 pixels
    // that were merely stretched would have many more blended pixels, hence the comparison of the
    // counts.
    EXPECT_EQ(show(24, Screen::width / 4), small);
    const int fine = countEdges();
    EXPECT_NEAR(fine, sharp, sharp / 5);

    // Here the label exists before the resolution changes, so it has to make its letters anew by
    // itself.
    show(24, Screen::width);
    view->setDesignResolutionSize(Screen::width / 4, 0, ResolutionPolicy::FixedWidth);
    screen.show();
    EXPECT_EQ(countEdges(), fine) << "a text that is there follows the window";
    // The view is shared, so this call gives it back a width of one point per pixel.
    show(24, Screen::width);
}

TEST(Label, LooksAsSet) {
    Screen screen;
    float x = 5;
    for (const auto horizontal :
         {HorizontalAlignment::Left, HorizontalAlignment::Center, HorizontalAlignment::Right}) {
        // Takes the vertical value with the same number, so three boxes go through both settings
        // at once.
        const auto vertical = static_cast<VerticalAlignment>(horizontal);
        auto* box = DrawNode::create(1);
        box->drawRect({x, 130}, {x + 100, 235}, {0.4f, 0.4f, 0.4f, 1});
        Label* label = Label::createWithSystemFont("Aligned words, wrapped Ägypten", "", 15);
        label->setDimensions(100, 105);
        label->setAlignment(horizontal, vertical);
        label->setAnchorPoint({0, 0});
        label->setPosition(x, 130);
        screen.scene->addChild(box);
        screen.scene->addChild(label);
        x += 105;
    }
    Label* gold = Label::createWithSystemFont("Best 1,234,567", "", 32);
    gold->setTextColor({255, 200, 40, 255});
    gold->setPosition(160, 100);
    Label* faded = Label::createWithSystemFont("half there, turned", "", 20);
    faded->setOpacity(128);
    faded->setRotation(-8);
    faded->setPosition(160, 50);
    screen.scene->addChild(gold);
    screen.scene->addChild(faded);
    screen.show();
    EXPECT_LOOKS_LIKE(screen, "Label");
}
