/*
 * Controls when a particle system runs and what it shows. Entering the scene wakes the system,
 * playing normally puts it on the manager's list, and leaving the scene takes it off again. The
 * Tree functions repeat such steps for nested systems, parents before children. The picture
 * functions turn a texture, sprite frame or material into corner coordinates, which depend on the
 * texture set before them. Drawing then hands the renderer either a quad command or, with a
 * material file, a custom command that calls back later.
 */
#include "kparticle/KParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <new>

#include "engine/drawing/Renderer.h"
#include "kparticle/ParticleSystemManager.h"
#include "kparticle/Transform.h"

using namespace engine;

namespace KQV {

KParticleSystem::~KParticleSystem() {
    // The manager must not keep a system that is being destroyed.
    RemoveFromManager();
}

bool KParticleSystem::init() {
    if (!Node::init()) return false;
    renderer.Reset();
    return true;
}

void KParticleSystem::onEnter() {
    AwakeFromLoad();
    Node::onEnter();
}

void KParticleSystem::onExit() {
    RemoveFromManager();
    Node::onExit();
}

// ---- Playing

void KParticleSystem::AwakeFromLoad() {
    initialModule.AwakeFromLoad(this, readOnlyState);
    shapeModule.AwakeFromLoad(this, readOnlyState);
    // worldToLocal is derived from localToWorld, so the two must be refreshed together and in this
    // order.
    state.localToWorld = Transform::GetLocalToWorldMatrixNoScale(this);
    state.localToWorld.inverse(state.worldToLocal);
    state.proceduralBlocked = false;
    if (readOnlyState.playOnAwake) Play();
    // onExit takes the system off the list but keeps its particles and `playing`. This check lets
    // such a system go on when it enters the scene again, even if playOnAwake is off.
    if (particles.array_size() > 0 || state.playing) AddToManager();
}

void KParticleSystem::Play(bool /*unused*/) {
    // The direct parent must be a particle system. Below any other node, a system with this module
    // on plays by itself.
    const bool servesParent = subEmitterModule.enabled && dynamic_cast<KParticleSystem*>(getParent());
    if (state.isSubEmitter || servesParent) return;
    state.stopEmitting = false;
    state.playing = true;
    // Stop sets needRestart. Without it, Play does not rewind and the system goes on from its
    // present time.
    if (state.needRestart) {
        // A prewarmed system gets no start delay here.
        if (!readOnlyState.prewarm) state.delayRemaining = readOnlyState.startDelay;
        state.time = 0;
        state.cycleCount = 0;
        state.proceduralBlocked = false;
        state.accumulatedDt = 0;
        state.emissionState = {};
    }
    // Cull empties the system and takes it off the list. `playing` stays true, because
    // stopEmitting was set to false above and Clear resets `playing` only after a stop.
    if (state.culled && CheckSupportsProcedural(*this)) {
        Cull();
    } else {
        AddToManager();
    }
}

void KParticleSystem::Stop() {
    // Only flags change here. The system stays on the list and `playing` stays true, so that
    // living particles can finish. needRestart makes the next Play begin a new cycle.
    state.needRestart = state.stopEmitting = true;
}

void KParticleSystem::Clear(bool updateBounds) {
    particles.array_resize(0);
    stagingParticles.array_resize(0);
    state.emitReplay.clear();
    // After a stop nothing can follow the removed particles, so the system ends. A system that
    // still emits stays on the list and fills again.
    if (state.stopEmitting) {
        state.playing = false;
        RemoveFromManager();
    }
    // Cull passes false and so skips the work on bounds and on the second update step.
    if (!updateBounds) return;
    UpdateBounds(*this, particles);
    Update2(*this);
}

void KParticleSystem::Cull() {
    state.culled = true;
    Clear(false);
    // Needed in addition to Clear, which leaves a system on the list while it still emits.
    RemoveFromManager();
}

void KParticleSystem::KeepUpdating() {
    state.playing = state.stopEmitting = true;
    AddToManager();
}

void KParticleSystem::GetNumTiles(int& x, int& y) const {
    // Without the module the whole picture counts as one tile.
    x = y = 1;
    if (uvModule.enabled) uvModule.GetNumTiles(x, y);
}

void KParticleSystem::SetUsesRotationalSpeed() {
    // New particles wait in stagingParticles before they join `particles`, so both sets must carry
    // the same optional data.
    for (ParticleSystemParticles* set : {&particles, &stagingParticles}) {
        if (!set->usesRotationalSpeed) set->SetUsesRotationalSpeed();
    }
}

void KParticleSystem::SetUsesEmitAccumulator(int count) {
    particles.SetUsesEmitAccumulator(count);
    stagingParticles.SetUsesEmitAccumulator(count);
}

void KParticleSystem::AddToManager() {
    gParticleSystemManager.Add(this);
}

// Takes the system off the manager's list. Also forgets the sub-emitters that were found for this frame,
// because they may be gone when the system is added again.
void KParticleSystem::RemoveFromManager() {
    gParticleSystemManager.Remove(this);
    state.isFollowed = false;
    state.ClearSubEmitterCommandBuffer();
}

// ---- Groups of nested particle systems

namespace {

template <class Visit>
void forChildSystems(const KParticleSystem& system, Visit visit) {
    for (Node* child : system.getChildren()) {
        if (auto* const below = dynamic_cast<KParticleSystem*>(child)) visit(*below);
    }
}

template <class Visit>
void forTree(KParticleSystem& system, const Visit& visit) {
    visit(system);
    forChildSystems(system, [&](KParticleSystem& child) { forTree(child, visit); });
}

}  // namespace

void KParticleSystem::AwakeFromLoadTree() {
    if (!isVisible()) return;
    AwakeFromLoad();
    // forTree would also visit the systems below a hidden one. The recursion is therefore written
    // out, so that the check above can end a whole branch.
    forChildSystems(*this, [](KParticleSystem& child) { child.AwakeFromLoadTree(); });
}

void KParticleSystem::PlayTree() {
    forTree(*this, [](KParticleSystem& system) { system.Play(); });
}

void KParticleSystem::StopTree() {
    forTree(*this, [](KParticleSystem& system) { system.Stop(); });
}

void KParticleSystem::ClearTree() {
    forTree(*this, [](KParticleSystem& system) { system.Clear(true); });
}

void KParticleSystem::StopAndClearTree() {
    forTree(*this, [](KParticleSystem& system) {
        // Stop must come first: Clear resets `playing` and leaves the manager's list only if
        // stopEmitting is already set.
        system.Stop();
        system.Clear(true);
    });
}

void KParticleSystem::ClearAndPlayTree() {
    forTree(*this, [](KParticleSystem& system) {
        system.Clear(true);
        // AwakeFromLoad calls Play only if playOnAwake is set. The setting is switched on for this
        // one call and then restored, so every system of the tree is told to play while its saved
        // setting stays as it was.
        const bool setting = std::exchange(system.readOnlyState.playOnAwake, true);
        system.AwakeFromLoad();
        system.readOnlyState.playOnAwake = setting;
    });
}

void KParticleSystem::PauseTree() {
    // Particles, time and `playing` are kept, so ResumeTree can continue from the same state just
    // by adding the systems again.
    forTree(*this, [](KParticleSystem& system) { system.RemoveFromManager(); });
}

void KParticleSystem::ResumeTree() {
    forTree(*this, [](KParticleSystem& system) { system.AddToManager(); });
}

KParticleSystem* KParticleSystem::FindGroupRoot() {
    // Never returns null: a system whose direct parent is no particle system is its own root.
    KParticleSystem* root = this;
    while (auto* const above = dynamic_cast<KParticleSystem*>(root->getParent())) root = above;
    return root;
}

void KParticleSystem::triggerLumoraTimelineEvent(int event) {
    // The event acts on the whole group, whichever of its systems receives it. Other numbers are
    // ignored.
    switch (event) {
        case 1:
            return ClearAndPlayGroup();
        case 2:
            return ClearGroup();
        case 3:
            return PauseGroup();
        case 4:
            return ResumeGroup();
    }
}

// ---- The picture that particles show

KQV_PARTICLEQUAD_VERTEX_INFO KQV_PARTICLEQUAD_VERTEX_INFO::Create(const Texture* texture, const Rect& rect,
                                                                  bool rotated, Vec2 offset,
                                                                  Size untrimmedSize) {
    const Size whole = texture ? texture->getContentSize() : rect.size;
    // A rotated picture lies in the texture with its sides swapped. With a texture of 100 by 100,
    // a rect at (10, 0) of size 30 by 20 covers 20 by 30 there: left 0.1, right 0.3, top 0, bottom
    // 0.3. The picture's bottom left corner is then at (0.1, 0) and its bottom right corner at
    // (0.1, 0.3).
    const Size taken = rotated ? Size(rect.size.height, rect.size.width) : rect.size;
    const float left = rect.origin.x / whole.width, right = left + taken.width / whole.width;
    const float top = rect.origin.y / whole.height, bottom = top + taken.height / whole.height;

    KQV_PARTICLEQUAD_VERTEX_INFO info;
    info.bottomLeft = {left, rotated ? top : bottom};
    info.bottomRight = {rotated ? left : right, bottom};
    info.topLeft = {rotated ? right : left, top};
    info.topRight = {right, rotated ? bottom : top};

    // Gives the distance from the centre of the untrimmed picture to an edge, in units of half its
    // width. With an untrimmed width of 100, a rect width of 60 and an offset of 10, left is (30 -
    // 10) * 2 / 100 = 0.4 and right is 0.8. Heights are divided by the width too, which keeps the
    // proportions.
    const auto edge = [&](float side, float shift) {
        return static_cast<float>((side / 2.0 + shift) * 2 / untrimmedSize.width);
    };
    info.left = edge(rect.size.width, -offset.x);
    info.right = edge(rect.size.width, offset.x);
    info.bottom = edge(rect.size.height, -offset.y);
    info.top = edge(rect.size.height, offset.y);
    return info;
}

void KParticleSystem::setTexture(Texture* newTexture) {
    if (newTexture) {
        const Size size = newTexture->getContentSize();
        setTextureWithRect(newTexture, Rect({}, size), false, {}, size);
    } else {
        texture = nullptr;
    }
}

void KParticleSystem::setDisplayFrame(SpriteFrame* frame) {
    if (frame) {
        setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated(), frame->getOffset(),
                           frame->getOriginalSize());
    } else {
        texture = nullptr;
    }
}

