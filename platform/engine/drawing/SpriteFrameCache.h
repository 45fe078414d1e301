#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/base/Value.h"

namespace engine {

class SpriteFrame;
class Texture;

// Keeps sprite frames by name. They come from sheets or are added one by one. If several sheets have a frame
// of the same name, `find` returns the one that was added last. When its sheet is removed, `find` returns the
// earlier frame again.
class SpriteFrameCache {
public:
    static SpriteFrameCache* getInstance();

    // Adds all frames of a sheet file. Without `image` the picture that the sheet names is used, which lies
    // beside the sheet. For a sheet that was added before, only missing frames are added.
    void addSheet(const std::string& file) { addSheet(file, {}); }
    void addSheet(const std::string& file, const std::string& image);

    // Adds the frames that an update has brought. When the name of a sheet now leads to another file, reads
    // that file and adds the frames that were missing.
    void addNewFrames();

    // Adds a frame that belongs to no sheet. It replaces an earlier frame that was added in this way under
    // the same name.
    void add(SpriteFrame* frame, const std::string& name);

    // Returns the frame of this name or alias, or null when there is none.
    SpriteFrame* find(const std::string& name) const;

    // Returns the frame of this name from one of these sheets, or null when they have no such frame. If none
    // of these sheets has been added, returns the same as `find`.
    SpriteFrame* findIn(const std::string& name, const std::set<std::string>& sheets) const;

    // Like `find`, but loads a missing frame from the image file of that name. If there is no such file,
    // returns TextureCache's substitute, or null. Nothing is loaded when
    // `EngineConfig::getAutoAddSingleImage2Cache` is false.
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
