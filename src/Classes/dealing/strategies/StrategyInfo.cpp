/*
 * Packs three texts into a JSON object and sends it as an event. Listeners get a pointer to a
 * local object, so they must copy what they keep.
 */
#include "Classes/dealing/strategies/StrategyInfo.h"

#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "json11/json11.hpp"

namespace SS {

void showStrategyInfo(const std::string& who, const std::string& state, const std::string& board) {
    json11::Json info = json11::Json::object{{"debugstr1", who}, {"debugstr2", state}, {"debugstr3", board}};
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("ShapeStrategyInfo", &info);
}

}  // namespace SS
