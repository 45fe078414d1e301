#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "trees/Expression.h"

namespace trees {

struct Element {
    enum Kind { Sequence, Select, Always, If, Check, Do, Set, WaitSeconds, WaitFrames };

    Kind kind = Sequence;
    size_t place = 0;      // number of this element in the tree, from 0
    ptrdiff_t offset = 0;  // where this element stands in the file, in bytes

    Test test;                           // for If and Check: the condition
    const Property* property = nullptr;  // for Set: the property that is set
    Expression value;                    // for Do: the call; for Set: the new value; for Wait…: how long
    std::vector<Element> children;       // for If: two sequences, the first for true, the second for false
};

// A behaviour tree that was read and checked. All agents of one type share it.
struct Tree {
    std::shared_ptr<const Vocabulary> vocabulary;  // kept alive here because the elements point into it
    Element root;
    size_t elementCount = 0;
};

// Reads and checks a tree. If it has a mistake, returns null and tells the mistake, with file and line, in
// `mistake`.
std::shared_ptr<const Tree> readTree(std::string_view xml, const std::string& file,
                                     std::shared_ptr<const Vocabulary> vocabulary, std::string& mistake);

}  // namespace trees
