#pragma once
// Shows its children only where another node draws, or only where it does not.

#include "engine/drawing/ClippingGroup.h"
#include "engine/scene/Node.h"

namespace engine {

// An empty stencil shows nothing, inverted everything. Without a stencil node children are drawn as usual.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr) { return createObject<ClippingNode>(stencil); }
    using Node::init;
    bool init(Node* stencil);

    // Drawn with this node's transform; it enters and leaves with this node but is none of its children.
    void setStencil(Node* stencil);
    Node* getStencil() const { return stencil_; }

    void setInverted(bool inverted) { clip_.setInverted(inverted); }
    bool isInverted() const { return clip_.isInverted(); }

    void onEnter() override;
    void onExit() override;
    void cleanup() override;
    void visit(Renderer* renderer, const Mat4& parentTransform, uint32_t parentFlags) override;

private:
    RefPtr<Node> stencil_;
    ClippingGroup clip_;
};

}  // namespace engine
