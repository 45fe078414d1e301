/*
 * Limits the settings, works out the scale of the effect, advances a running system's clock, hands
 * out seeds and builds the matrices between the emitter's space and the world. `Tick` reads the
 * settings and changes only the run-time state. The seeds come from one counter for the whole
 * program.
 */
#include "kparticle/ParticleSystemState.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "kparticle/Matrix3x3f.h"
#include "kparticle/Rand.h"
#include "kparticle/SimulationSpace.h"
#include "kparticle/VectorMath.h"

using namespace engine;

namespace KQV {

// ---- Settings

void ParticleSystemReadOnlyState::CheckConsistency() {
    lengthInSec = std::clamp(lengthInSec, 0.1f, 100000.0f);
    startDelay = std::max(startDelay, 0.0f);
    speed = std::max(speed, 0.0f);
}

float ParticleSystemReadOnlyState::GetRenderScale() const {
    return renderScale * Director::getInstance()->getContentScaleFactor();
}

void ParticleSystemReadOnlyState::SetGlobalScale(const Node* node, const Mat4& world) {
    const Vec3 own(node->getScaleX(), node->getScaleY(), node->getScaleZ());
    if (scalingMode == None) {
        globalScale = {1, 1, 1};
    } else if (scalingMode == Local) {
        globalScale = own;
    } else if (scalingMode == Hierarchy) {
        // `world` is the parent's matrix times the node's own, so multiplying by the inverse of
        // the own one leaves the parent's. A parent scaled by 2 and a node scaled by 3 give 6,
        // before the render scale.
        Mat4 toParent;
        node->getNodeToParentTransform().inverse(toParent);
        Vec3 above, translation;
        Quaternion rotation;
        (world * toParent).decompose(above, rotation, translation);
        globalScale = Multiply(above, own);
    }
    // The scale is positive, because the node's matrix mirrors already.
    globalScale =
        Vec3(std::abs(globalScale.x), std::abs(globalScale.y), std::abs(globalScale.z)) * GetRenderScale();
}

// ---- Run-time state

void ParticleSystemState::Tick(const ParticleSystemReadOnlyState& settings, float dt) {
    time += dt;
    for (SubEmitterEmitCommand& command : subEmitCommands.commands) command.timeAlive += dt;
    if (!settings.looping) {
        time = std::min(time, settings.lengthInSec);
    } else if (time > settings.lengthInSec) {
        // Keeps the remainder, so that loops do not drift: with a length of 5, a time of 5.02
        // becomes 0.02. One call ends at most one cycle.
        time -= settings.lengthInSec;
        ++cycleCount;
    }
}

void ParticleSystemState::ClearSubEmitters() {
    birthSubEmitters.clear();
    collisionSubEmitters.clear();
    deathSubEmitters.clear();
}

void ParticleSystemState::ClearSubEmitterCommandBuffer() {
    ClearSubEmitters();
    subEmitCommands = {};
}

// ---- Seeds for random numbers

namespace {

constexpr uint32_t firstSeed = 4919;
uint32_t randomSeed = firstSeed;

}  // namespace

uint32_t GetGlobalRandomSeed() {
    // Counts first, so the first seed after a reset is 4920.
    return ++randomSeed;
}

void ResetGlobalRandomSeed() {
    randomSeed = firstSeed;
}

// ---- Conversions between the emitter's space and the world

bool GetTransformationMatrix(Mat4& matrix, bool wanted, bool given, const Mat4& localToWorld) {
    Mat4 back;
    return GetTransformationMatrices(matrix, back, wanted, given, localToWorld);
}

// True stands for the world, false for the emitter's space. `localToWorld` must not be one of the
// two outputs, because they are reset before it is read.
bool GetTransformationMatrices(Mat4& matrix, Mat4& back, bool wanted, bool given, const Mat4& localToWorld) {
    matrix = back = {};
    if (wanted == given) return false;
    matrix = localToWorld;
    InvertMatrix4x4_General3D(localToWorld.m.data(), back.m.data());
    if (!wanted) std::swap(matrix, back);
    return true;
}

}  // namespace KQV
