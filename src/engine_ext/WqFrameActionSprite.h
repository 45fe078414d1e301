#pragma once

#include "engine/drawing/Sprite.h"

// Shows one frame of a series, in which frames are named prefix + index + ".png". When a frame is missing,
// the picture does not change.
class WqFrameActionSprite : public engine::Sprite {
public:
    static WqFrameActionSprite* create() { return engine::createObject<WqFrameActionSprite>(); }

    // Sets the beginning of the frames' names. The picture stays until setFrameIndex or
    // updateFramePrefixAndIndex is called.
    void setFrameNamePrefix(const std::string& prefix) { prefix_ = prefix; }
    void setFrameIndex(int index);
    int getFrameIndex() const { return index_; }

    // Shows the frame of the present prefix and index.
    void updateFramePrefixAndIndex();

private:
    std::string prefix_;
    int index_ = -1;
};
