/*
 * Sends a cleared tile to its goal, or lets it shrink on the spot if no goal needs it. The item is
 * reported with true before the animation and with false on arrival, after which endErase removes
 * the tile.
 */
#include "Classes/level/tiles/CTileMyBlock.h"

#include "Classes/level/board/CVexaBoardLv.h"
#include "Classes/level/tiles/flights.h"
#include "engine/actions/Calls.h"
#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "ui/qj/node.h"

using namespace engine;

void CTileMyBlock::on2dTileErase() {
    // Kept for the callback, so both reports name the same type even if the tile's colour changes
    // in between.
    const int type = getFinishCellType();
    if (!hasGoalUnfinished(type)) return shrinkAway();

    _board->goalAchieved(type, 1, true);
    const Vec2 goal = _board->getGoalPosition(type, {0, 0});
    // Until it rises, the tile lies below any other that comes to its cell.
    const auto rise = [this] { qj::node::changeParentNode(this, _effectLayer); };
    // With an erase delay of 0.1 the tile rises at 0.1, swells and shrinks for 0.6, and sets off
    // at 0.7 seconds.
    runAction(Sequence::create({DelayTime::create(_eraseDelay), CallFunc::create(rise),
                                ScaleTo::create(0.3f, 1.4f), ScaleTo::create(0.3f, 1),
                                flights::flyTo(getPosition(), goal), CallFunc::create([this, type] {
                                    _board->goalAchieved(type, 1, false);
                                    endErase();
                                })}));
}
