#pragma once
// The conditions that decide which worth events are sent. These events tell ad networks what a player is
// worth.

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/ads/event/ConfigReaders.h"

namespace ad::event {

class AdWorthEvent;

// A condition in the settings of a worth event. Main thread only.
class AWECondition : public engine::Ref {
public:
    // Returns whether the condition holds for this event. Some conditions change the player's counters here.
    virtual bool getResult(const AdWorthEvent& event) = 0;
};

// A group of conditions, joined by "and" or "or". Each member of the configuration is one condition. A member
// is a group itself if its name is "or" or begins with "and". Otherwise its name is the type of a single
// condition. The conditions are checked in the order of their names, until the result is certain.
class AWECombinedCondition : public AWECondition {
public:
    static AWECombinedCondition* create(const std::string& operatorText, const Members& members);

    bool init(const std::string& operatorText, const Members& members);
    bool getResult(const AdWorthEvent& event) override;

private:
    bool isOr = false;
    std::vector<engine::RefPtr<AWECondition>> children;
};

enum class AWERelationalOprType : int32_t { EQ, NE, GT, GE, LT, LE };

// Compares a measured figure, on the left, with the value from the configuration, on the right.
class AWERelationalOperator {
public:
    template <class Number>
    bool holds(Number measured, Number value) const {
        switch (type) {
            case AWERelationalOprType::EQ:
                return measured == value;
            case AWERelationalOprType::NE:
                return measured != value;
            case AWERelationalOprType::GT:
                return measured > value;
            case AWERelationalOprType::GE:
                return measured >= value;
            case AWERelationalOprType::LT:
                return measured < value;
            case AWERelationalOprType::LE:
                return measured <= value;
        }
        return false;
    }

    AWERelationalOprType type = AWERelationalOprType::EQ;
};

// The base of all conditions except groups. An object of this very class stands for a condition of an unknown
// type, and is never true.
class AWESingleCondition : public AWECondition {
public:
    static AWESingleCondition* create(const std::string& type, const Members& members);

    bool getResult(const AdWorthEvent& /*event*/) override { return false; }

protected:
    static void _initOperator(AWERelationalOperator& relation, const Members& members);
};

// A function that makes a condition of one type.
using ConditionClass = AWESingleCondition* (*)(const Members& members);

template <class Condition>
AWESingleCondition* make(const Members& members) {
    return new Condition(members);
}

struct ConditionType {
    const char* name;
    ConditionClass make;
};
using ConditionTypes = std::vector<ConditionType>;

// ---- The types of single conditions, by subject.

const ConditionTypes& figureConditions();  // conditions on one figure, such as a play time
const ConditionTypes& factConditions();    // conditions on facts that are true or not
const ConditionTypes& dayConditions();     // conditions on certain days or levels, and on events sent today
// Conditions on the worth of ads that waits to be sent. Some of them also change this worth when they hold.
const ConditionTypes& counterConditions();

}  // namespace ad::event
