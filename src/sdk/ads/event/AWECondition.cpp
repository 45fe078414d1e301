/*
 * Builds a tree of conditions from the configuration and evaluates it for an event. Groups make
 * their children through `makeCondition`, which leads back to a group or to a single condition
 * found by type name in one table. `getResult` then walks the tree.
 */
#include "sdk/ads/event/AWECondition.h"

#include <algorithm>
#include <unordered_map>

#include "sdk/bridge/QXASSERT.h"

namespace ad::event {

namespace {

// The prefix lets one object hold several "and" groups, such as "and1" and "and2". "or" must match
// exactly, so "or2" is looked up as a single condition's type.
bool isAnd(const std::string& text) {
    return text.starts_with("and");
}
bool isOrGroup(const std::string& text) {
    return text == "or";
}

AWECondition* makeCondition(const std::string& name, const Members& members) {
    if (isAnd(name) || isOrGroup(name)) return AWECombinedCondition::create(name, members);
    return AWESingleCondition::create(name, members);
}

AWESingleCondition* makeDefault(const Members&) {
    return new AWESingleCondition;
}

const std::unordered_map<std::string, ConditionClass>& conditionClasses() {
    static const auto classes = [] {
        std::unordered_map<std::string, ConditionClass> byName = {{"default", makeDefault}};
        for (const ConditionTypes* types :
             {&figureConditions(), &factConditions(), &dayConditions(), &counterConditions()}) {
            // If two tables share a name, the later one wins.
            for (const ConditionType& type : *types) byName[type.name] = type.make;
        }
        return byName;
    }();
    return classes;
}

}  // namespace

AWECombinedCondition* AWECombinedCondition::create(const std::string& operatorText, const Members& members) {
    return engine::createObject<AWECombinedCondition>(operatorText, members);
}

bool AWECombinedCondition::init(const std::string& operatorText, const Members& members) {
    isOr = isOrGroup(operatorText);
    QXASSERT(isOr || isAnd(operatorText), "【AWE】无法识别的逻辑运算符！");
    for (const auto& [name, value] : members) {
        AWECondition* const child = makeCondition(name, value.object_items());
        QXASSERT(child != nullptr, "【AWE】初始化错误！");
        // A null child is left out, so `getResult` can call the children unchecked.
        if (child) children.emplace_back(child);
    }
    return true;
}

bool AWECombinedCondition::getResult(const AdWorthEvent& event) {
    const auto holds = [&](const engine::RefPtr<AWECondition>& child) { return child->getResult(event); };
    // An empty "or" group is false and an empty "and" group is true. Children after the deciding
    // one are not asked, so their counters stay as they are.
    return isOr ? std::any_of(children.begin(), children.end(), holds)
                : std::all_of(children.begin(), children.end(), holds);
}

AWESingleCondition* AWESingleCondition::create(const std::string& type, const Members& members) {
    const auto found = conditionClasses().find(type);
    const bool isKnown = found != conditionClasses().end();
    QXASSERT(isKnown, "【AWE】无法识别的条件类型 " + type + "！");
    // An unknown type becomes a condition that is false: it makes an "and" group false and leaves
    // an "or" group to its other children.
    AWESingleCondition* const condition = isKnown ? found->second(members) : makeDefault(members);
    // A caller that keeps the condition needs its own reference, as a group has with `RefPtr`.
    condition->autorelease();
    return condition;
}

void AWESingleCondition::_initOperator(AWERelationalOperator& relation, const Members& members) {
    using enum AWERelationalOprType;
    static const std::unordered_map<std::string, AWERelationalOprType> operators = {
        {"EQ", EQ}, {"NE", NE}, {"GT", GT}, {"GE", GE}, {"LT", LT}, {"LE", LE}};
    const auto found = operators.find(_initString("relp", "", members));
    QXASSERT(found != operators.end(), "【AWE】无法识别的关系操作符类型！");
    // The names are case-sensitive. An unknown one, such as "ge", leaves the relation as it was,
    // which is EQ for a new one.
    if (found != operators.end()) relation.type = found->second;
}

}  // namespace ad::event
