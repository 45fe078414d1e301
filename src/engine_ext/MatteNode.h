#pragma once
// Two layers of which the second, the mask, tells how much of the first, the background, shows.

#include <string>

#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

// A layer: what lies below it is only ever drawn into its texture.
class MatteRenderNode : public engine::Node {
public:
    static MatteRenderNode* create() { return engine::createObject<MatteRenderNode>(); }

    // Draws the layer anew, as large as its content size. Null when a side of that is 0.
    engine::Texture* renderTexture();

    void visit(engine::Renderer* /*renderer*/, const engine::Mat4& /*parentTransform*/,
               uint32_t /*parentFlags*/) override {}

    // The matte fades as a whole.
    void updateDisplayedOpacity(uint8_t /*parentShown*/) override { Node::updateDisplayedOpacity(255); }

private:
    engine::RefPtr<engine::RenderTexture> target_;
    engine::Size targetSize_;
};

// Takes two layers as children and nothing else: first the background, then the mask. They are always as
// large as this node, and so is what it has refused. Nothing shows while one is missing.
class MatteNode : public engine::Node {
public:
    enum class AlgorithmType : int { Alpha, InvertedAlpha, Luma, InvertedLuma };  // others show nothing

    static MatteNode* create();  // with both layers

    // The scene file brings the layers.
    static MatteNode* createFromLumora() { return engine::createObject<MatteNode>(); }
    bool init() override;

    void setAlgorithmType(AlgorithmType type) { algorithmType_ = type; }
    AlgorithmType getAlgorithmType() const { return algorithmType_; }

    using Node::addChild;
    void addChild(engine::Node* child) override;
    void addChild(engine::Node* child, int z) override;
    void setContentSize(engine::Size size) override;

    // Below the layers, which exist.
    void addBackgroundNode(engine::Node* node) { background_->addChild(node); }
    void addMaskNode(engine::Node* node) { mask_->addChild(node); }

    // Makes a layer the "Background" or the "Mask" without adding it; any other name changes nothing.
    void updateSubNode(MatteRenderNode* layer, const std::string& name);

    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

private:
    AlgorithmType algorithmType_ = AlgorithmType::Alpha;
    engine::RefPtr<MatteRenderNode> background_, mask_;
    engine::Quad quad_;
    engine::QuadCommand command_;
};
