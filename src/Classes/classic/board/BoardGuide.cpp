// Guides the player: by guide levels, which have prepared boards and steps, and by a hint for a shape that
// fits in only one place.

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
    const std::vector<int> slots = getGuideSlots(guide.level);
    const size_t count = std::min(slots.size(), dealt.size());
    for (size_t i = 0; i < count; ++i) createShape(slots[i], dealt[i], -1);
    guide.dealt = count;
}

bool CVexaBoard::isLastGuideLevel() const {
    return playerLevel == static_cast<int>(g_guideLvls.size());
}

void CVexaBoard::onNextGuide(float delay) {
    scheduleOnce([this](float) { checkNextGuide(); }, delay, "checkGuideNext");
}

// Goes on to the next step or the next guide level. After the steps of the last guide level, the player
// places one more shape freely. The level ends when this shape has been placed or fits nowhere.
void CVexaBoard::checkNextGuide() {
    if (!isNormalMode() || !guide.running) return;
    if (getNextShapeOpIdx() != -1) {
        gotoNextShapeOp();
        const bool goesOn = getNextShapeOpIdx() != -1, isLast = isLastGuideLevel();
        if (!goesOn && !isLast) onLvlFinish(eFailNoRoom);
        screen->onNextGuide();
        if (goesOn || !isLast || !getPutInfoArr(false).empty()) return;
    }
    onLvlFinish(eFailNoRoom);
    screen->_onStart(false, "");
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
