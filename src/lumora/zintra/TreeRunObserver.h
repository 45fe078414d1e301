#pragma once
// Watches how the visual-logic trees of a scene file run: for tools.

#include <map>
#include <string>

// Runs are named after their tree, "::" and their number.
class TreeRunObserver {
public:
    virtual ~TreeRunObserver() = default;
    virtual void onTreeStart(const std::string& runName) = 0;
    virtual void onTreeEnd(const std::string& runName, int status,
                           const std::map<std::string, std::string>& details) = 0;
    virtual void onTreeStep(const std::string& runName, const std::string& blockId) = 0;

    // An object with "blockId", "errorDes", "errorType" and "treeName", which is the name of the run.
    virtual void onTreeError(const std::string& json) = 0;
};