void KParticleSystem::setTextureInternal(Texture* newTexture) {
    if (newTexture == texture) return;
    texture = newTexture;
    // A program state that was set earlier is kept.
    if (texture && !getProgramState()) setProgramState(GLProgramState::getStock());
    updateBlendFunc();
    uvModule.framesDirty = true;
}

void KParticleSystem::setTextureWithRect(Texture* newTexture, const Rect& rect, bool rotated, Vec2 offset,
                                         Size untrimmedSize) {
    // The texture must be in place before initTexCoordsWithRect, which divides by its size.
    // newTexture must not be null if a texture is already set.
    if (!texture || !newTexture->isSamePicture(*texture)) setTextureInternal(newTexture);
    // With a material file, the coordinates set by setMaterialFile must not be overwritten by
    // those of a frame.
    if (useMaterialFile) return;
    // Written with a negation so that a NaN counts as different.
    const auto differ = [](float a, float b) { return !(std::abs(a - b) < 1e-6f); };
    // A 64 by 64 picture, untrimmed and at the origin, gives false. One of 64 by 32 gives true,
    // because its sides differ.
    frameNeedsExtents = rotated || rect.origin != Vec2() || offset != Vec2() ||
                        differ(untrimmedSize.width, untrimmedSize.height) ||
                        differ(rect.size.width, untrimmedSize.width) ||
                        differ(rect.size.height, untrimmedSize.height);
    initTexCoordsWithRect(rect, rotated, offset, untrimmedSize);
}

