#pragma once
// Sprite frames by name, from sheets and one by one.

#include <memory>
#include <set>
#include <string>

#include "engine/base/Value.h"

namespace engine {

class SpriteFrame;
class Texture;

// Two sheets may hold the same frame name. The sheet added last owns the plain name; when it is removed the
// earlier one has it back.
class SpriteFrameCache {
public:
    static SpriteFrameCache* getInstance();

    // Every frame of a sheet file. Without an image the picture named in the sheet is used, beside the sheet.
    // On a sheet that was added already only frames removed since come back.
    void addSheet(const std::string& file) { addSheet(file, {}); }
    void addSheet(const std::string& file, const std::string& image);

    // Of sheets whose names lead to other files by now, the frames that only those have.
    void addNewFrames();

    // Registers or replaces one frame, which has no sheet.
    void add(SpriteFrame* frame, const std::string& name);

    // Null on a miss. Aliases of the sheets count.
    SpriteFrame* find(const std::string& name) const;

    // The frame of one of these sheets. The plain frame also counts when no sheet of the set has been added.
    SpriteFrame* findIn(const std::string& name, const std::set<std::string>& sheets) const;

    // On a miss loads the image file of that name and registers it, unless `EngineConfig` forbids that.
    SpriteFrame* findOrLoad(const std::string& name);

    bool hasSheet(const std::string& file) const;

    void remove(const std::string& name);
    void removeSheet(const std::string& file);
    void removeFramesOf(const Texture* texture);

private:
    struct Data;

    SpriteFrameCache();

    void readFrame(const std::string& name, const ValueMap& record, const std::string& sheet,
                   Texture* texture);

    std::unique_ptr<Data> data_;
};

}  // namespace engine
