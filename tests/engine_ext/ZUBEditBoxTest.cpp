/*
 * Checks what an edit box shows and what it reports. The first test loads and drops background
 * pictures and reads one pixel, red for the picture and black for none. The second types into the
 * box and collects what the two listeners hear, in order.
 */
#include "engine_ext/ZUBEditBox.h"

#include "platform/engine/drawing/Pictures.h"
#include "support/Screen.h"

using namespace engine;
using Kind = Widget::PictureKind;

TEST(ZUBEditBox, ShowsTheBackgroundItIsGiven) {
    Screen screen;
    writePicture("field.png", Color4::red, 9, 9);
    auto* const box = ZUBEditBox::create();
    box->setPosition(100, 100);
    screen.scene->addChild(box);
    const auto edge = [&] {
        screen.show();
        return screen.at(101, 101);
    };
    EXPECT_EQ(box->getContentSize(), Size(100, 30));
    EXPECT_EQ(box->getInsetLeft() + box->getInsetTop() + box->getInsetRight() + box->getInsetBottom(), 0);
    EXPECT_EQ(edge(), Color3::black);

    box->loadBackgroundTexture("field.png", Kind::File);
    box->setInsetLeft(2);
    EXPECT_EQ(edge(), Color3::red);
    EXPECT_EQ(box->getInsetLeft(), 2);
    // The inset that was not set is 3, a third of the picture's 9 pixels.
    EXPECT_EQ(box->getInsetTop(), 3);
    for (const char* const missing : {"", "missing.png"}) {
        // Red is loaded again in each round, so that black proves the failed load removed it. The
        // inset set by hand outlives that.
        box->loadBackgroundTexture("field.png", Kind::File);
        box->loadBackgroundTexture(missing, Kind::SpriteFrame);
        EXPECT_EQ(edge(), Color3::black) << missing;
        EXPECT_EQ(box->getInsetLeft(), 2);
    }

    box->loadBackgroundTexture("field.png", Kind::File);
    // Initialising a box already in use drops the picture it had and still reports success.
    EXPECT_TRUE(box->initWithSizeAndBackgroundSprite({100, 30}, "", Kind::File));
    EXPECT_EQ(edge(), Color3::black);
}

TEST(ZUBEditBox, TellsOfTypingAndReturn) {
    const Screen screen;
    auto* const box = ZUBEditBox::create();
    screen.scene->addChild(box);
    std::string heard;
    const auto note = [&](const char* what) {
        // The inner function outlives this call, so it copies box and what and refers only to
        // heard.
        return [&heard, box, what](Ref* sender) {
            EXPECT_EQ(sender, box);
            heard += what + box->getText() + " ";
        };
    };
    // The text is kept from call to call, so b is heard as ab. The line break ends the input: it
    // fires the return event and is neither added to the text nor reported as typing.
    const auto type = [&](const char* text) {
        box->openKeyboard();
        box->insertText(text);
        box->insertText("\n");
    };
    // Events exist here but no listener is set, and typing a must pass in silence.
    box->getEvents();
    type("a");
    box->getEvents()->setTextChangeEvent(note("typed "));
    type("b");
    box->getEvents()->setReturnEvent(note("returned "));
    type("c");
    EXPECT_EQ(heard, "typed ab typed abc returned abc ");
}
