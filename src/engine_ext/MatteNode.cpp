/*
 * Draws two layers into textures of their own, then puts one quad on the screen that multiplies
 * the background by a share taken from the mask. draw() has both layers render themselves, hands
 * the textures and four weights to the shader and queues the quad. addChild() and setContentSize()
 * pass the node's size on to the layers, so that the textures match the quad.
 */
#include "engine_ext/MatteNode.h"

#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

// The colours of both layers are premultiplied by their alpha, and so are those of the result.
const char* const matteText = R"(
varying BEST_PRECISION vec2 v_texCoord;
uniform sampler2D u_background;
uniform sampler2D u_mask;
uniform float u_alpha;
uniform float u_invert_alpha;
uniform float u_luma;
uniform float u_invert_luma;
void main() {
    vec4 mask = texture2D(u_mask, v_texCoord);
    float luma = dot(mask.rgb, vec3(0.299, 0.587, 0.114));
    float share = u_alpha * mask.a + u_invert_alpha * (1.0 - mask.a) + u_luma * luma +
                  u_invert_luma * (1.0 - luma);
    gl_FragColor = texture2D(u_background, v_texCoord) * share;
}
)";

// The cache holds the program after the first call, so matte nodes share it. Their uniforms stay
// apart, because init() makes a state for each node.
GLProgram* matteProgram() {
    constexpr const char* key = "matteshader";
    GLProgramCache* const cache = GLProgramCache::getInstance();
    if (!cache->find(key)) cache->add(GLProgram::create(GLProgram::vertexTextNoModelView, matteText), key);
    return cache->find(key);
}

}  // namespace

// ---- MatteRenderNode: one layer

Texture* MatteRenderNode::renderTexture() {
    const Size size = getContentSize();
    if (!(size.width > 0 && size.height > 0)) return nullptr;
    if (size != targetSize_) {
        target_ = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
        targetSize_ = size;
    }
    if (!target_) return nullptr;
    target_->begin();
    // Calls the visit() of Node, because the one of this class is empty. The identity matrix
    // leaves out the place of the MatteNode, which applies only to the finished quad.
    Node::visit(Director::getInstance()->getRenderer(), Mat4(), flagTransformChanged);
    target_->end();
    return target_->getSprite()->getTexture();
}

// ---- MatteNode

MatteNode* MatteNode::create() {
    MatteNode* const node = createFromLumora();
    node->addChild(MatteRenderNode::create());
    node->addChild(MatteRenderNode::create());
    return node;
}

bool MatteNode::init() {
    setProgramState(GLProgramState::create(matteProgram()));
    setAnchorPoint({0.5f, 0.5f});
    setContentSize({100, 100});
    return true;
}

void MatteNode::addChild(Node* child) {
    // The number of children serves as z: the first layer gets 0, the second 1.
    addChild(child, static_cast<int>(getChildrenCount()));
}

void MatteNode::addChild(Node* child, int z) {
    child->setContentSize(getContentSize());
    auto* const layer = dynamic_cast<MatteRenderNode*>(child);
    if (!layer || getChildrenCount() > 1) return;
    // The first layer becomes the background and the next one the mask. A background that is not a
    // child of this node does not count and is replaced.
    const bool hasBackground = background_ && background_->getParent() == this;
    (hasBackground ? mask_ : background_) = layer;
    Node::addChild(layer, z);
}

void MatteNode::setContentSize(Size size) {
    Node::setContentSize(size);
    // init() sets a size before there are layers, so both can still be null here.
    if (background_) background_->setContentSize(size);
    if (mask_) mask_->setContentSize(size);
}

void MatteNode::updateSubNode(MatteRenderNode* layer, const std::string& name) {
    if (name == "Background") background_ = layer;
    if (name == "Mask") mask_ = layer;
}

void MatteNode::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    GLProgramState* const state = getProgramState();
    if (!state || getChildrenCount() < 2 || !background_ || !mask_) return;
    Texture* const background = background_->renderTexture();
    Texture* const mask = mask_->renderTexture();
    if (!background || !mask) return;

    state->setUniformTexture("u_background", background);
    state->setUniformTexture("u_mask", mask);
    const float opacity = static_cast<float>(getDisplayedOpacity()) / 255;
    // Only the chosen type gets the opacity as its weight, the others get 0. With InvertedAlpha,
    // an opacity of 51 and a mask alpha of 0.25, the shader's share is 0.2 * 0.75 = 0.15.
    const auto weigh = [&](const char* name, AlgorithmType type) {
        state->setUniformFloat(name, algorithmType_ == type ? opacity : 0);
    };
    weigh("u_alpha", AlgorithmType::Alpha);
    weigh("u_invert_alpha", AlgorithmType::InvertedAlpha);
    weigh("u_luma", AlgorithmType::Luma);
    weigh("u_invert_luma", AlgorithmType::InvertedLuma);

    const Size size = getContentSize();
    const auto place = [size](Vertex& corner, float x, float y) {
        corner.position = {x * size.width, y * size.height, 0};
        // y is not flipped, because the first row of a layer's texture is the bottom row of the picture.
        corner.texCoord = {x, y};
    };
    place(quad_.topLeft, 0, 1);
    place(quad_.bottomLeft, 0, 0);
    place(quad_.topRight, 1, 1);
    place(quad_.bottomRight, 1, 0);
    // The blend function fits the shader, which multiplies colour and alpha by the same share and
    // so keeps the result premultiplied.
    command_.init(getGlobalZOrder(), background, state, BlendFunc::premultiplied, &quad_, 1, transform,
                  flags);
    renderer->addCommand(&command_);
}
