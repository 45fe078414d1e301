#pragma once
// Conditions of worth events.

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "sdk/ads/event/ConfigReaders.h"

namespace ad::event {

class AdWorthEvent;

// On the main thread.
class AWECondition : public engine::Ref {
public:
    virtual bool getResult(const AdWorthEvent& event) = 0;  // for the event that is checked; may count that
};

// "and" or "or" of its members: groups whose names begin with "and" or are "or", and single conditions named
// by their types. They are asked in the order of their names, as far as is needed.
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

// What is measured stands on the left.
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

// Never holds itself; this is what an unknown type becomes.
class AWESingleCondition : public AWECondition {
public:
    static AWESingleCondition* create(const std::string& type, const Members& members);

    bool getResult(const AdWorthEvent& /*event*/) override { return false; }

protected:
    static void _initOperator(AWERelationalOperator& relation, const Members& members);
};

// Makes a condition of one type.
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

// All of them, by subject.
const ConditionTypes& figureConditions();   // one figure of the player's
const ConditionTypes& factConditions();     // yes or no
const ConditionTypes& dayConditions();      // several days
const ConditionTypes& counterConditions();  // the worth counters, which they may change

}  // namespace ad::event
