#pragma once
// Tells who shows a batch scene file that its sprite sheets have been merged.

#include <set>
#include <string>
#include <unordered_map>

namespace lumora {

class ZUBBatchNodeListener {
public:
    virtual ~ZUBBatchNodeListener() = default;
    virtual void onListener() = 0;
};

// Keeps nobody alive: listeners take themselves out.
class ZUBBatchNodeManager {
public:
    static ZUBBatchNodeManager* getInstance();

    void addListener(const std::string& fileName, ZUBBatchNodeListener* listener);
    void removeListener(const std::string& fileName, ZUBBatchNodeListener* listener);
    void removeListener(ZUBBatchNodeListener* listener);  // under every name

    // Called by who merges the sheets, once all frames are in the cache.
    void dispatchEvent(const std::string& fileName);

private:
    std::unordered_map<std::string, std::set<ZUBBatchNodeListener*>> listeners_;
};

}  // namespace lumora
