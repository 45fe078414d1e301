// What developers find on the page of a level. The overlay cannot be switched off again, so these tests have
// a program of their own.

#include "../LevelMode.h"
#include "_Lib/LibEditor.h"
#include "_Lib/debug/LibDebug.h"
#include "engine/widgets/ControlButton.h"

using engine::ControlButton;
using engine::Node;

namespace {

// Presses the debug buttons of a level as a developer would and checks what the level director and
// the mode do next. The constructor turns the switch on before a test body calls open(), and the
// destructor gives the director's editor an empty setup, because one test changes that shared
// object with initEditor(). press() looks its button up afresh through find(), sends the touch
// event and lets 0.1 seconds pass.
class DebugControls : public LevelMode {
protected:
    DebugControls() { _LibDebug.setEnable(true); }
    ~DebugControls() override { _block3dLevelDirector()->editor->setUp({}); }

    // By the beginning of their captions.
    static ControlButton* find(const Node* node, const std::string& caption) {
        // Depth first: a child is tested before what is below it, and node itself is not tested.
        // Null means that no caption fits.
        for (Node* const child : node->getChildren()) {
            auto* const button = dynamic_cast<ControlButton*>(child);
            if (button && button->getCurrentTitle().starts_with(caption)) return button;
            if (ControlButton* const found = find(child, caption)) return found;
        }
        return nullptr;
    }
    void press(const std::string& caption) {
        ControlButton* const button = find(mode, caption);
        // Being fatal, this leaves press() only; the test that called it goes on.
        ASSERT_NE(button, nullptr) << caption;
        button->sendEvent(engine::Control::TouchUpInside);
        wait(0.1f);
    }
};

}  // namespace

TEST_F(DebugControls, ALevelIsWonOrLostAtOnce) {
    open();
    press("快速完成");
    press("快速失败");
    EXPECT_FALSE(mode->board) << "nothing is played yet";

    mode->onEnterGameLayer();
    wait(1);
    press("快速失败");
    EXPECT_EQ(_block3dLevelDirector()->getNowLevelID(), 1) << "another try is offered";
    press("快速完成");
    wait(0.5f);
    EXPECT_EQ(_block3dLevelDirector()->getNowLevelID(), 2);
    EXPECT_EQ(find(mode, "当前:"), nullptr) << "only in the editor";
}

TEST_F(DebugControls, TheEditorTellsWhatIsPlayed) {
    _block3dLevelDirector()->initEditor();
    open();
    ASSERT_NE(find(mode, "当前:"), nullptr);
    EXPECT_EQ(find(mode, "当前:")->getCurrentTitle(), "当前:journey1_01.json");
    EXPECT_EQ(find(mode, "列表:")->getCurrentTitle(), "列表:block3dLevelList1.json");
    press("当前:");  // nothing is selected
    press("列表:");
    EXPECT_FALSE(mode->board);
    EXPECT_EQ(_block3dLevelDirector()->mirvane->getLevelCount(), 12);
}
