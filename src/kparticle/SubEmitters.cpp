// Systems that emit at the particles of their parent system.

#include <algorithm>
#include <cmath>

#include "engine/scene/Director.h"
#include "kparticle/KParticleSystem.h"
#include "kparticle/Matrix3x3f.h"
#include "kparticle/VectorMath.h"

using namespace engine;

namespace KQV {

namespace {

// Looks at direct children and keeps their order. The cast gives null for nodes that are not
// particle systems, which are passed over.
std::vector<KParticleSystem*> findSubEmitters(const KParticleSystem& system) {
    std::vector<KParticleSystem*> found;
    for (Node* child : system.getChildren()) {
        auto* const below = dynamic_cast<KParticleSystem*>(child);
        if (below && below->subEmitterModule.enabled) found.push_back(below);
    }
    return found;
}

// Gathers the values of one particle from the separate arrays, as the UpdateSingle functions
// called by inheritedFrom take a single particle.
ParticleSystemParticle particleAt(const ParticleSystemParticles& particles, size_t index) {
    ParticleSystemParticle particle;
    particle.velocity = particles.velocity[index];
    particle.animatedVelocity = particles.animatedVelocity[index];
    // The array of axes is read only if the system uses it; otherwise the z axis stands in, as in
    // the defaults of SubEmitterInheritValues.
    particle.axisOfRotation = particles.usesAxisOfRotation ? particles.axisOfRotation[index] : Vec3(0, 0, 1);
    particle.rotation = particles.rotation[index];
    particle.size = particles.size[index];
    particle.color = particles.color[index];
    particle.randomSeed = particles.randomSeed[index];
    particle.lifetime = particles.lifetime[index];
    particle.startLifetime = particles.startLifetime[index];
    return particle;
}

// Values whose flag is not set keep their defaults. Colour and size start from the particle's base
// value and then pass through the parent's modules, so that the child takes over what the particle
// looks like at this moment.
SubEmitterInheritValues inheritedFrom(const KParticleSystem& parent, const ParticleSystemParticle& particle,
                                      uint32_t flags, float t) {
    const ParticleSystemReadOnlyState& settings = parent.readOnlyState;
    SubEmitterInheritValues values;
    if (flags & InheritColor) {
        values.color = particle.color;
        if (parent.colorModule.enabled) parent.colorModule.UpdateSingle(particle, values.color);
        if (parent.colorBySpeedModule.enabled)
            parent.colorBySpeedModule.UpdateSingle(settings, particle, values.color);
    }
    if (flags & InheritSize) {
        const float scale = settings.GetRenderScale();
        // Takes the render scale out again: a size of 6 at scale 2 gives 3. A scale of 0 would
        // otherwise mean a division by zero.
        values.size = scale == 0 ? 0 : particle.size / scale;
        if (parent.sizeModule.enabled) parent.sizeModule.UpdateSingle(particle, false, values.size);
        if (parent.sizeBySpeedModule.enabled)
            parent.sizeBySpeedModule.UpdateSingle(settings, particle, false, values.size);
    }
    if (flags & InheritRotation) {
        values.rotation = particle.rotation;
        values.axisOfRotation = particle.axisOfRotation;
    }
    // This is the time the particle has left, since `lifetime` counts down.
    if (flags & InheritLifetime) values.lifetime = particle.lifetime;
    if (flags & InheritDuration) values.duration = t;
    return values;
}

// Returns the matrix of an emitter at `position` that looks along the velocity.
Mat4 emissionMatrix(Vec3 position, Vec3 velocity) {
    const Vec3 direction = NormalizeSafe(velocity);
    // The up vector must not be parallel to the direction, or it would not define a rotation.
    // Along x it is the z axis; along z it has turned into the y axis.
    const Vec3 up = LerpV({0, 0, 1}, {0, 1, 0}, std::abs(direction.z));
    Matrix3x3f turn;
    // Without a usable direction the emitter is placed but not turned.
    if (!LookRotationToMatrix(direction, up, turn)) turn.SetIdentity();
    Mat4 matrix;
    converterMatrix(matrix, turn);
    matrix.m[12] = position.x;
    matrix.m[13] = position.y;
    matrix.m[14] = position.z;
    return matrix;
}

}  // namespace

// Finds the sub-emitters among the system's children. This is done in every frame, so that nobody has to
// report changes of the children.
void KParticleSystem::SetupSubEmitters(KParticleSystem& system) {
    ParticleSystemState& state = system.state;
    state.ClearSubEmitters();
    // Stays off unless a visible sub-emitter is found, and the other functions then skip the
    // sub-emitters altogether.
    system.subModule.enabled = false;
    for (KParticleSystem* child : findSubEmitters(system)) {
        if (!child->isVisible()) continue;
        system.subModule.enabled = true;
        const int32_t type = child->subEmitterModule.subEmitterType;
        // The type is a plain number in the child's settings, so values outside the enum have to
        // be left out before a list is chosen.
        if (type < Birth || type > Death) continue;

        const ParticleSystemReadOnlyState& settings = child->readOnlyState;
        auto& list = type == Birth       ? state.birthSubEmitters
                     : type == Collision ? state.collisionSubEmitters
                                         : state.deathSubEmitters;
        // A looping sub-emitter gets the largest float as its length, so the test against
        // `activeLength` in SubModule::Update does not end its emission.
        list.push_back({child->emissionModule.data, settings.startDelay,
                        settings.looping ? std::numeric_limits<float>::max() : settings.lengthInSec,
                        child->subEmitterModule.inheritFlags, child});
        // Turns off the child's own emission; its particles now come through Emit. In
        // BeginUpdateAll this happens before the first Update1, so the child does not emit by
        // itself in this frame.
        child->state.stopEmitting = child->state.proceduralBlocked = child->state.isSubEmitter = true;
        // The manager does not update the position of an idle child.
        if (child->managerIndex < 0) child->UpdateTransform();
    }
}

// Lets sub-emitters emit at living particles. Only the first two sub-emitters can do so, because a particle
// has no accumulators for more.
void SubModule::Update(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                       ParticleSystemParticles& particles, size_t first, size_t end, float dt) {
    const int served =
        std::min(static_cast<int>(state.birthSubEmitters.size()), particles.numEmitAccumulators);
    for (int i = 0; i < served; ++i) {
        const ParticleSystemSubEmitterData& subEmitter = state.birthSubEmitters[static_cast<size_t>(i)];
        for (size_t j = first; j < end; ++j) {
            // The particle has already been aged by `dt`, so this is its age at the start of the
            // step: 5 - 4 - 0.02 = 0.98.
            const float age = std::max(particles.startLifetime[j] - particles.lifetime[j] - dt, 0.0f);
            // The step on the sub-emitter's own clock. With age 0.98, a delay of 0.99 and dt =
            // 0.02 it runs from -0.01 to 0.01, and the emission covers the last 0.01 seconds. This
            // `end` hides the parameter within the body; the loop condition still uses the
            // parameter.
            const float begin = age - subEmitter.startDelay, end = begin + dt;
            if (end < 0 || begin >= subEmitter.activeLength) continue;
            // `begin` is below 0 when the start delay ends within the step.
            const float t = std::max(begin, 0.0f);
            // The accumulator belongs to the pair of particle and sub-emitter and is written back
            // below even if nothing was emitted. Otherwise a rate of less than one particle per
            // step would lose its fractions.
            ParticleSystemEmissionState emissionState{0, particles.emitAccumulator[i][j]};
            RecordEmit(emissionState, subEmitter, settings, state, particles, Birth, i, j, t, end - t,
                       subEmitter.activeLength);
            particles.emitAccumulator[i][j] = emissionState.toEmitAccumulator;
        }
    }
}

// Works out how many particles the sub-emitter emits at one particle of the parent, then emits or
// records them. `emissionState` is handed on to the emission even when the amount is 0, so the
// caller can keep what has accumulated.
void RecordEmit(ParticleSystemEmissionState& emissionState, const ParticleSystemSubEmitterData& subEmitter,
                const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                const ParticleSystemParticles& particles, ParticleSystemSubType type, int subIndex,
                size_t index, float t, float dt, float length) {
    Vec3 position, velocity;
    CalculatePositionAndVelocity(position, velocity, settings, state, particles, index);
    uint64_t continuous = 0;
    const uint64_t amount =
        KParticleSystem::EmitFromData(settings, emissionState, continuous, subEmitter.emissionData, velocity,
                                      t, std::min(length, t + dt), dt, length);
    if (amount == 0) return;

    SubEmitterInheritValues values;
    if (subEmitter.inheritFlags != 0)
        values = inheritedFrom(*state.owner, particleAt(particles, index), subEmitter.inheritFlags, t);
    if (!state.deferSubEmits) {
        // Staging leaves the child's live list alone until AddStagingBuffer merges the new
        // particles.
        KParticleSystem::Emit(*subEmitter.emitter,
                              {emissionState, position, velocity, values, type, subIndex,
                               static_cast<int32_t>(amount), static_cast<int32_t>(continuous), dt, t, 0},
                              EmitModeStaging);
    } else if (!state.subEmitCommands.isFull()) {
        state.subEmitCommands.AddCommand(emissionState, position, velocity, values, type, subIndex,
                                         static_cast<int>(amount), static_cast<int>(continuous), t, dt);
    }
}

// Starts the particles of one command in the sub-emitter `system`. The command is in world space,
// so for a system that moves with its transform both matrix and velocity are converted first; its
// worldToLocal must therefore be up to date.
void KParticleSystem::Emit(KParticleSystem& system, const SubEmitterEmitCommand& command,
                           ParticleSystemEmitMode mode) {
    if (command.amount < 1) return;
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    ParticleSystemState& state = system.state;
    Mat4 matrix = emissionMatrix(command.position, command.velocity);
    Vec3 velocity = command.velocity;
    if (settings.moveWithTransform) {
        MultiplyMatrices3x4(state.worldToLocal, matrix, matrix);
        velocity = state.worldToLocal.transformDirection(velocity);
    }
    // Brings the time into the loop: 7 seconds with a length of 5 become 2.
    const float t = settings.looping ? std::fmod(command.t, settings.lengthInSec) : command.t;
    ParticleSystemParticles& particles = mode == EmitModeDirect ? system.particles : system.stagingParticles;

    system.initialModule.SetInheritedParams(command.inheritValues);
    const size_t first = AddNewParticles(system, particles, static_cast<uint64_t>(command.amount));
    StartModules(system, command.emissionState, velocity, matrix, particles, first, command.dt, t,
                 static_cast<uint64_t>(command.numContinuous), 0);
    // Back to the defaults, so that the next particles do not inherit from this parent.
    system.initialModule.SetInheritedParams({});

    if (first == 0) {
        // An idle child has to be started to be simulated at all. With `stopEmitting` set,
        // EndUpdateAll removes it once it is empty. `first` is also 0 when just the chosen list
        // was empty, so systems that already play get here too.
        state.playing = state.stopEmitting = true;
        system.AddToManager();
    }
    const float frame = Director::getInstance()->getDeltaTime();
    // With a frame time of 0 the loop below would not end.
    if (frame <= 0.0001f) return;
    // Makes up for whole frames since the recording, for the new particles alone: 0.05 seconds
    // with frames of 0.02 make two steps, and the rest is dropped. For a command with timeAlive 0
    // nothing happens.
    for (float late = command.timeAlive; late >= frame; late -= frame)
        UpdateModulesIncremental(system, particles, first, frame);
}

void KParticleSystem::PlaybackSubEmitterCommandBuffer(KParticleSystem& system) {
    std::vector<KParticleSystem*> children[Death + 1];
    for (KParticleSystem* child : findSubEmitters(system)) {
        const int32_t type = child->subEmitterModule.subEmitterType;
        if (type >= Birth && type <= Death) children[type].push_back(child);
    }
    auto& commands = system.state.subEmitCommands.commands;
    for (const SubEmitterEmitCommand& command : commands) {
        const auto& list = children[command.subType];
        const auto index = static_cast<size_t>(command.subIndex);
        // The children are looked up again here, so a recorded index may be past the end of the
        // list. Such a command is dropped.
        if (index < list.size()) Emit(*list[index], command, EmitModeDirect);
    }
    commands.clear();
}

void ParticleSystemSubEmitCmdBuffer::AddCommand(const ParticleSystemEmissionState& emissionState,
                                                Vec3 position, Vec3 velocity,
                                                const SubEmitterInheritValues& inheritValues,
                                                ParticleSystemSubType subType, int subIndex, int amount,
                                                int numContinuous, float t, float dt) {
    // `dt` and `t` change places here: the parameters end with `t, dt`, but the struct holds `dt`
    // first. Both are floats, so the compiler would not report a mix-up.
    commands.push_back({emissionState, position, velocity, inheritValues, subType, subIndex, amount,
                        numContinuous, dt, t, 0});
}

bool IsUsingSubEmitter(const KParticleSystem* system) {
    return system != nullptr;
}

}  // namespace KQV
