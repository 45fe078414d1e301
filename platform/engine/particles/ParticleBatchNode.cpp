/*
 * Keeps the particles of several systems in one array, atlas_, so that they share a texture. Each
 * system owns one unbroken range that starts at its atlasIndex_, and systems_ lists the systems in
 * the order of their ranges. Methods that change the length of a range must shift all later ones.
 */
#include "engine/particles/ParticleBatchNode.h"

#include <algorithm>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/TextureCache.h"
#include "engine/particles/ParticleEmitter.h"

namespace engine {

ParticleBatchNode* ParticleBatchNode::create(const std::string& file) {
    return create(TextureCache::getInstance()->load(file));
}

bool ParticleBatchNode::init(Texture* texture) {
    texture_ = texture;
    return texture;
}

// Particle systems may live longer than their batch node, so those that are still in the batch leave it here.
ParticleBatchNode::~ParticleBatchNode() {
    // Goes through a copy, because leaving the batch erases the system from systems_.
    for (ParticleEmitter* system : std::vector(systems_)) system->setBatchNode(nullptr);
}

void ParticleBatchNode::disableParticle(int index) {
    // The particle is emptied, not removed, so the others keep their indices. `index` counts from
    // the start of the whole atlas.
    atlas_[size_t(index)] = {};
}

void ParticleBatchNode::join(ParticleEmitter* system) {
    system->atlasIndex_ = static_cast<int>(atlas_.size());
    atlas_.resize(atlas_.size() + system->particles_.atlasIndex.size());
    systems_.push_back(system);
}

void ParticleBatchNode::leave(ParticleEmitter* system) {
    const auto begin = atlas_.begin() + system->atlasIndex_;
    atlas_.erase(begin, begin + system->particles_.capacity());
    // Must come before the system is erased from the list, as shiftAfter searches for it there.
    // With ranges of 10, 20 and 5 the third starts at 30, and at 10 once the second has left.
    shiftAfter(system, -system->particles_.capacity());
    std::erase(systems_, system);
}

void ParticleBatchNode::resize(ParticleEmitter* system, int before) {
    const auto begin = atlas_.begin() + system->atlasIndex_;
    // `before` is the old capacity, and the system must already have its new one. The whole range
    // starts out empty again.
    atlas_.insert(atlas_.erase(begin, begin + before), system->particles_.atlasIndex.size(), {});
    shiftAfter(system, system->particles_.capacity() - before);
}

void ParticleBatchNode::shiftAfter(const ParticleEmitter* system, int count) {
    for (auto next = std::find(systems_.begin(), systems_.end(), system) + 1; next != systems_.end(); ++next)
        (*next)->atlasIndex_ += count;
}

void ParticleBatchNode::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    // The renderer gets pointers to these commands, so the list must not grow inside the loop.
    if (commands_.size() < systems_.size()) commands_.resize(systems_.size());
    auto command = commands_.begin();
    for (Node* const child : getChildren()) {
        const auto* const system = dynamic_cast<ParticleEmitter*>(child);
        if (!system || system->getBatchNode() != this || !system->isVisible()) continue;
        command->init(getGlobalZOrder(), texture_, getProgramState(), blend_,
                      &atlas_[size_t(system->atlasIndex_)], system->particles_.capacity(), transform, flags);
        renderer->addCommand(&*command++);
    }
}

}  // namespace engine
