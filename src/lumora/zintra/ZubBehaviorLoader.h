#pragma once

#include <vector>

#include "trees/TreeLoader.h"

namespace behaviac {

// Declares the types of agents for the trees, which use the loader that was made last. An agent is an object
// whose properties and methods a tree can use.
class ZubBehaviorLoader : public TreeLoader {
public:
    using Function = void (*)();

    static ZubBehaviorLoader* getInstance();

    // Adds a type of agents. `create` describes the type, `publish` lets trees make agents of this type, and
    // `withdraw` ends that.
    void addAgentMeta(Function create, Function publish, Function withdraw);

    // Describes all types of agents, then publishes them.
    bool load() override;
    bool unLoad() override;

private:
    std::vector<Function> create_, publish_, withdraw_;
};

}  // namespace behaviac
