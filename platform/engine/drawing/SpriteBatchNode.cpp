/*
 * Fetches the node's texture by file name and reports success whatever `load` returns.
 */
#include "engine/drawing/SpriteBatchNode.h"

#include "engine/drawing/TextureCache.h"

namespace engine {

bool SpriteBatchNode::init(const std::string& file) {
    texture_ = TextureCache::getInstance()->load(file);
    return true;
}

}  // namespace engine
