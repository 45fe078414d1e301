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

    // ---- What trees can call. Steps that act first take the name of the tree's block.
    void showNode(const std::string& block, const std::string& key);
    void hiddenNode(const std::string& block, const std::string& key);
    void playTimeLine(const std::string& block, const std::string& id);  // the number, as text
    void notifyDevelopment(const std::string& block, const std::string& keyVariable);

    // Texts of this run by name; what was never stored is empty.
    void storageTemporaryVariablesString(const std::string& name, const std::string& value);
    std::string getLocalTreeString(const std::string& name) const;
    std::string getFunStringVar(const std::string& name) const;
    bool stringEqual(const std::string& variable, const std::string& other) const;

private:
    static void declare();

    lumora::ZintraZubManager* manager_ = nullptr;  // owns this tree
    std::string runName_;
    StringParams texts_;
    bool running_ = false;
};

}  // namespace zub
