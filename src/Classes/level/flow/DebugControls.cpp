// Buttons on the game page, for developers and for those who make levels in the editor.

#include "Classes/level/LevelServices.h"
#include "Classes/level/flow/MirvaneDirector.h"
#include "Classes/level/flow/lvblockController2.h"
#include "_Lib/LibEditor.h"
#include "_Lib/debug/LibDebug.h"
#include "ui/compo/CompoButton.h"
#include "ui/compo/CompoLabel.h"

using namespace engine;

// The lambdas outlive this call, so they hold copies of the pointers, not references to local
// variables. The controller, the editor and the director must live as long as the buttons can call
// them.
void lvblockController2::addDebugButtons(Node* node) {
    const auto button = [node](float y, CompoButton::Callback click, CompoButton::Caption caption) {
        return CompoButton::addClickButton(node, {0, y}, {0, 0.5f}, std::move(click), std::move(caption));
    };
    // removeBoard leaves the board null, so a click outside a level must do nothing.
    const auto win = [this] {
        if (board) board->quickFinishForDebug();
    };
    const auto lose = [this] {
        if (board) openFailLayer(true);
    };
    _LibDebug.addDebugNodes({button(80, win, [](ControlButton*) { return std::string("快速完成"); }),
                             button(75, lose, [](ControlButton*) { return std::string("快速失败"); })});

    CompoLabel::addDebugLabel(node, {50, 85}, {0.5f, 1},
                              [this](Label*) { return services->shapeSystem->getStrategyDebugInfo(); });

    const LibEditor* const editor = services->editor.get();
    MirvaneDirector* const mirvane = services->mirvane.get();
    editor->exec([=, this] {
        // The key "height" tells a level from other files. The choice is handed over before
        // onEnterGameLayer, because that builds the new board at once. If the choice is refused,
        // the running level stays.
        const auto playChosenLevel = [=, this] {
            const std::string chosen = editor->getSelectFirst();
            if (chosen.empty() || !editor->isSelectFirstHasJsonKey("height")) return;
            if (!mirvane->setLevelFileForEditor(chosen)) return;
            onEnterGameLayer();
            CompoZintra::runFunc(gamePage, "进入游戏界面", {}, {});
        };
        // A list is known by its key "关卡列表". Unlike playChosenLevel, this does not call
        // onEnterGameLayer.
        const auto loadChosenList = [=] {
            const std::string chosen = editor->getSelectFirst();
            if (chosen.empty() || !editor->isSelectFirstHasJsonKey("关卡列表")) return;
            mirvane->setThemeFile("");
            mirvane->setConfigFile(chosen, true);
        };
        // Both captions ask the director when they are called, so they can show a choice made
        // after the buttons were added.
        const auto level = [=](ControlButton*) { return "当前:" + mirvane->getNowLevelFileForEditor(); };
        const auto list = [=](ControlButton*) { return "列表:" + mirvane->getRootFile(); };
        _LibDebug.addDebugNodes({button(85, playChosenLevel, level), button(90, loadChosenList, list)});
    });
}
