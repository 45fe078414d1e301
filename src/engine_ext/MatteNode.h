#pragma once

#include <string>

#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

// One layer of a MatteNode. Its children are drawn only into the layer's texture, never on the screen.
class MatteRenderNode : public engine::Node {
public:
    static MatteRenderNode* create() { return engine::createObject<MatteRenderNode>(); }

    // Draws the layer into its texture, which has the layer's content size. Returns null when the width or
    // height is 0.
    engine::Texture* renderTexture();

    void visit(engine::Renderer* /*renderer*/, const engine::Mat4& /*parentTransform*/,
               uint32_t /*parentFlags*/) override {}

    // Keeps the layer itself opaque, because the MatteNode fades as a whole.
    void updateDisplayedOpacity(uint8_t /*parentShown*/) override { Node::updateDisplayedOpacity(255); }

private:
    engine::RefPtr<engine::RenderTexture> target_;
    engine::Size targetSize_;
};

// Shows a background through a mask, which says at each point how visible the background is. Takes only two
// children, and both must be layers: first the background, then the mask. Both get the size of the node.
// Nothing is shown while one of them is missing. Other children are refused.
class MatteNode : public engine::Node {
public:
    // Which value of the mask decides how visible the background is: its alpha or its brightness (luma), as
    // it is or inverted. With other numbers nothing is shown.
    enum class AlgorithmType : int { Alpha, InvertedAlpha, Luma, InvertedLuma };

    static MatteNode* create();  // makes a node with both layers

    // Makes a node without layers, which the scene file then adds.
    static MatteNode* createFromLumora() { return engine::createObject<MatteNode>(); }
    bool init() override;

    void setAlgorithmType(AlgorithmType type) { algorithmType_ = type; }
    AlgorithmType getAlgorithmType() const { return algorithmType_; }

    using Node::addChild;
    void addChild(engine::Node* child) override;
    void addChild(engine::Node* child, int z) override;
    void setContentSize(engine::Size size) override;

    // addBackgroundNode and addMaskNode add a child to the background or the mask. That layer must exist.
    void addBackgroundNode(engine::Node* node) { background_->addChild(node); }
    void addMaskNode(engine::Node* node) { mask_->addChild(node); }

    // Uses the layer as the background if `name` is "Background", as the mask if it is "Mask". Does not add
    // the layer to the node.
    void updateSubNode(MatteRenderNode* layer, const std::string& name);

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    AlgorithmType algorithmType_ = AlgorithmType::Alpha;
    engine::RefPtr<MatteRenderNode> background_, mask_;
    engine::Quad quad_;
    engine::QuadCommand command_;
};
