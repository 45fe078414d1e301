#include "engine/widgets/EditBox.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "platform/engine/Stage.h"
#include "platform/engine/widgets/Finger.h"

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
    Scene* scene = newScene();
    auto* box = EditBox::create({100, 40}, nullptr);
    box->setAnchorPoint({0, 0});
    box->setDelegate(log);
    scene->addChild(box);
    return box;
}

void type(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    SDL_strlcpy(event.text.text, text, sizeof event.text.text);
    SDL_PushEvent(&event);
}

void press(SDL_Keycode key) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key;
    SDL_PushEvent(&event);
}

}  // namespace

TEST(EditBox, TakesWhatIsTypedBetweenTapAndReturn) {
    Log log;
    EditBox* box = addBox(&log);
    type("lost");
    runFrames(1);
    Finger().tap(50, 20);
    EXPECT_TRUE(box->isEditing());
    type("数a");
    press(SDLK_BACKSPACE);
    press(SDLK_RETURN);
    type("late");
    runFrames(2);
    EXPECT_EQ(box->getText(), "数");
    EXPECT_EQ(log.heard, "began '数a' '数' return ended action 1 ");
}

TEST(EditBox, ATapElsewhereOrRemovalEndsTheEdit) {
    Log log;
    EditBox* box = addBox(&log);
    Finger().tap(50, 20);
    Finger().tap(300, 300);
    EXPECT_EQ(log.heard, "began ended action 0 ");

    log.heard.clear();
    Finger().tap(50, 20);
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
    box->insertText("数字1234");
    EXPECT_EQ(box->getText(), "数字1");
    box->setText("");
    box->insertText("x");
    EXPECT_EQ(box->getText(), "y");
    EXPECT_EQ(log.heard, "'数字1' 'x' ");
}
