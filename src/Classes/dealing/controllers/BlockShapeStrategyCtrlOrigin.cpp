/*
 * Creates a new strategy object at each level start, without reading the game info, and hands it
 * to the holder's beginWith together with a data key.
 */
#include "Classes/dealing/controllers/BlockShapeStrategyCtrlOrigin.h"

#include "Classes/dealing/strategies/BlockShapeStrategyOrigin.h"
#include "Classes/dealing/strategies/BlockShapeStrategyOriginWithC3W.h"

namespace SS {

void BlockShapeStrategyCtrlOrigin::onLevelBegin(const sGameInfo& /*info*/) {
    beginWith(std::make_shared<BlockShapeStrategyOrigin>(), "");
}

void BlockShapeStrategyCtrlOriginWithC3W::onLevelBegin(const sGameInfo& /*info*/) {
    beginWith(std::make_shared<BlockShapeStrategyOriginWithC3W>(), "BlockShapeStrategyOriginWithC3W");
}

}  // namespace SS
