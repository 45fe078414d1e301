// Guide levels in the level mode.

#include "Classes/level/flow/lvblockController2.h"

void lvblockController2::onGuideStart() {
    showGuideStep(gamePage, 232);
}

// Called when the guide is over: starts the level itself.
void lvblockController2::onStartByGuide() {
    guideFlag = true;
    onEnterGameLayer();
    CompoZintra::runFunc(gamePage, "进入游戏界面", {}, {});
}
