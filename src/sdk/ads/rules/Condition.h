#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "sdk/bridge/QXASSERT.h"

namespace KestroSDK {

// A condition on the player's history. Main thread only. Each evaluation reads the latest figures.
class Condition {
public:
    virtual ~Condition() = default;
    virtual bool evaluate() const = 0;
};

class TrueCondition : public Condition {
public:
    bool evaluate() const override { return true; }
};

class FalseCondition : public Condition {
public:
    bool evaluate() const override { return false; }
};

enum class CompositeConditionType : int32_t { All = 0, Any = 1 };

// Joins conditions by "and" or "or". An empty list of conditions always holds.
class CompositeCondition : public Condition {
public:
    explicit CompositeCondition(CompositeConditionType type) : type(type) {}

    void addCondition(std::shared_ptr<Condition> condition) { children.push_back(std::move(condition)); }
    // Evaluates the added conditions in their order, and stops at the first that settles the result.
    bool evaluate() const override;

private:
    CompositeConditionType type;
    std::vector<std::shared_ptr<Condition>> children;
};

// Operators, named as in rule files. Those from `IN` on are not supported: a condition with one of them never
// holds.
enum class OperatorType : int32_t { EQ, NE, GT, GE, LT, LE, IN, NOTIN, CONTAINS, NOTCONTAINS };

// Compares the player's figure, on the left, with the value from the rules, on the right.
template <class Number>
bool compare(OperatorType type, const Number& figure, const Number& value) {
    switch (type) {
        case OperatorType::EQ:
            return figure == value;
        case OperatorType::NE:
            return figure != value;
        case OperatorType::GT:
            return figure > value;
        case OperatorType::GE:
            return figure >= value;
        case OperatorType::LT:
            return figure < value;
        case OperatorType::LE:
            return figure <= value;
        default:
            QXASSERT(false, "Unsupported operation for type");
            return false;
    }
}

}  // namespace KestroSDK
