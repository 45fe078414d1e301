#pragma once
// Tells those who show a batch scene file that its sprite sheets have been merged.

#include <set>
#include <string>
#include <unordered_map>

namespace lumora {

class ZUBBatchNodeListener {
public:
    virtual ~ZUBBatchNodeListener() = default;
    virtual void onListener() = 0;
};

// Listeners are not retained: they must remove themselves before they are destroyed.
class ZUBBatchNodeManager {
public:
    static ZUBBatchNodeManager* getInstance();

    void addListener(const std::string& fileName, ZUBBatchNodeListener* listener);
    void removeListener(const std::string& fileName, ZUBBatchNodeListener* listener);
    void removeListener(ZUBBatchNodeListener* listener);  // removes it for all file names

    // Called by the code that merges sheets, once all frames are in the cache.
    void dispatchEvent(const std::string& fileName);

private:
    std::unordered_map<std::string, std::set<ZUBBatchNodeListener*>> listeners_;
};

}  // namespace lumora
