/*
 * Clips the children by a stencil node that is not a child, so entering, leaving and cleanup are
 * passed on to it by hand. In `visit`, the stencil and then the children are drawn between the
 * steps of the clipping group.
 */
#include "engine/drawing/ClippingNode.h"

namespace engine {

bool ClippingNode::init(Node* stencil) {
    setStencil(stencil);
    return true;
}

void ClippingNode::setStencil(Node* stencil) {
    if (stencil == stencil_) return;
    // `old` keeps the former stencil alive until its exit and cleanup are done.
    const RefPtr<Node> old = std::exchange(stencil_, RefPtr<Node>(stencil));
    if (old && old->isRunning()) old->onExit();
    if (old) old->cleanup();
    if (stencil && isRunning()) stencil->onEnter();
}

void ClippingNode::onEnter() {
    Node::onEnter();
    if (stencil_) stencil_->onEnter();
}

void ClippingNode::onExit() {
    if (stencil_) stencil_->onExit();
    Node::onExit();
}

void ClippingNode::cleanup() {
    if (stencil_) stencil_->cleanup();
    Node::cleanup();
}

void ClippingNode::visit(Renderer* renderer, const Mat4& parentTransform, uint32_t parentFlags) {
    if (!stencil_ || !isVisible()) return Node::visit(renderer, parentTransform, parentFlags);
    const uint32_t flags = processParentFlags(parentTransform, parentFlags);
    clip_.beginStencil(renderer, getGlobalZOrder());
    stencil_->visit(renderer, getModelViewTransform(), flags);
    clip_.beginContent(renderer);
    // Adds the flags found above, so that the children's visit receives them as well.
    Node::visit(renderer, parentTransform, parentFlags | flags);
    clip_.end(renderer);
}

}  // namespace engine
