/*
 * Works out the result of conditions joined by "and" or "or".
 */
#include "sdk/ads/rules/Condition.h"

#include <algorithm>

namespace KestroSDK {

bool CompositeCondition::evaluate() const {
    const auto holds = [](const std::shared_ptr<Condition>& child) { return child->evaluate(); };
    // Without this line an empty `Any` would be false.
    if (children.empty()) return true;
    if (type == CompositeConditionType::All) return std::all_of(children.begin(), children.end(), holds);
    return std::any_of(children.begin(), children.end(), holds);
}

}  // namespace KestroSDK
