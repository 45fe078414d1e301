/*
 * Manages an emitter's room for particles, its picture and its ties to the scene, and turns living
 * particles into quads. Room comes first, since making it replaces the arrays. While the node is
 * in a running scene, it is listed in the stage of its class and, under a batch node, joined to
 * that batch. Quads go either into the batch's atlas or into the emitter's own array, and only in
 * the second case does `draw` send a command.
 */
#include "engine/particles/ParticleEmitter.h"

#include <algorithm>
#include <cmath>

#include "engine/base/EngineConfig.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/particles/ParticleBatchNode.h"
#include "engine/particles/ParticleFile.h"
#include "engine/services/Log.h"

namespace engine {

ParticleEmitter::ParticleEmitter() = default;

ParticleEmitter::~ParticleEmitter() {
    // The batch and the stage hold plain pointers to this system, which must not outlive it.
    if (batchNode_) batchNode_->leave(this);
    if (stage_) std::erase(stage_->systems, this);
}

// ---- Room for particles

bool ParticleEmitter::initWithTotalParticles(int count) {
    const int total = std::clamp(count, 0, maxQuadsInCommand);
    // Room is made before any setting changes, so a failure leaves the emitter as it was.
    if (!reserve(total)) return false;
    totalParticles_ = total;
    positionType = PositionType::Free;
    emitterMode = Mode::Gravity;
    blend_ = BlendFunc::premultiplied;
    autoRemoveOnFinish = false;
    active_ = true;
    return true;
}

// Makes room for `count` particles. Living ones are lost, since the arrays are replaced.
bool ParticleEmitter::reserve(int count) {
    // Must be read before `init` replaces the arrays: the batch gets the old capacity along with
    // the system whose part it resizes.
    const int before = particles_.capacity();
    if (!particles_.init(count)) return false;
    particleCount_ = 0;
    quads_ = {};
    if (batchNode_) batchNode_->resize(this, before);
    return true;
}

bool ParticleEmitter::initWithFile(const std::string& name) {
    const std::string path = FileUtils::getInstance()->fullPath(name);
    const ValueMap settings = FileUtils::getInstance()->readPropertyList(path);
    if (settings.empty()) {
        logOnce("No particle file " + name);
        return false;
    }
    fileName_ = name;
    return readParticleSettings(*this, settings, name.substr(0, name.rfind('/') + 1), path);
}

bool ParticleEmitter::initWithDictionary(const ValueMap& settings, const std::string& folder) {
    return readParticleSettings(*this, settings, folder, {});
}

void ParticleEmitter::setTotalParticles(int count) {
    const int total = std::clamp(count, 0, maxQuadsInCommand);
    // Room only grows; a smaller count keeps the arrays and lowers the limit. If memory runs out,
    // the old limit stays and the system is not restarted.
    if (total > particles_.capacity() && !reserve(total)) return;
    totalParticles_ = total;
    // With 100 particles that live 2 seconds, the rate becomes 50 per second.
    if (!EngineConfig::isCCBParticleUseEmitrate())
        emissionRate = static_cast<float>(totalParticles_) / life.value;
    resetSystem();
}

void ParticleEmitter::setEmitFirstFrameEnabled(bool on) {
    if (on) emitCounter_ = emissionRate;
}

// ---- Picture

void ParticleEmitter::setTexture(Texture* texture) {
    // Wrapping the whole texture in a frame sends it through `setTextureWithRect`, so an override
    // of that method sees these pictures, too.
    if (texture) setDisplayFrame(SpriteFrame::create(texture));
}

void ParticleEmitter::setDisplayFrame(const SpriteFrame* frame) {
    if (!frame) return;
    setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated(), frame->getOffset(),
                       frame->getOriginalSize());
}

void ParticleEmitter::setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                         Size originalSize) {
    if (!texture) return;
    // The texture must be stored before `updateBlendFunc`, which asks it about its alpha. The
    // frame below is made anew even for the same picture, since another part of it may be wanted.
    if (!texture_ || !texture_->isSamePicture(*texture)) {
        texture_ = texture;
        updateBlendFunc();
    }
    frame_ = ParticleFrame(*SpriteFrame::create(texture, rect, rotated, offset, originalSize));
}

