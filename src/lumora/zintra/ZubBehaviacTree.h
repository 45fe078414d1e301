#pragma once
// One run of a visual-logic tree.

#include <map>
#include <string>

#include "trees/TreeAgent.h"

namespace lumora {
class ZintraZubManager;
}

namespace zub {

class ZubBehaviacTree : public TreeAgent {
public:
    using BoolParams = std::map<std::string, bool>;
    using StringParams = std::map<std::string, std::string>;

    // Null when the tree cannot be loaded. Destroyed by `TreeAgent::destroy`.
    static ZubBehaviacTree* create(lumora::ZintraZubManager* manager, const std::string& path,
                                   const std::string& runName, const BoolParams& bools,
                                   const StringParams& strings);

    // The first tick happens inside. A run that ends, however that is, tells its manager.
    void runBehaviacTree();
    void update();

    // What the run was started with, for the tree's own steps.
    BoolParams funBoolParams;
    StringParams funStringParams;

private:
    lumora::ZintraZubManager* manager_ = nullptr;  // owns this tree
    std::string runName_;
    bool running_ = false;
};

}  // namespace zub
