#pragma once
// A parent of sprites that share a picture. The renderer merges equal neighbours anyway, so children with
// another picture are drawn too.

#include "engine/drawing/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class SpriteBatchNode : public Node {
public:
    // The capacity is a hint only.
    static SpriteBatchNode* create(const std::string& file, int capacity = 29) {
        return createObject<SpriteBatchNode>(file, capacity);
    }
    using Node::init;
    bool init(const std::string& file, int capacity);

    Texture* getTexture() const { return texture_; }

private:
    RefPtr<Texture> texture_;
};

}  // namespace engine
