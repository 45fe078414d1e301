// Guide levels: the player is led through prepared boards, step by step.

#include <algorithm>

#include "Classes/classic/board/CVexaBoard.h"

using engine::Vec2;

void CVexaBoard::startGuideByCfg(const sGuideLvlCfg& level) {
    guide = {.running = true, .level = level};
    for (const std::vector<int>& tile : level.tiles)
        createTile({static_cast<float>(tile[1]), static_cast<float>(tile[2])}, validTileValue(tile[0]),
                   false);
    dealGuideShapes();

    if (isLastGuideLevel() && !guide.hasStep()) {
        screen->onGuideFinish();
        return;
    }
    constexpr float shareOfEntrance = 0.2f;
    scheduleOnce([this](float) { screen->onGuideStart(); },
                 shareOfEntrance * layer()->getAnimationTime("come"), "guideStart");
}

void CVexaBoard::dealGuideShapes() {
    const std::vector<std::vector<int>>& dealt = guide.level.shapes;
    if (dealt.empty()) return;
    constexpr int firstTwo = 1, middle = 2;
    if (guide.level.sBlanks == middle) {
        createShape(1, dealt[0], -1);
        guide.dealt = 1;
        return;
    }
    const size_t slots = guide.level.sBlanks == firstTwo ? 2 : shapes.size();
    const size_t count = std::min(slots, dealt.size());
    for (size_t slot = 0; slot < count; ++slot) createShape(static_cast<int>(slot), dealt[slot], -1);
    guide.dealt = guide.level.sBlanks == firstTwo ? count : 3;
}

bool CVexaBoard::isLastGuideLevel() const {
    return playerLevel == static_cast<int>(g_guideLvls.size());
}

int CVexaBoard::getNextShapeOpIdx() const {
    return guide.step < guide.level.order.size() ? guide.level.order[guide.step] : -1;
}

Vec2 CVexaBoard::getNextShapeArmTpos() const {
    const bool hasCell = guide.step < guide.level.order.size() && guide.step < guide.level.spos.size();
    return hasCell ? guide.level.spos[guide.step] : Vec2();
}

void CVexaBoard::onNextGuide(float delay) {
    scheduleOnce([this](float) { checkNextGuide(); }, delay, "checkGuideNext");
}

void CVexaBoard::checkNextGuide() {
    if (!isNormalMode()) return;
    if (guide.running && guide.hasStep()) {
        gotoNextShapeOp();
        if (!guide.hasStep() && !isLastGuideLevel()) onLvlFinish(eFailNoRoom);
        screen->onNextGuide();
        return;
    }
    if (guide.running && isLastGuideLevel() && guide.step + 1 >= guide.level.order.size()) {
        onLvlFinish(eFailNoRoom);
        screen->_onStart(false, "");
    }
}
