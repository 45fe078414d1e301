#pragma once

#include <string>
#include <vector>

#include "engine/drawing/SpriteFrame.h"

namespace skeleton {

struct AtlasRegion {
    std::string name;
    std::string image;                          // path of the image file that contains the region
    engine::RefPtr<engine::SpriteFrame> frame;  // the region's rectangle, rotation, offset and untrimmed size
};

// The pictures of a skeleton: regions of one or more image files.
//
// An atlas file is a JSON object. "pages" lists the image files, which lie in the same folder. "regions"
// lists the regions, each with its "name", its "page" (a position in "pages", 0 when missing) and the fields
// that frames have in a sprite sheet.
class Atlas : public engine::Ref {
public:
    // Reads an atlas file. If it is missing or damaged, logs that and returns null. Regions without a picture
    // are left out.
    static Atlas* create(const std::string& file) { return engine::createObject<Atlas>(file); }
    bool init(const std::string& file);

    // Returns the regions in the order of the atlas file.
    const std::vector<AtlasRegion>& getRegions() const { return regions_; }
    const AtlasRegion* find(const std::string& name) const;

private:
    std::vector<AtlasRegion> regions_;
};

}  // namespace skeleton