void KParticleSystem::initTexCoordsWithRect(const Rect& rect, bool rotated, Vec2 offset, Size untrimmedSize) {
    vertexInfo = KQV_PARTICLEQUAD_VERTEX_INFO::Create(texture, rect, rotated, offset, untrimmedSize);
}

void KParticleSystem::setBlendFunc(BlendFunc blend) {
    if (blend == blendFunc) return;
    blendFunc = blend;
    updateBlendFunc();
}

void KParticleSystem::updateBlendFunc() {
    // Without a texture nothing can be decided yet. setTextureInternal calls this again when one
    // arrives.
    if (!texture) return;
    premultipliedAlpha = false;
    if (blendFunc != BlendFunc::premultiplied) return;
    if (texture->hasPremultipliedAlpha()) {
        premultipliedAlpha = true;
    } else {
        // Premultiplied blending would be wrong for colours that are not multiplied by their
        // alpha. The stored value itself changes, so getBlendFunc then returns `straight`.
        blendFunc = BlendFunc::straight;
    }
}

void KParticleSystem::setMaterialFile(const std::string& file) {
    materialFile = file;
    material = Material::create(file);
    if (!material || !useMaterialFile) return;
    frameNeedsExtents = false;
    // topLeft and the four edge distances are not assigned below, so they keep the values of this
    // reset.
    vertexInfo = {};
    vertexInfo.bottomLeft = {0, 1};
    vertexInfo.bottomRight = {1, 1};
    vertexInfo.topRight = {1, 0};
}

