#pragma once

#include <set>
#include <string>
#include <unordered_map>

namespace lumora {

class ZUBBatchNodeListener {
public:
    virtual ~ZUBBatchNodeListener() = default;
    virtual void onListener() = 0;
};

// Tells listeners that the sprite sheets of a batch scene file have been merged. Listeners are not retained:
// they must remove themselves before they are destroyed.
class ZUBBatchNodeManager {
public:
    static ZUBBatchNodeManager* getInstance();

    void addListener(const std::string& fileName, ZUBBatchNodeListener* listener);
    void removeListener(const std::string& fileName, ZUBBatchNodeListener* listener);
    void removeListener(ZUBBatchNodeListener* listener);  // removes the listener for all file names

    // Tells the listeners of a file that its sheets have been merged. To be called once all frames are in the
    // cache.
    void dispatchEvent(const std::string& fileName);

private:
    std::unordered_map<std::string, std::set<ZUBBatchNodeListener*>> listeners_;
};

}  // namespace lumora
