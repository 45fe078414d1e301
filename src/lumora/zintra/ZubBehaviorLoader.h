#pragma once
// Tells the trees which types of agents there are and what they can do.

#include <vector>

#include "trees/TreeLoader.h"

namespace behaviac {

// Trees use the loader as soon as it is made.
class ZubBehaviorLoader : public TreeLoader {
public:
    using Function = void (*)();

    static ZubBehaviorLoader* getInstance();

    // `create` describes a type of agents. Agents of the type can be made after `publish` and until
    // `withdraw`.
    void addAgentMeta(Function create, Function publish, Function withdraw);

    // Describes all types before it publishes the first one.
    bool load() override;
    bool unLoad() override;

private:
    std::vector<Function> create_, publish_, withdraw_;
};

}  // namespace behaviac