// ---- Drawing

void KParticleSystem::allocMemory(int count) {
    if (count <= static_cast<int>(quads.size())) return;
    try {
        // The array only grows here, and the old quads are not kept.
        quads.assign(static_cast<size_t>(count), {});
    } catch (const std::bad_alloc&) {
        quads = {};
    }
}

// Sets the bursts. Also makes room for the particles of the first cycle, so that memory need not grow while
// the effect begins.
void KParticleSystem::setEmissionModuleBurstData(const EmissionData& value) {
    ParticleSystemEmissionData& emission = emissionModule.data;
    TransferEmissionFromData(emission, value);
    // Estimates how many particles live at once. A longest lifetime of 2 and a highest rate of 50
    // give 100, and a burst of 30 raises this to 130. If maxNumParticles is 120, room is made for
    // at most 120. The clamp comes before the conversion, because a float too large for int has no
    // defined result.
    const float steady = CurveGetMaxValue(initialModule.startLifetime) * CurveGetMaxValue(emission.rate);
    int estimate = static_cast<int>(std::clamp(steady, 0.0f, static_cast<float>(maxQuadsInCommand)));
    for (size_t i = 0; i < emission.m_BurstCount; ++i) estimate += emission.burstParticleCounts[i];
    allocMemory(std::min({estimate, initialModule.maxNumParticles, maxQuadsInCommand}));
}

void KParticleSystem::draw(Renderer* target, const Mat4& transform, uint32_t flags) {
    if (useMaterialFile) {
        customCommand_.init(getGlobalZOrder());
        // The function runs when the renderer executes the command, so this node must still exist
        // then.
        customCommand_.function = [this] { onDraw(); };
        target->addCommand(&customCommand_);
        return;
    }
    SyncJobs();  // calls Update2 for all systems, which may add particles
    const int count = static_cast<int>(particles.array_size());
    if (!texture || count == 0) return;
    allocMemory(count);
    // allocMemory leaves the array empty when memory runs out. The system is then not drawn in
    // this frame.
    if (quads.empty()) return;
    renderer.Render(this, quads.data(), transform);
    // Render has already received the transform, so the command gets a default matrix. Passing the
    // transform here as well would apply it twice.
    quadCommand_.init(getGlobalZOrder(), texture, getProgramState(), blendFunc, quads.data(), count, Mat4(),
                      flags);
    target->addCommand(&quadCommand_);
}

void KParticleSystem::onDraw() {
    if (!material || !material->getTechnique() || material->getTechnique()->getPasses().empty()) return;
    // Only the first pass of the technique is drawn.
    const Pass* const pass = material->getTechnique()->getPasses().front();
    GLProgramState* const programState = pass->getProgramState();
    if (!programState) return;
    // The program gets no transformation, because the vertices are already in world coordinates.
    programState->getProgram()->use();
    programState->getProgram()->setBuiltinUniforms(Mat4());
    programState->applyUniforms();
    pass->bind();
    // draw returns before allocMemory on this path, so there is no quad array to pass.
    renderer.Render(this, nullptr, getModelViewTransform());
}

}  // namespace KQV
