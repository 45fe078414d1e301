#pragma once

#include "engine/drawing/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

// A parent for sprites that share a picture. It does not make drawing faster, because the renderer draws such
// sprites in one call anyway. Children with other pictures are drawn, too.
class SpriteBatchNode : public Node {
public:
    // Makes a node and loads `file` as its texture.
    static SpriteBatchNode* create(const std::string& file) { return createObject<SpriteBatchNode>(file); }
    using Node::init;
    bool init(const std::string& file);

    Texture* getTexture() const { return texture_; }

private:
    RefPtr<Texture> texture_;
};

}  // namespace engine
