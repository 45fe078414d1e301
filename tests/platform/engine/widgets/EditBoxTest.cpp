/*
 * Feeds an edit box touches, keys and typed text, then checks the text it ends up with and the
 * delegate calls on the way. Log joins those calls into one string, so a single comparison covers
 * their order as well as their content. Typed text is handed straight to the text input while keys
 * go through SDL's queue, and the tests run a frame before they check the outcome of either.
 */
#include "engine/widgets/EditBox.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "platform/engine/Stage.h"
#include "support/Finger.h"
#include "support/Screen.h"

using namespace engine;

namespace {

struct Log : EditBoxDelegate {
    std::string heard;
    void editBoxBegan(EditBox*) override { heard += "began "; }
    void editBoxEnded(EditBox*) override { heard += "ended "; }
    void editBoxTextChanged(EditBox* box, const std::string& text) override {
        heard += "'" + text + "' ";
        if (text == "x") box->setText("y");  // no further call
    }
    void editBoxReturn(EditBox*) override { heard += "return "; }
    void editBoxEndedWithAction(EditBox*, EndAction action) override {
        heard += "action " + std::to_string(static_cast<int>(action)) + " ";
    }
};

EditBox* addBox(Log* log) {
    // The box covers (0, 0) to (100, 40), so a tap at (50, 20) hits it and one at (300, 300)
    // misses.
    Scene* scene = newScene();
    auto* box = EditBox::create({100, 40}, nullptr);
    box->setAnchorPoint({0, 0});
    box->setDelegate(log);
    scene->addChild(box);
    return box;
}

// Not every SDL takes a typed text that is pushed.
void type(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, text, sizeof event.text.text);
    TextInput::watch(nullptr, &event);
}

void press(SDL_Keycode key, SDL_Keymod with = KMOD_NONE) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key;
    event.key.keysym.mod = with;
    SDL_PushEvent(&event);
}

}  // namespace

TEST(EditBox, TakesWhatIsTypedBetweenTapAndReturn) {
    Log log;
    EditBox* box = addBox(&log);
    type("lost");
    runFrames(1);
    Finger().tap({50, 20});
    EXPECT_TRUE(box->isEditing());
    type("数a");
    press(SDLK_BACKSPACE);
    press(SDLK_RETURN);
    type("late");
    runFrames(2);
    EXPECT_EQ(box->getText(), "数");
    EXPECT_EQ(log.heard, "began '数a' '数' return ended action 1 ");
}

TEST(EditBox, TypesAndPastesAtTheCaret) {
    Screen screen;  // SDL keeps what is copied with its window
    Log log;
    EditBox* box = addBox(&log);
    box->setText("数34");
    Finger().tap({95, 20});  // behind the text
    press(SDLK_LEFT);
    press(SDLK_BACKSPACE);
    type("12");
    press(SDLK_HOME);
    // Left at the very start does nothing, so Delete takes the 数 and "数124" becomes "124".
    press(SDLK_LEFT);
    press(SDLK_DELETE);
    runFrames(1);
    EXPECT_EQ(box->getText(), "124");
    // Pasting drops the line breaks and keeps the edit open: "-0" goes in before "124".
    SDL_SetClipboardText("-\n0\n");
    press(SDLK_v, KMOD_LCTRL);
    press(SDLK_END);
    press(SDLK_RIGHT);
    type("5");
    runFrames(1);
    EXPECT_EQ(box->getText(), "-01245");
    EXPECT_TRUE(box->isEditing());

    Finger().tap({1, 20});
    screen.show();
    EXPECT_EQ(screen.at(0, 20), Color3::white) << "the caret is shown";
    type("x");
    runFrames(1);
    EXPECT_EQ(box->getText(), "x-01245");
    box->closeKeyboard();

    // Before the edit, a long text shows its beginning.
    box->setText("a text far too long for the box");
    // The x lands in front only if the tap meets the first letter and not a text scrolled to its
    // end.
    Finger().tap({1, 20});
    type("x");
    runFrames(1);
    EXPECT_EQ(box->getText(), "xa text far too long for the box");
    box->closeKeyboard();
}

TEST(EditBox, TypingGoesOnWhereTheDelegateHasCorrectedTheText) {
    struct Keeper : EditBoxDelegate {
        void editBoxTextChanged(EditBox* box, const std::string& text) override {
            box->setText(text.starts_with("no:") ? text.substr(0, 5) : "no:");
        }
    } keeper;
    EditBox* box = addBox(nullptr);
    box->setDelegate(&keeper);
    box->setText("no:1");
    box->openKeyboard();
    // The second and third Backspace eat into the prefix. The keeper puts it back, and the caret
    // has to stand behind it for the digits to follow.
    for (int i = 0; i < 3; ++i) box->pressKey(EditKey::Backspace);
    for (const char* digit : {"5", "0"}) box->insertText(digit);
    EXPECT_EQ(box->getText(), "no:50");

    // With the caret behind the colon, 7 makes "no:750", cut to "no:75", and 8 makes "no:785", cut
    // to "no:78". A caret thrown to the end would leave "no:75".
    for (int i = 0; i < 2; ++i) box->pressKey(EditKey::Left);
    for (const char* digit : {"7", "8"}) box->insertText(digit);
    EXPECT_EQ(box->getText(), "no:78");
    box->closeKeyboard();
}

TEST(EditBox, ATapElsewhereOrRemovalEndsTheEdit) {
    Log log;
    EditBox* box = addBox(&log);
    int touches = 0;
    box->setTouchListener([&](Ref*, TouchPhase) { ++touches; });
    Finger().tap({50, 20});
    Finger().tap({300, 300});
    EXPECT_EQ(log.heard, "began ended action 0 ");
    // Began and Ended of the first tap; the tap elsewhere does not reach this listener.
    EXPECT_EQ(touches, 2);

    log.heard.clear();
    Finger().tap({50, 20});
    // Keeps the box alive past its removal, when the scene gives up its reference.
    const RefPtr<EditBox> kept(box);
    box->removeFromParent();
    EXPECT_EQ(log.heard, "began ended action 0 ");
    box->insertText("nobody hears this");
    EXPECT_EQ(log.heard, "began ended action 0 ");
}

TEST(EditBox, LimitsCountCharactersAndSettingIsSilent) {
    Log log;
    EditBox* box = addBox(&log);
    box->setMaxLength(3);
    // The limit is three characters, though the three kept here take seven bytes. No edit has to
    // be open for insertText.
    box->insertText("数字1234");
    EXPECT_EQ(box->getText(), "数字1");
    box->setText("");
    box->insertText("x");
    EXPECT_EQ(box->getText(), "y");
    EXPECT_EQ(log.heard, "'数字1' 'x' ");
}
