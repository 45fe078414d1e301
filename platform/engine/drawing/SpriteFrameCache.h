#pragma once
// Keeps sprite frames by name. They come from sheets or are added one by one.

#include <memory>
#include <set>
#include <string>

#include "engine/base/Value.h"

namespace engine {

class SpriteFrame;
class Texture;

// Several sheets may have a frame of the same name. `find` returns the one that was added last; when its
// sheet is removed, the earlier one is found again.
class SpriteFrameCache {
public:
    static SpriteFrameCache* getInstance();

    // Adds all frames of a sheet file. Without `image` the picture that the sheet names is used, which lies
    // beside the sheet. For a sheet that was added before, only missing frames are added.
    void addSheet(const std::string& file) { addSheet(file, {}); }
    void addSheet(const std::string& file, const std::string& image);

    // For use after an update: when the name of a sheet now leads to another file, the frames that only the
    // new file has are added.
    void addNewFrames();

    // Adds a frame that belongs to no sheet. It replaces an earlier one of the same name.
    void add(SpriteFrame* frame, const std::string& name);

    // Returns the frame of this name or alias, or null when there is none.
    SpriteFrame* find(const std::string& name) const;

    // Returns the frame of this name from one of these sheets. When none of them has been added, any frame of
    // that name will do.
    SpriteFrame* findIn(const std::string& name, const std::set<std::string>& sheets) const;

    // Like `find`, but when there is no such frame, loads and adds the image file of that name, if
    // `EngineConfig::getAutoAddSingleImage2Cache` allows that. For a missing file it returns the substitute
    // that TextureCache has, if any.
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
