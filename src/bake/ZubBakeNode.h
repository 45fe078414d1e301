#pragma once
// Plays the animations of a bake file.

#include <string>

#include "engine/drawing/Texture.h"
#include "engine/scene/Node.h"

// What scene files and timelines say of a baked animation.
struct ZubBakeNodeFrame {
    std::string animationName;  // empty: the node shows nothing by itself
    float time = 0;             // seconds into the animation
    bool loop = true;
};

class ZubBakeNode : public engine::Node {
public:
    static ZubBakeNode* create() { return engine::createObject<ZubBakeNode>(); }

    void setBakeDataFile(const std::string& path) { dataFile_ = path; }
    const std::string& getBakeDataFile() const { return dataFile_; }

    // In place of the textures that the file names; may be null.
    void setTexture(engine::Texture* texture) { texture_ = texture; }
    engine::Texture* getTexture() const { return texture_; }

    // Shows one frame, standing still.
    void setBakeFrame(const ZubBakeNodeFrame& frame) { frame_ = frame; }
    const ZubBakeNodeFrame& getBakeFrame() const { return frame_; }

    void playAnimation(const std::string& name, bool loop, float /*speed*/) { frame_ = {name, 0, loop}; }

private:
    std::string dataFile_;
    engine::RefPtr<engine::Texture> texture_;
    ZubBakeNodeFrame frame_;
};
