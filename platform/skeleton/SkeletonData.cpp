/*
 * Looks up parts of a skeleton by name, or by slot and picture. The results are pointers into the
 * lists of SkeletonData, so they become invalid when it is destroyed or those lists change.
 */
#include "skeleton/SkeletonData.h"

#include <algorithm>

namespace skeleton {

namespace {

// Compares names one by one; of several items with the same name, the first is found.
template <class Named>
const Named* findNamed(const std::vector<Named>& list, const std::string& name) {
    const auto found =
        std::find_if(list.begin(), list.end(), [&name](const Named& item) { return item.name == name; });
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

const Animation* SkeletonData::findAnimation(const std::string& name) const {
    return findNamed(animations, name);
}

const Skin* SkeletonData::findSkin(const std::string& name) const {
    return findNamed(skins, name);
}

const Picture* SkeletonData::findPicture(const Skin* skin, int slot, int picture) const {
    // The order matters: a skin's own picture hides the one that "default" has for the same slot
    // and name.
    for (const Skin* const from : {skin, findSkin("default")}) {
        if (!from) continue;
        const auto found = from->pictures.find({slot, picture});
        if (found != from->pictures.end()) return &found->second;
    }
    return nullptr;
}

}  // namespace skeleton
