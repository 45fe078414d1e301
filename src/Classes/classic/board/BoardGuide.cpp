// What leads the player: prepared boards with their steps, and the hint for a shape with a single place.

#include <algorithm>

#include "Classes/classic/board/CVexaBoard.h"
#include "Classes/classic/settings/CbCfg.h"

using engine::Vec2;

void CVexaBoard::startGuideByCfg(const sGuideLvlCfg& level) {
    guide = {.running = true, .level = level};
    guideSteps = {.slots = level.order, .cells = level.spos};
    for (const std::vector<int>& tile : level.tiles)
        createTile({static_cast<float>(tile[1]), static_cast<float>(tile[2])}, validTileValue(tile[0]),
                   false);
    dealGuideShapes();

    if (isLastGuideLevel() && getNextShapeOpIdx() == -1) {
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

void CVexaBoard::onNextGuide(float delay) {
    scheduleOnce([this](float) { checkNextGuide(); }, delay, "checkGuideNext");
}

void CVexaBoard::checkNextGuide() {
    if (!isNormalMode()) return;
    if (guide.running && getNextShapeOpIdx() != -1) {
        gotoNextShapeOp();
        if (getNextShapeOpIdx() == -1 && !isLastGuideLevel()) onLvlFinish(eFailNoRoom);
        screen->onNextGuide();
        return;
    }
    if (guide.running && isLastGuideLevel() && guideSteps.next + 1 >= guideSteps.slots.size()) {
        onLvlFinish(eFailNoRoom);
        screen->_onStart(false, "");
    }
}

// ---- Hints.

std::optional<CVexaBoard::Placement> CVexaBoard::getPutInfo(int slot) const {
    const FewPlaces places = getPutTwoMutexInfo(slot);
    if (places.count != 1) return std::nullopt;
    return places.last;
}

CVexaBoard::FewPlaces CVexaBoard::getPutTwoMutexInfo(int slot) const {
    FewPlaces found;
    const TrayShape* const shape = shapeIn(slot);
    if (!shape) return found;
    forEachPlace(shape->getCells(), [&](Vec2 cell) {
        found.last = {shape->getCells(), cell};
        return ++found.count == 3;
    });
    return found;
}

bool CVexaBoard::showsTips() const {
    return g_bCfg.tipShown != 0;
}

void CVexaBoard::setDragShapeVisibleAfterCanPut(bool visible) {
    const TrayShape* const shape = shapeInHand();
    if (shape && shape->getGhost() && shape->getGhost()->isVisible()) shape->getGhost()->setVisible(visible);
}
