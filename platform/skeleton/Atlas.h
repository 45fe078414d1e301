#pragma once
// The pictures of a skeleton: regions of one or more image files.
//
// A file is a JSON object: "pages" lists the image files, which lie beside it; "regions" lists the regions,
// each with its "name", its "page" (a number, 0 when missing) and the fields of a sprite sheet's frames.

#include <string>
#include <vector>

#include "engine/drawing/SpriteFrame.h"

namespace skeleton {

struct AtlasRegion {
    std::string name;
    std::string image;                          // the page's file
    engine::RefPtr<engine::SpriteFrame> frame;  // rectangle, rotation, offset and untrimmed size
};

class Atlas : public engine::Ref {
public:
    // Null, after one log line, when the file is missing or damaged. Regions without a picture are left out.
    static Atlas* create(const std::string& file) { return engine::createObject<Atlas>(file); }
    bool init(const std::string& file);

    const std::vector<AtlasRegion>& getRegions() const { return regions_; }  // in the file's order
    const AtlasRegion* find(const std::string& name) const;

private:
    std::vector<AtlasRegion> regions_;
};

}  // namespace skeleton
