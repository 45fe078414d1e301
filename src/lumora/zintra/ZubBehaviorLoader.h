#pragma once
// Tells the trees which types of agents there are and what they can do.

#include <vector>

#include "trees/TreeLoader.h"

namespace behaviac {

// The trees know it as soon as it is made.
class ZubBehaviorLoader : public TreeLoader {
public:
    using Function = void (*)();

    static ZubBehaviorLoader* getInstance();

    // `create` describes a type; between `publish` and `withdraw` agents of it can be made.
    void addAgentMeta(Function create, Function publish, Function withdraw);

    // All types are described before the first one can be used.
    bool load() override;
    bool unLoad() override;

private:
    std::vector<Function> create_, publish_, withdraw_;
};

}  // namespace behaviac
