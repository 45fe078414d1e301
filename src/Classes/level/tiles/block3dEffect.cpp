/*
 * Shows a tile's burst with nodes that are used again and again. A caller takes a node from the
 * pool, puts it into the run parameters and calls `onRun`, which colours the node, places it, adds
 * it to the parent and runs its "smoke" step, then `onEnd`. The node comes back to the pool only
 * when the caller hands it to `collectOneCoinToPool`.
 */
#include "Classes/level/tiles/block3dEffect.h"

#include <array>

#include "_Lib/LibThen.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/particles/ParticleEmitter.h"
#include "ui/compo/CompoZintra.h"
#include "ui/qj/other.h"

using namespace engine;

// The tags of the effect's parts in its scene.
static constexpr int particlesTag = 1, firstSparksTag = 2, lastSparksTag = 4, starsTag = 5;

static ColorF getSparkColor(int color) {
    // The colours of the sparks. Number 0 is for tiles without a colour: their sparks are white.
    constexpr std::array<uint32_t, 8> colors = {0xffffff, 0x5ecdff, 0xcb45f1, 0xfa589f,
                                                0xfe9b38, 0x6af346, 0x4865f7, 0xff3816};
    // `at` throws for a number outside 0 to 7, so a wrong colour stops here instead of reading
    // past the table.
    const Color3 rgb = qj::other::hex2c3b(colors.at(color));
    return {static_cast<float>(rgb.r) / 255, static_cast<float>(rgb.g) / 255, static_cast<float>(rgb.b) / 255,
            1};
}

Node* block3dEffect::onCreateOne() {
    SpriteFrameCache::getInstance()->addSheet(onGetPlist());
    Node* const burst = CompoZintra::loadWithOneNotify("卡通宝石_宝石碎块动画.lumora");
    // An empty node stands in for a scene that did not load. The pool thus holds no null, and
    // `onRun` can still place the node.
    return burst ? burst : Node::create();
}

RefPtr<Node> block3dEffect::allocOneCoinFromPool() {
    constexpr int batch = 8;
    if (pool.size() < batch)
        for (int i = 0; i < batch; ++i) pool.pushBack(onCreateOne());
    // The RefPtr must take hold of the node before `erase` drops the pool's reference, or the node
    // could be destroyed here.
    RefPtr<Node> first = pool.front();
    pool.erase(0);
    return first;
}

// Gives the parts of the burst their colour. A burst whose scene is missing has no parts.
static void colorParts(const Node* burst, int number) {
    const Node* const particles = burst->getChildByTag(particlesTag);
    if (!particles) return;
    const ColorF color = getSparkColor(number);
    for (int tag = firstSparksTag; tag <= lastSparksTag; ++tag) {
        auto* const sparks = dynamic_cast<ParticleEmitter*>(particles->getChildByTag(tag));
        if (!sparks) continue;
        sparks->startColor = color;
        // Same colour with alpha 0: the sparks fade out without changing their hue.
        sparks->endColor = {color.r, color.g, color.b, 0};
    }
    if (auto* const stars = dynamic_cast<ParticleEmitter*>(particles->getChildByTag(starsTag)))
        stars->setDisplayFrame(block3dEffect::getSpriteFrameU("efx_xing_" + std::to_string(number) + ".png"));
}

void block3dEffect::onRun(const std::shared_ptr<block3dEffectRunParams>& params) {
    params->onBegin();
    Node* const node = params->node;
    colorParts(node, params->color);
    node->setIgnoreAnchorPointForPosition(false);
    node->setPosition(params->position);
    params->parent->addChild(node);
    // The captured `params` keep the callbacks alive until the effect has ended.
    LibThen(node, "").then("smoke", 0, false).then([params] { return params->onEnd(); }).exe();
}
