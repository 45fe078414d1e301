#pragma once
// The values and tests in the attributes of a tree's elements.

#include <string>
#include <string_view>
#include <vector>

#include "trees/TreeVocabulary.h"

namespace trees {

// A constant, a property or the result of a method. `property` and `method` point into the vocabulary that
// the expression was read with.
struct Expression {
    Value constant = {};
    const Property* property = nullptr;
    const Method* method = nullptr;
    std::vector<Expression> arguments = {};

    Kind kind() const;
    Value evaluate(TreeAgent& agent) const;
};

struct Test {
    enum Comparison { True, Equal, Unequal, Less, LessOrEqual, Greater, GreaterOrEqual };

    Expression left;
    Comparison comparison = True;  // for True, the bool `left` is the result, and `right` is not used
    Expression right;

    bool holds(TreeAgent& agent) const;
};

const char* nameOf(Kind kind);

// ---- Reading attributes. These functions return what is wrong with the text; empty after a success.

std::string readValue(std::string_view text, const Vocabulary& vocabulary, Expression& value);
std::string readCall(std::string_view text, const Vocabulary& vocabulary, Expression& call);
std::string readTest(std::string_view text, const Vocabulary& vocabulary, Test& test);

}  // namespace trees
