#pragma once

#include <map>
#include <string>

// Is told of every run of a scene file's trees, for tools that watch them. `runName` is the name of the tree,
// "::" and the number of the run.
class TreeRunObserver {
public:
    virtual ~TreeRunObserver() = default;
    virtual void onTreeStart(const std::string& runName) = 0;
    virtual void onTreeEnd(const std::string& runName, int status,
                           const std::map<std::string, std::string>& details) = 0;
    virtual void onTreeStep(const std::string& runName, const std::string& blockId) = 0;

    // Called when a step of a tree has found an error. `json` is an object with "blockId", "errorDes",
    // "errorType" and "treeName"; "treeName" holds the name of the run.
    virtual void onTreeError(const std::string& json) = 0;
};