void ParticleEmitter::setParticlyKeyInfo(bool enabled, const std::string& frameName,
                                         const std::set<std::string>& sheets) {
    keyEnabled_ = enabled;
    keyFrame_ = frameName;
    keySheets_ = sheets;
}

void ParticleEmitter::resetTextureByKeyInfo(const std::set<std::string>& sheets) {
    if (!keyEnabled_) return;
    const auto* const cache = SpriteFrameCache::getInstance();
    const SpriteFrame* frame = cache->findIn(keyFrame_, sheets);
    // If neither search finds the frame, `setDisplayFrame` gets null and the old picture stays.
    setDisplayFrame(frame ? frame : cache->findIn(keyFrame_, keySheets_));
}

void ParticleEmitter::setBlendFunc(BlendFunc blend) {
    if (blend == blend_) return;
    blend_ = blend;
    updateBlendFunc();
}

void ParticleEmitter::setBlendAdditive(bool additive) {
    if (!additive) return setBlendFunc(BlendFunc::premultiplied);
    blend_ = BlendFunc::additive;
}

// Fits the blend function to the texture. Only premultiplied blending with a premultiplied texture
// sets `opacityModifiesColor_`, which makes `getQuadColor` multiply the colours by alpha. Without
// a texture nothing is decided yet; `setTextureWithRect` calls this again when one comes.
void ParticleEmitter::updateBlendFunc() {
    if (!texture_) return;
    opacityModifiesColor_ = false;
    if (blend_ != BlendFunc::premultiplied) return;
    if (texture_->hasPremultipliedAlpha()) {
        opacityModifiesColor_ = true;
    } else {
        blend_ = BlendFunc::straight;
    }
}

GLProgramState* ParticleEmitter::getProgramState() const {
    GLProgramState* own = Node::getProgramState();
    return own ? own : GLProgramState::getStock();
}

void ParticleEmitter::updateDisplayedOpacity(uint8_t parentShown) {
    Node::updateDisplayedOpacity(parentShown);
    if (!EngineConfig::getParticleOpacity()) return;
    // Kept from the first call on, so that each call dims the original colours. Dimming the
    // current ones would add up: two calls with 128 would leave about a quarter instead of half.
    if (!ownLook_) ownLook_ = {startColor, startColorVar, endColor, endColorVar, blend_};
    const auto dim = [parentShown](ColorF color) {
        const float share = static_cast<float>(parentShown) / 255;
        return ColorF{color.r * share, color.g * share, color.b * share, color.a};
    };
    startColor = dim(ownLook_->startColor);
    startColorVar = dim(ownLook_->startColorVar);
    endColor = dim(ownLook_->endColor);
    endColorVar = dim(ownLook_->endColorVar);
    blend_ = parentShown < 100 ? BlendFunc::additive : ownLook_->blend;
}

// ---- Starting and stopping

void ParticleEmitter::onEnter() {
    // A second entry would list the system twice in the stage.
    if (isRunning()) return;
    Node::onEnter();
    stage_ = &getStage();
    stage_->systems.push_back(this);
    scheduleUpdateWithPriority(1);
    if (auto* const batch = dynamic_cast<ParticleBatchNode*>(getParent())) setBatchNode(batch);
}

void ParticleEmitter::onExit() {
    if (!isRunning()) return;
    // The callback runs first, while the system is still in its stage and its batch.
    if (!fileName_.empty()) exitCallback_(fileName_, this);
    unscheduleUpdate();
    Node::onExit();
    setBatchNode(nullptr);
    if (stage_) std::erase(stage_->systems, this);
    stage_ = nullptr;
}

void ParticleEmitter::resetSystem() {
    active_ = true;
    elapsed_ = 0;
    // Particles are not dropped here. The count stays, and a life of 0 marks them for
    // `removeDead`.
    std::fill_n(particles_.life.begin(), particleCount_, 0.0f);
}

void ParticleEmitter::stopSystem() {
    active_ = false;
    elapsed_ = duration;
    emitCounter_ = 0;
}

void ParticleEmitter::setVisible(bool visible) {
    // Must come before Node::setVisible, which changes what `isVisible` returns. Showing a visible
    // system again does not restart it.
    if (visible != isVisible() && restartsWhenShown()) visible ? resetSystem() : stopSystem();
    Node::setVisible(visible);
}

