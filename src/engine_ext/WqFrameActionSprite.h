#pragma once
// A sprite that shows one of a numbered row of pictures.

#include "engine/drawing/Sprite.h"

// Frames are called prefix + index + ".png". A frame that is missing leaves the picture as it is.
class WqFrameActionSprite : public engine::Sprite {
public:
    static WqFrameActionSprite* create() { return engine::createObject<WqFrameActionSprite>(); }

    void setFrameNamePrefix(const std::string& prefix) { prefix_ = prefix; }  // from the next index on
    void setFrameIndex(int index);
    int getFrameIndex() const { return index_; }

    // Shows the frame of the present prefix and index.
    void updateFramePrefixAndIndex();

private:
    std::string prefix_;
    int index_ = -1;
};
