// Menu, check box and slider, and how the small widgets look.

#include "engine/drawing/NineSliceSprite.h"
#include "engine/drawing/Sprite.h"
#include "engine/labels/Label.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/ProgressTimer.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "platform/engine/labels/TestFont.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

constexpr auto file = Widget::PictureKind::File;

// One colour all over, so any pixel of an item tells which of its pictures is drawn.
SpriteFrame* plain(Color4 color, int width = 40, int height = 40) {
    return SpriteFrame::create(paintTexture(width, height, [color](int, int) { return color; }));
}

// Selects the box before it has its pictures, as scene files may do.
CheckBox* addCheckBox(Node* parent, Vec2 place, bool selected = false) {
    auto* box = CheckBox::create();
    box->setSelected(selected);
    // The cross is half as wide as its box, so the centre shows whether it is drawn and the rim
    // still shows the box. Each call writes the same pictures under the same names, so several
    // boxes can share them.
    box->loadBackground(writePicture("box.png", {60, 60, 160, 255}, 40, 40), file);
    box->loadFrontCross(writePicture("cross.png", {240, 200, 60, 255}, 20, 20), file);
    box->setPosition(place);
    parent->addChild(box);
    return box;
}

// Sizes the slider before it has its pictures, as scene files may do.
Slider* addSlider(Node* parent, Vec2 place) {
    auto* slider = Slider::create();
    // Without this the slider would take the size of its bar picture, 12 x 12, instead of the 100
    // x 12 set next.
    slider->ignoreContentAdaptWithSize(false);
    slider->setContentSize({100, 12});
    slider->loadBar(writePicture("bar.png", {70, 70, 70, 255}, 12, 12), file);
    slider->loadProgressBar(writePicture("progress.png", {80, 200, 80, 255}, 12, 12), file);
    slider->loadBall(writePicture("ball.png", Color4::white, 20, 20), file);
    slider->setPosition(place);
    parent->addChild(slider);
    return slider;
}

}  // namespace

TEST(Menu, OnlyItsEntriesTakeTouches) {
    Screen screen;
    std::string heard;
    auto* menu = Menu::create();
    // The menu has no area of its own, and at the origin the positions of its items are points of
    // the scene.
    menu->setContentSize({0, 0});
    menu->setPosition(0, 0);
    screen.scene->addChild(menu);
    const auto addItem = [&](char name, float x) {
        auto* item = MenuItemImage::create(plain(Color4::red), plain(Color4::green), nullptr,
                                           [&heard, name](Ref*) { heard += name; });
        item->setPosition(x, 50);
        menu->addChild(item);
        return item;
    };
    // Item a covers 30 to 70 and b covers 60 to 100, so at 65 both lie under the finger, and b,
    // added later, takes it.
    MenuItemImage* behind = addItem('a', 50);
    MenuItemImage* front = addItem('b', 80);

    Finger finger;
    // Pressing turns b to its green picture and leaves a, seen at 40, red.
    finger.down({65, 50});
    screen.show();
    EXPECT_EQ(screen.at(65, 50), Color3::green);
    EXPECT_EQ(screen.at(40, 50), Color3::red);
    finger.up().tap({50, 50}).tap({200, 200});
    EXPECT_EQ(heard, "ba");
    // A finger that leaves the item before it lifts chooses nothing, nor does one whose item is
    // hidden meanwhile. With b hidden, the tap at 65 gets through to a and adds the last letter.
    finger.down({50, 50}).move({200, 50}).up();
    finger.down({80, 50});
    front->setVisible(false);
    finger.up().tap({65, 50});
    // Once disabled, a no longer answers, and b is not told of a press during which it was
    // removed.
    behind->setEnabled(false);
    finger.tap({65, 50});
    front->setVisible(true);
    finger.down({80, 50});
    front->removeFromParent();
    finger.up();
    EXPECT_EQ(heard, "baa");
}

TEST(CheckBox, ATapTogglesAndTells) {
    Screen screen;
    CheckBox* box = addCheckBox(screen.scene, {100, 100});
    Finger().tap({100, 100});  // without a listener
    EXPECT_TRUE(box->isSelected());
    screen.show();
    EXPECT_EQ(screen.at(100, 100), (Color3{240, 200, 60})) << "its cross";
    std::vector<CheckBox::EventType> heard;
    box->setEventListener([&](Ref*, CheckBox::EventType event) { heard.push_back(event); });
    // The box reaches from 80 to 120: the tap turns it off, and the finger that slides out to 200
    // changes nothing.
    Finger().tap({100, 100}).down({100, 100}).move({200, 100}).up();
    // A call tells the listener nothing, or Selected would be heard as well.
    box->setSelected(true);
    Finger finger;
    // Hiding or disabling the box during a press drops that press, so it stays selected.
    finger.down({100, 100});
    box->setVisible(false);
    finger.up();
    box->setVisible(true);
    finger.down({100, 100});
    box->setEnabled(false);
    finger.up().tap({100, 100});
    EXPECT_TRUE(box->isSelected());
    EXPECT_EQ(heard, std::vector{CheckBox::EventType::Unselected});
}