std::string ParticleEmitter::getDescription() const {
    return format("<ParticleEmitter | Tag = %d, Total Particles = %d>", getTag(), totalParticles_);
}

// ---- Drawing

void ParticleEmitter::setBatchNode(ParticleBatchNode* batch) {
    if (batch == batchNode_) return;
    if (batchNode_) batchNode_->leave(this);
    batchNode_ = batch;
    if (batch) {
        if (!texture_) setTexture(batch->getTexture());
        batch->join(this);
        quads_ = {};
    }
    // Fills the new target at once. After leaving a batch, the system's own quads are still empty
    // and would otherwise have nothing to draw.
    updateParticleQuads();
}

void ParticleEmitter::updateParticleQuads() {
    if (particleCount_ == 0) return;
    // Sized for all slots, not just the living particles, so the size stays the same while
    // particles come and go.
    if (!batchNode_) quads_.resize(particles_.atlasIndex.size());
    Mat4 toNode;
    if (positionType == PositionType::Free) toNode = getWorldToNodeTransform();
    // Relative particles store their places of birth in the parent's coordinates. A batch draws them in these
    // coordinates, too.
    if (positionType == PositionType::Relative && !batchNode_) getNodeToParentTransform().inverse(toNode);
    for (int i = 0; i < particleCount_; ++i) {
        const auto slot = static_cast<size_t>(i);
        const Vec2 start(particles_.startX[slot], particles_.startY[slot]);
        Vec2 center(particles_.x[slot], particles_.y[slot]);
        if (positionType == PositionType::Free) center += toNode.transformPoint(start);
        // Subtracting two transformed points leaves only how far the emitter has moved since the
        // birth. Born at x = 10 and flown 5, with the emitter now at 30 and neither turned nor
        // scaled: 5 + (10 - 30) = -15. In a batch the position is added below, which gives 15.
        if (positionType == PositionType::Relative)
            center += toNode.transformPoint(start) - toNode.transformPoint(getPosition());
        if (batchNode_) {
            // The quad number belongs to the particle, not to its slot: if the system's part
            // begins at 200, a particle with number 3 uses quad 203. The system's own quads follow
            // the slots instead, because `draw` sends the first `particleCount_` of them.
            const int quad = atlasIndex_ + particles_.atlasIndex[slot];
            writeQuad(batchNode_->getQuads()[quad], i, center + getPosition(), getQuadColor(i));
        } else {
            writeQuad(quads_[slot], i, center, getQuadColor(i));
        }
    }
}

void ParticleEmitter::writeQuad(Quad& quad, int particle, Vec2 center, Color4 color) {
    const auto slot = static_cast<size_t>(particle);
    const float size = particles_.size[slot];
    frame_.write(quad, center, {size, size}, particles_.rotation[slot], color);
}

Color4 ParticleEmitter::getQuadColor(int particle) const {
    const auto slot = static_cast<size_t>(particle);
    const Color3 shown = getDisplayedColor();
    const float opacity = getDisplayedOpacity();
    const float alpha = particles_.alpha[slot];
    const auto channel = [&](float value, float nodeValue) {
        if (opacityModifiesColor_) value *= alpha;
        // A red of 0.5 under a white node with opacity 128 gives 64, or 32 if an alpha of 0.5 is
        // multiplied in. The clamp is needed because variances can push a colour outside 0 to 1,
        // and converting a float that does not fit into a byte is undefined.
        return static_cast<uint8_t>(std::clamp(value * 255 * nodeValue / 255 * opacity / 255, 0.0f, 255.0f));
    };
    return {channel(particles_.red[slot], shown.r), channel(particles_.green[slot], shown.g),
            channel(particles_.blue[slot], shown.b),
            static_cast<uint8_t>(std::clamp(alpha * 255 * opacity / 255, 0.0f, 255.0f))};
}

void ParticleEmitter::draw(Renderer* renderer, const Mat4& transform, uint32_t flags) {
    if (batchNode_ || particleCount_ == 0) return;
    // The renderer gets the address of this command, so it is a member; a local one would be gone
    // when `draw` returns.
    command_.init(getGlobalZOrder(), texture_, getProgramState(), blend_, quads_.data(), particleCount_,
                  transform, flags);
    renderer->addCommand(&command_);
}

}  // namespace engine
