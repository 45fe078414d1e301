#pragma once
// Tells the trees what they can do.

#include "trees/TreeLoader.h"

namespace behaviac {

// The trees know it as soon as it is made.
class ZubBehaviorLoader : public TreeLoader {
public:
    bool load() override;
    bool unload() override { return true; }
};

}  // namespace behaviac
