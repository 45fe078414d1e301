#pragma once
// A tree that was read and checked. Agents of one type share it.

#include <memory>
#include <string_view>
#include <vector>

#include "trees/Expression.h"

namespace trees {

struct Element {
    enum Kind { Sequence, Select, Always, If, Check, Do, Set, WaitSeconds, WaitFrames };

    Kind kind = Sequence;
    size_t place = 0;      // its number in the tree, from 0
    ptrdiff_t offset = 0;  // where it stands in the file

    Test test;                           // If, Check
    const Property* property = nullptr;  // Set
    Expression value;                    // Do: the call; Set: what to; Wait…: how long
    std::vector<Element> children;       // If: one sequence for either outcome
};

struct Tree {
    std::shared_ptr<const Vocabulary> vocabulary;  // elements point into it
    Element root;
    size_t elementCount = 0;
};

// Null after any mistake, which is then told with the file and the line.
std::shared_ptr<const Tree> readTree(std::string_view xml, const std::string& file,
                                     std::shared_ptr<const Vocabulary> vocabulary, std::string& mistake);

}  // namespace trees