TEST(Slider, DraggingSetsWholePercentsAndTellsEachChange) {
    Screen screen;
    Slider* slider = addSlider(screen.scene, {150, 100});  // from 100 to 200
    std::vector<int> heard;
    slider->setEventListener([&](Ref*, Slider::EventType) { heard.push_back(slider->getPercent()); });
    // Going down at 100 means 0, which the slider already has, so nothing is told. 125.4 gives 25,
    // 125.2 gives 25 again and stays silent, and 300 is held at 100.
    Finger().down({100, 100}).move({125.4f, 100}).move({125.2f, 100}).move({300, 100}).up();
    EXPECT_EQ(heard, (std::vector{25, 100}));
    // Held at 0, and again the listener is not told.
    slider->setPercent(-7);
    Finger finger;
    // The finger stays down while the slider is disabled, closed to touches and hidden in turn. A
    // move made in one of these states must not set a percent.
    finger.down({100, 100});
    slider->setEnabled(false);
    finger.move({200, 100});
    slider->setEnabled(true);
    slider->setTouchEnabled(false);
    finger.move({190, 100});
    slider->setTouchEnabled(true);
    slider->setVisible(false);
    finger.move({200, 100}).up();
    EXPECT_EQ(slider->getPercent(), 0);
    EXPECT_EQ(heard.size(), 2u);
    // The size now follows the 12 x 12 bar picture. Switched back, a size that is set holds again.
    slider->ignoreContentAdaptWithSize(true);
    EXPECT_EQ(slider->getContentSize(), Size(12, 12));
    slider->ignoreContentAdaptWithSize(false);
    slider->setContentSize({50, 12});
    EXPECT_EQ(slider->getContentSize(), Size(50, 12));
}

// Puts the widgets in several states on one screen and checks them together, which also covers
// what single pixels would miss, such as text and its clipping.
TEST(Widgets, LookAsSet) {
    Screen screen;
    const std::string rows =
        "Rows of a long text\nthat go on\nbelow the view\nand above it\nuntil the end\nof the story";
    auto* text = Label::createWithSystemFont(rows, "", 16);
    // The label itself becomes the container that scrolls, and the view, 70 high, cuts off the
    // lines that stick out.
    auto* view = ScrollView::create({140, 70}, text);
    view->setDirection(ScrollView::Vertical);
    view->setPosition(170, 160);
    view->setContentOffset({0, -20});
    screen.scene->addChild(view);

    addCheckBox(screen.scene, {30, 210}, true);
    addCheckBox(screen.scene, {80, 210});
    // Selected but not bright, to be told apart from the first box.
    addCheckBox(screen.scene, {130, 210}, true)->setBright(false);
    addSlider(screen.scene, {70, 165})->setPercent(40);

    for (int i = 0; i < 3; ++i) {
        auto* box = EditBox::create({145, 30}, NineSliceSprite::create(plain({60, 60, 60, 255})));
        // The rows at 125, 85 and 45 show the placeholder, a short text and one that is too long
        // and being edited.
        box->setPosition(80, 125.f - 40 * static_cast<float>(i));
        box->setFontSize(16);
        box->setPlaceholderFontSize(16);
        box->setPlaceHolder("Your name");
        screen.scene->addChild(box);
        if (i > 0) box->setText(i == 1 ? "secret" : "a text far too long for one line");
        if (i == 1) box->setInputFlag(0);
        if (i == 1) box->setHorizontalAlignment(HorizontalAlignment::Right);
        if (i == 2) box->openKeyboard();
    }

    const auto picture = [](int x, int y) {
        // Each pixel has a colour of its own, so a part that is shifted, squeezed or mirrored
        // stands out. The largest value is 49 * 5 = 245, which still fits a byte.
        return Color4(static_cast<uint8_t>(x * 5), static_cast<uint8_t>(y * 5), 120, 255);
    };
    for (int i = 0; i < 4; ++i) {
        auto* timer = ProgressTimer::create(Sprite::create(paintTexture(50, 50, picture)));
        // The integer division puts the two bars in the upper row at 110 and the two clocks below
        // them at 50.
        timer->setPosition(200 + 70.f * (i % 2), 110 - 60.f * (i / 2));
        timer->setType(i < 2 ? ProgressTimer::Type::Bar : ProgressTimer::Type::Radial);
        // Only this bar is set to grow from the left; the one before it keeps the default midpoint
        // and rate.
        if (i == 1) timer->setMidpoint({0, 0});
        if (i == 1) timer->setBarChangeRate({1, 0});
        timer->setPercentage(i == 3 ? 95 : 60);
        screen.scene->addChild(timer);
    }
    screen.show();
    screen.show();  // text at rest is sharper
    EXPECT_LOOKS_LIKE(screen, "Widgets");
}
