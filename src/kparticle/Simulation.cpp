// Advances particle systems. BeginUpdateAll and EndUpdateAll do this for all systems in each frame; the other
// functions are steps for a single system.

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/Component.h"
#include "engine/scene/Director.h"
#include "kparticle/KParticleSystem.h"
#include "kparticle/ParticleSystemManager.h"
#include "kparticle/Rand.h"
#include "kparticle/Transform.h"
#include "kparticle/VectorMath.h"

using namespace engine;

namespace KQV {

namespace {

// Update1 gives up on steps shorter than this many seconds, and Update0 does not divide by such a
// time when it measures the emitter's velocity.
constexpr float shortestStep = 0.00001f;
// Compared with the plain frame time, before the speed is applied. In a shorter frame Update0
// keeps the old emitter velocity and SyncJobs leaves the jobs pending.
constexpr float shortestFrame = 0.0001f;
// How many seconds are simulated in one frame at most, after the frame's time was multiplied by the system's
// speed. A damaged file may ask for any speed, and without this limit the frame might never end.
constexpr float longestFrame = 5;
// A fixed offset to the particle's own seed, so the same seed and the same `t` give the same start
// speed whenever startVelocity is called.
constexpr uint32_t startSpeedSeed = 2527743459u;

float frameTime() {
    return Director::getInstance()->getDeltaTime();
}

// Returns how many seconds a system lives through in a frame of `dt` seconds.
float simulatedTime(const KParticleSystem& system, float dt) {
    // A negative speed counts as 0. For dt = 0.016, speed 2 gives 0.032 seconds, while speed 1000
    // would give 16 and is cut to 5.
    return std::min(std::max(system.readOnlyState.speed, 0.0f) * dt, longestFrame);
}

// Returns the velocity at which a new particle starts. The modules have only set its direction; its speed is
// applied here.
Vec3 startVelocity(const KParticleSystem& system, const ParticleSystemParticles& particles, size_t i,
                   float t) {
    const float random = Rand(particles.randomSeed[i] + startSpeedSeed).GetFloat();
    // The curve is read at the fraction of the system's duration that has passed: t = 1 of 4
    // seconds reads it at 0.25.
    const float speed =
        Evaluate(system.initialModule.startSpeed, t / system.readOnlyState.lengthInSec, random);
    // `velocity[i]` must still be the bare direction. Once a caller has stored the result there, a
    // second call would multiply the speed in again.
    return Multiply(particles.velocity[i] * speed, system.readOnlyState.globalScale);
}

// Particles of a system that moves with its transform are kept in the emitter's own space, and
// CalculatePositionAndVelocity converts them to the world when needed. Hence localToWorld is not
// applied to them at the start.
Mat4 startMatrix(const KParticleSystem& system) {
    return system.readOnlyState.moveWithTransform ? Mat4() : system.state.localToWorld;
}

}  // namespace

// ---- One frame for all systems. The list of systems may grow meanwhile, because systems make their
// sub-emitters emit.

void KParticleSystem::BeginUpdateAll() {
    const float dt = frameTime();
    const auto& systems = gParticleSystemManager.systems;
    // The index stays valid when the list grows, and since size() is read again in each pass,
    // systems appended meanwhile get their turn too.
    for (size_t i = 0; i < systems.size(); ++i) {
        // With this flag off, RecordEmit calls Emit at once and the new particles go to the
        // sub-emitter's staging list. With it on, they would be recorded as commands for Update2.
        systems[i]->state.deferSubEmits = false;
        Update0(*systems[i], dt);
    }
    gParticleSystemManager.jobsPending = true;
    // This must be a second loop. A system's Update1 may emit into a child, which needs the
    // child's matrices of this frame and the lists that Update0 has built.
    for (size_t i = 0; i < systems.size(); ++i) Update1(*systems[i], systems[i]->particles, dt, false, false);
}

// Finishes the frame that BeginUpdateAll started. The flag makes a second call in the same frame
// harmless. In a frame below `shortestFrame` the flag stays set, so the work waits for a later
// call.
void KParticleSystem::SyncJobs() {
    if (!gParticleSystemManager.jobsPending || frameTime() < shortestFrame) return;
    const auto& systems = gParticleSystemManager.systems;
    for (size_t i = 0; i < systems.size(); ++i) Update2(*systems[i]);
    gParticleSystemManager.jobsPending = false;
}

// SyncJobs has to come first, because its Update2 merges staged particles into the live ones. A
// sub-emitter whose first particles are still staged would otherwise look empty and be removed.
void KParticleSystem::EndUpdateAll() {
    SyncJobs();
    const auto& systems = gParticleSystemManager.systems;
    for (size_t i = 0; i < systems.size();) {
        KParticleSystem& system = *systems[i];
        // An empty system that may still emit stays in the list; it is taken out when it has also
        // stopped emitting.
        if (system.particles.array_size() == 0 && system.state.playing && system.state.stopEmitting) {
            system.state.playing = false;
            system.RemoveFromManager();  // moves the last system to index i
        } else {
            ++i;
        }
    }
}

// ---- One system: where it is

void KParticleSystem::UpdateTransform() {
    readOnlyState.SetGlobalScale(this, Transform::GetLocalToWorldMatrix(this));
    state.localToWorld = Transform::GetLocalToWorldMatrixNoScale(this);
    // Has to follow the update of localToWorld. Emit uses this inverse to bring a parent's
    // position and velocity, which are given in world space, into the space of a system that moves
    // with its transform.
    state.localToWorld.inverse(state.worldToLocal);
    state.emitterScale = readOnlyState.globalScale;
}

void KParticleSystem::Update0(KParticleSystem& system, float dt) {
    ParticleSystemState& state = system.state;
    const auto& m = state.localToWorld.m;
    // A real copy is needed, because `m` refers to the matrix that UpdateTransform overwrites in
    // the next line. Elements 12 to 14 are the translation.
    const Vec3 before(m[12], m[13], m[14]);
    system.UpdateTransform();
    // Where the system was before it was added or while it was paused says nothing about its velocity.
    const bool wasFollowed = std::exchange(state.isFollowed, true);
    if (dt > shortestFrame && state.playing) {
        // Measured in the system's own time, as particles that take over this velocity live in it.
        const float time = simulatedTime(system, dt);
        const bool still = system.readOnlyState.moveWithTransform || !wasFollowed || time < shortestStep;
        // A move of 2 units in a frame of 0.02 seconds gives 100 units per second at speed 1, but
        // 50 at speed 2, where the particles live through 0.04 seconds. A system that moves with
        // its transform gets 0, as its particles follow it anyway.
        state.emitterVelocity = still ? Vec3() : (Transform::GetPosition(&system) - before) * (1 / time);
    }
    // Particles staged since the last merge join the live ones here, so that they take part in
    // this frame's steps.
    AddStagingBuffer(system);
    if (system.rotationModule.enabled || system.rotationBySpeedModule.enabled)
        system.SetUsesRotationalSpeed();
    // Must precede the next check, because it rebuilds both `subModule.enabled` and the list of
    // birth sub-emitters, whose size sets the number of accumulators requested per particle.
    SetupSubEmitters(system);
    if (system.subModule.enabled && !state.birthSubEmitters.empty())
        system.SetUsesEmitAccumulator(static_cast<int>(state.birthSubEmitters.size()));
    // The caches requested here and for the external forces are given back in Update2, so both
    // calls belong to the same frame.
    if (system.collisionModule.enabled) system.collisionModule.AllocateAndCache(system.readOnlyState, state);
    if (system.externalForcesModule.enabled)
        system.externalForcesModule.AllocateAndCache(system.readOnlyState, state);
}

// ---- One system: steps in time

void KParticleSystem::Update1(KParticleSystem& system, ParticleSystemParticles& particles, float dt,
                              bool fixedStep, bool procedural) {
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    ParticleSystemState& state = system.state;
    const float scaled = simulatedTime(system, dt);
    float step = scaled;
    if (fixedStep) {
        // The step is the unscaled frame time, and the speed shows in the number of steps: at
        // speed 2, a frame of 0.02 seconds adds 0.04 and makes two steps of 0.02.
        step = frameTime();
    } else if (scaled > longestStep) {
        // Splits the time into equal steps that do not exceed `longestStep`. For 2.5 times that
        // length, ceil gives 3 steps of about 0.83 times the length, rather than two full steps
        // and a short rest.
        step = scaled / std::ceil(scaled / longestStep);
    }
    // Written as a negation so that NaN, which fails every comparison, also returns here. A step
    // of 0 must not get through either, since the loop in Update1Incremental would not end.
    if (!(step >= shortestStep)) return;

    if (state.playing) {
        state.accumulatedDt += scaled;
        // If the system emits by distance, the new particles are spread over the way that it travels in the
        // whole frame.
        if (system.GetIsDistanceEmitter() && !state.stopEmitting && state.delayRemaining <= 0) {
            const float sum = state.accumulatedDt + state.time;
            // The system's time at the end of the frame. With time 4.9, length 5 and 0.2 seconds
            // to go, a looping system arrives at 0.1, while another one stays at 5.
            const float end =
                settings.looping ? std::fmod(sum, settings.lengthInSec) : std::min(sum, settings.lengthInSec);
            uint64_t continuous = 0;
            const uint64_t amount = EmitFromModules(system, continuous, state.time, end, scaled);
            StartParticles(system, particles, end, scaled, 0, continuous, amount);
        }
        Update1Incremental(system, particles, 0, step, procedural);
        // In procedural mode the steps above have only logged and aged the emissions. The
        // particles themselves are built from that log once per frame, here.
        if (procedural) UpdateProcedural(system, particles);
    }
    // Also done while the system is paused, as long as the step is long enough.
    UpdateBounds(system, particles);
}

// Uses up `accumulatedDt` in whole steps and leaves the rest for the next frame: 0.05 seconds with
// a step of 0.02 make two steps and leave 0.01. In each step the existing particles are advanced
// before new ones are emitted, because StartModules already gives the new ones their own share of
// the step.
void KParticleSystem::Update1Incremental(KParticleSystem& system, ParticleSystemParticles& particles,
                                         size_t first, float step, bool procedural) {
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    ParticleSystemState& state = system.state;
    if (state.delayRemaining > 0) {
        // The old value is needed for both results. With a delay of 0.03 and 0.05 seconds waited,
        // 0.02 seconds are left to simulate and the delay is 0. With 0.01 waited, nothing is
        // simulated and a delay of 0.02 remains.
        const float waited = state.accumulatedDt;
        state.accumulatedDt = std::max(waited - state.delayRemaining, 0.0f);
        state.delayRemaining = std::max(state.delayRemaining - waited, 0.0f);
    }
    // The loop itself runs on `accumulatedDt`; this number serves to tell StartParticles how many
    // steps follow the one in which a particle is born.
    const int steps = static_cast<int>(state.accumulatedDt / step);
    for (int i = 0; state.accumulatedDt >= step; ++i) {
        const float t0 = state.time;
        state.Tick(settings, step);
        const float t1 = state.time;
        // Living particles go on after the end. Once they are gone, EndUpdateAll removes the
        // system, for which `stopEmitting` must be set.
        if (!settings.looping && t1 >= settings.lengthInSec) state.needRestart = state.stopEmitting = true;

        if (procedural) {
            // Ageing the log is enough, since UpdateProcedural works out positions and velocities
            // from the age.
            for (ParticleSystemEmitReplay& emission : state.emitReplay) emission.aliveTime += step;
        } else {
            UpdateModulesIncremental(system, particles, first, step);
        }
        // Systems that emit by distance are left out because Update1 has already emitted for the
        // whole frame.
        if (!system.GetIsDistanceEmitter() && !state.stopEmitting) {
            uint64_t continuous = 0;
            const uint64_t amount = EmitFromModules(system, continuous, t0, t1, step);
            if (procedural) {
                StartParticlesProcedural(system, t1, step, continuous, amount);
            } else {
                StartParticles(system, particles, t1, step, steps - i - 1, continuous, amount);
            }
        }
        state.accumulatedDt -= step;
        // Particles that a parent staged earlier in this frame join after the step and take part
        // in the steps that remain.
        AddStagingBuffer(system);
        // External forces need the present bounds in the next step.
        if (!procedural && state.accumulatedDt >= step && system.externalForcesModule.enabled)
            UpdateBounds(system, particles);
    }
}

// Appends the staged particles to the live ones. No check of the limit is needed, as
// AddNewParticles counts both lists. The live list has to be enlarged first, because the merge
// writes from index `count` on into existing elements. Emptying the staging list keeps the next
// call from adding the same particles again.
void KParticleSystem::AddStagingBuffer(KParticleSystem& system) {
    ParticleSystemParticles &live = system.particles, &staging = system.stagingParticles;
    if (staging.array_size() == 0) return;
    const size_t count = live.array_size();
    live.array_resize(count + staging.array_size());
    live.array_merge_preallocated(staging, count, live.usesAxisOfRotation, live.numEmitAccumulators > 0);
    staging.array_resize(0);
}

void KParticleSystem::Update2(KParticleSystem& system) {
    // Recorded commands have to be played before the next line clears the buffer. They put
    // particles straight into the children's live lists.
    if (!system.state.subEmitCommands.commands.empty()) PlaybackSubEmitterCommandBuffer(system);
    system.state.ClearSubEmitterCommandBuffer();
    system.collisionModule.FreeCache(system.state);
    system.externalForcesModule.FreeCache(system.state);
    // Catches what parents staged after this system had finished its own steps. EndUpdateAll
    // relies on this when it looks for empty systems.
    AddStagingBuffer(system);
}

// ---- New particles

uint64_t KParticleSystem::EmitFromModules(KParticleSystem& system, uint64_t& continuous, float t0, float t1,
                                          float dt) {
    // `continuous` is left as the caller set it, so callers start it at 0.
    if (!system.emissionModule.enabled) return 0;
    return EmitFromData(system.readOnlyState, system.state.emissionState, continuous,
                        system.emissionModule.data, system.state.emitterVelocity, t0, t1, dt,
                        system.readOnlyState.lengthInSec);
}

// Shared by a system's own emission and by RecordEmit, which passes a sub-emitter's data with the
// state of a parent particle. `continuous` receives how many of the returned particles are spread
// over the step; StartModules treats the others as born at its end.
uint64_t KParticleSystem::EmitFromData(const ParticleSystemReadOnlyState& settings,
                                       ParticleSystemEmissionState& emissionState, uint64_t& continuous,
                                       const ParticleSystemEmissionData& data, Vec3 velocity, float t0,
                                       float t1, float dt, float length) {
    uint64_t amount = 0;
    EmissionModule::Emit(settings, emissionState, amount, continuous, data, velocity, t0, t1, dt, length);
    return amount;
}

// Returns `count`, but at most the largest number of particles that the system may have. If that number is
// negative, there is no limit.
uint64_t KParticleSystem::LimitParticleCount(const KParticleSystem& system, uint64_t count) {
    // The conversion turns -1 into the largest 64-bit number, so that std::min returns `count`.
    // With a limit of 100, a count of 120 gives 100.
    return std::min(static_cast<uint64_t>(int64_t{system.initialModule.maxNumParticles}), count);
}

// Adds `amount` particles, or fewer if the system would then have more than `maxNumParticles`. Particles that
// wait in `stagingParticles` count as well.
size_t KParticleSystem::AddNewParticles(const KParticleSystem& system, ParticleSystemParticles& particles,
                                        uint64_t amount) {
    const size_t count = particles.array_size();
    // `particles` must be one of the system's two lists, or this unsigned subtraction is wrong.
    // What remains is the size of the other list.
    const size_t others = system.particles.array_size() + system.stagingParticles.array_size() - count;
    // With 80 live and 10 staged particles, a limit of 100 and 20 more to stage, the total of 110
    // is cut to 100 and the staging list grows to 20. The outer max keeps the subtraction from
    // wrapping around when the other list alone exceeds the limit.
    particles.array_resize(std::max(LimitParticleCount(system, others + count + amount), others) - others);
    // The resize can also shrink the list, if the limit is now below the number of particles. The
    // smaller value keeps the returned start index within the list.
    return std::min(count, particles.array_size());
}

void KParticleSystem::StartParticles(KParticleSystem& system, ParticleSystemParticles& particles, float t,
                                     float dt, int stepsLeft, uint64_t continuous, uint64_t amount) {
    if (amount == 0) return;
    // If there is no room, `first` equals the size of the list and the loops in StartModules have
    // nothing to do.
    const size_t first = AddNewParticles(system, particles, amount);
    StartModules(system, system.state.emissionState, system.state.emitterVelocity, startMatrix(system),
                 particles, first, dt, t, continuous, stepsLeft);
}

void KParticleSystem::StartModules(KParticleSystem& system, const ParticleSystemEmissionState& emissionState,
                                   Vec3 emitterVelocity, const Mat4& matrix,
                                   ParticleSystemParticles& particles, size_t first, float dt, float t,
                                   uint64_t continuous, int stepsLeft) {
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    ParticleSystemState& state = system.state;
    // Both Start calls must come before startVelocity, which reads the direction that they leave
    // in `velocity`.
    system.initialModule.Start(settings, state, particles, matrix, first, t);
    if (system.shapeModule.enabled) system.shapeModule.Start(settings, state, particles, matrix, first, t);

    size_t count = particles.array_size();
    // Added after the speed has been applied, so neither the start speed nor the global scale
    // changes it. It has to be in the same space as the particles, which is why Emit converts its
    // velocity first.
    const Vec3 inherited = emitterVelocity * system.initialModule.inheritVelocity;
    for (size_t i = first; i < count; ++i)
        particles.velocity[i] = startVelocity(system, particles, i, t) + inherited;

    // Continuously emitted particles are born all along the step, so they have already lived for a part of
    // it.
    for (size_t i = first; i < count;) {
        const size_t number = i - first;
        // With an accumulator of 0.5 and a spacing of 0.25, the first three particles get shares
        // of 0.125, 0.375 and 0.625 of the step. For a step of 0.02 seconds these are ages of
        // 0.0025, 0.0075 and 0.0125.
        const float due = emissionState.toEmitAccumulator + static_cast<float>(number);
        const float share =
            number < continuous ? std::clamp(due * emissionState.particleSpacing, 0.0f, 1.0f) : 0;
        const float age = share * dt;
        UpdateModulesPreSimulationIncremental(system, particles, i, i + 1, age);
        // The particle is moved back to where the emitter was when the particle was born.
        const float way = (share + static_cast<float>(stepsLeft)) * dt;
        // The emitter's matrix is that of the end of the frame, so the steps still to come count
        // too. At 10 units per second, with a step of 0.02, a share of 0.5 and one step left, the
        // particle goes back by 10 * 0.03 = 0.3 units.
        particles.position[i] = particles.position[i] - emitterVelocity * way;
        particles.lifetime[i] -= age;
        if (particles.lifetime[i] < 0) {
            // A particle may die within its first step, and its death sub-emitters still emit. The
            // last particle now sits at `i`, so the index must not advance.
            KillParticle(settings, state, particles, i, count);
            continue;
        }
        particles.position[i] += (particles.velocity[i] + particles.animatedVelocity[i]) * age;
        if (particles.usesRotationalSpeed) particles.rotation[i] += particles.rotationalSpeed[i] * age;
        // Runs after the lifetime was lowered by `age`, because SubModule::Update adds the same
        // time back to find the start of the interval.
        if (system.subModule.enabled) system.subModule.Update(settings, state, particles, i, i + 1, age);
        ++i;
    }
    // Cuts off the tail that KillParticle left behind; until here the list still has its old
    // length.
    particles.array_resize(count);
}

// ---- The modules, in the order in which they act

void KParticleSystem::UpdateModulesPreSimulationIncremental(KParticleSystem& system,
                                                            ParticleSystemParticles& particles, size_t first,
                                                            size_t end, float dt) {
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    const ParticleSystemState& state = system.state;
    // The parameter pack lets one helper serve modules whose Update takes a time and those whose
    // Update does not.
    const auto update = [&](auto& module, auto... time) {
        if (module.enabled) module.Update(settings, state, particles, first, end, time...);
    };
    system.initialModule.Update(settings, state, particles, first, end, dt);
    update(system.rotationModule);
    update(system.velocityModule);
    update(system.forceModule, dt);
    update(system.externalForcesModule, dt);
    // Comes after the forces, so that it works on the velocity they produce. The rotation by speed
    // follows last and sees the clamped result.
    update(system.clampVelocityModule, dt);
    update(system.rotationBySpeedModule);
}

// One full step for the particles from `first` on. The modules set the velocities,
// SimulateParticles ages and moves, and the sub-emitters come last, for the survivors. The size of
// the list may have shrunk in between, so it is read again afterwards.
void KParticleSystem::UpdateModulesIncremental(KParticleSystem& system, ParticleSystemParticles& particles,
                                               size_t first, float dt) {
    UpdateModulesPreSimulationIncremental(system, particles, first, particles.array_size(), dt);
    SimulateParticles(system.readOnlyState, system.state, particles, first, dt);
    UpdateModulesPostSimulationIncremental(system, particles, first, dt);
}

void KParticleSystem::UpdateModulesPostSimulationIncremental(KParticleSystem& system,
                                                             ParticleSystemParticles& particles, size_t first,
                                                             float dt) {
    if (!system.subModule.enabled) return;
    system.subModule.Update(system.readOnlyState, system.state, particles, first, particles.array_size(), dt);
}

void KParticleSystem::UpdateModulesNonIncremental(KParticleSystem& system,
                                                  const ParticleSystemParticles& particles,
                                                  ParticleSystemParticlesTempData& look, size_t first,
                                                  size_t end) {
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    const auto& m = Transform::GetLocalToWorldMatrixNoScale(&system).m;
    for (size_t i = first; i < end; ++i) {
        // Colour and size are copied afresh in each call and the modules change the copies. The
        // particles keep their base values, so the effects do not build up from call to call.
        look.color[i] = particles.color[i];
        look.size[i] = particles.size[i];
        look.emitterPosition[i] = {m[12], m[13], m[14]};
    }
    Color4* const colors = look.color.data();
    float* const sizes = look.size.data();
    if (system.colorModule.enabled) system.colorModule.Update(particles, colors, first, end);
    if (system.colorBySpeedModule.enabled)
        system.colorBySpeedModule.Update(settings, particles, colors, first, end);
    if (system.sizeModule.enabled) system.sizeModule.Update(particles, sizes, first, end);
    if (system.sizeBySpeedModule.enabled)
        system.sizeBySpeedModule.Update(settings, particles, sizes, first, end);

    if (system.uvModule.enabled) {
        // The list of frames stays empty until the module is first used, and then gets the full
        // capacity at once.
        look.sheetIndex.resize(look.capacity);
        system.uvModule.Update(particles, look.sheetIndex.data(), first, end);
        system.uvModule.RefreshFrames(system.renderer.data.m_FrameInfos);
    } else if (!look.sheetIndex.empty() && first < end) {
        // The module was in use earlier and is now off. Without the reset, particles would keep
        // showing their last frame.
        std::fill(look.sheetIndex.begin() + static_cast<std::ptrdiff_t>(first),
                  look.sheetIndex.begin() + static_cast<std::ptrdiff_t>(end), 0.0f);
    }
}

// ---- Ageing and moving

void KParticleSystem::SimulateParticles(const ParticleSystemReadOnlyState& settings,
                                        ParticleSystemState& state, ParticleSystemParticles& particles,
                                        size_t first, float dt) {
    size_t count = particles.array_size();
    for (size_t i = first; i < count;) {
        // `lifetime` counts down. A particle at exactly 0 still lives; it dies when the value
        // falls below.
        particles.lifetime[i] -= dt;
        if (particles.lifetime[i] < 0) {
            KillParticle(settings, state, particles, i, count);  // moves the last particle to index i
        } else {
            ++i;
        }
    }
    particles.array_resize(count);
    // Moving waits until the dead are gone, so a dying particle emits at the place where the
    // previous step left it.
    for (size_t i = first; i < count; ++i)
        particles.position[i] += (particles.velocity[i] + particles.animatedVelocity[i]) * dt;
    if (!particles.usesRotationalSpeed) return;
    for (size_t i = first; i < count; ++i) particles.rotation[i] += particles.rotationalSpeed[i] * dt;
}

// Lets the death sub-emitters emit at the particle and then overwrites it with the last one, which
// changes the order of the particles. Only `count` is lowered: the caller must look at `index`
// again and resize the list when it has finished.
void KillParticle(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                  ParticleSystemParticles& particles, size_t index, size_t& count) {
    for (size_t i = 0; i < state.deathSubEmitters.size(); ++i) {
        // A new state for each sub-emitter, so nothing carries over from one death to the next.
        // The emission covers the short interval from 0 to 0.0001 seconds.
        ParticleSystemEmissionState emissionState;
        RecordEmit(emissionState, state.deathSubEmitters[i], settings, state, particles, Death,
                   static_cast<int>(i), index, 0, 0.0001f, 1);
    }
    particles.element_assign(index, --count);
}

// Gives the result in world space for both kinds of system, so that a sub-emitter needs to know
// nothing about its parent's space.
void CalculatePositionAndVelocity(Vec3& position, Vec3& velocity, const ParticleSystemReadOnlyState& settings,
                                  const ParticleSystemState& state, const ParticleSystemParticles& particles,
                                  size_t index) {
    position = particles.position[index];
    velocity = particles.velocity[index] + particles.animatedVelocity[index];
    if (!settings.moveWithTransform) return;
    position = state.localToWorld.transformPoint(position);
    velocity = state.localToWorld.transformDirection(velocity);
}

// ---- Particles that are calculated from their age alone

bool KParticleSystem::CheckSupportsProcedural(const KParticleSystem& system) {
    const Component* const refusal = system.getComponent("component_ps_renderer_un");
    if (refusal && refusal->isEnabled()) return false;
    // SetupSubEmitters blocks sub-emitters, because their particles come from Emit and have no
    // entry in the log from which UpdateProcedural rebuilds the list.
    return system.state.supportsProcedural && !system.state.proceduralBlocked;
}

void KParticleSystem::StartParticlesProcedural(KParticleSystem& system, float t, float dt,
                                               uint64_t continuous, uint64_t amount) {
    ParticleSystemState& state = system.state;
    // Counts the particles of the logged emissions, not the list, which is rebuilt later. With a
    // limit of 100, 90 logged and 20 new ones, 10 are recorded. An emission counts until
    // UpdateProcedural drops its entry.
    uint64_t sum = 0;
    for (const ParticleSystemEmitReplay& emission : state.emitReplay)
        sum += static_cast<uint64_t>(emission.emitCount);
    const uint64_t limited = LimitParticleCount(system, sum + amount);
    if (limited <= sum) return;
    // The spacing is stored in seconds instead of as a share of the step, since later frames may
    // have other steps: 0.25 of 0.02 seconds is 0.005.
    state.emitReplay.push_back({t, 0, state.emissionState.toEmitAccumulator,
                                state.emissionState.particleSpacing * dt, static_cast<int32_t>(limited - sum),
                                continuous, 0});
}

void KParticleSystem::UpdateProcedural(KParticleSystem& system, ParticleSystemParticles& particles) {
    const ParticleSystemReadOnlyState& settings = system.readOnlyState;
    ParticleSystemState& state = system.state;
    const Mat4 matrix = startMatrix(system);
    const Vec3 gravity = system.initialModule.GetGravity(settings, state);
    // The list is rebuilt from the log in each call, so changes made to these particles elsewhere
    // do not last.
    particles.array_resize(0);
    for (size_t j = 0; j < state.emitReplay.size();) {
        const ParticleSystemEmitReplay& emission = state.emitReplay[j];
        const size_t first = particles.array_size();
        system.initialModule.GenerateProcedural(settings, state, particles, emission);
        if (particles.array_size() == first) {
            // An emission that yields no particles is finished. The last entry takes its place and
            // is examined next, so `j` stays. `emission` refers to this slot and must not be used
            // after the swap.
            state.emitReplay[j] = state.emitReplay.back();
            state.emitReplay.pop_back();
            continue;
        }
        if (system.shapeModule.enabled)
            system.shapeModule.Start(settings, state, particles, matrix, first, emission.t);
        for (size_t i = first; i < particles.array_size(); ++i) {
            const auto number = static_cast<float>(i - first);
            const bool steady = i - first < emission.numContinuous;
            // The counterpart of the share in StartModules. With 0.1 seconds alive, an accumulator
            // of 0.5 and a spacing of 0.005 seconds, particle 2 is 0.1 + 2.5 * 0.005 = 0.1125
            // seconds old.
            const float age =
                emission.aliveTime + (steady ? (number + emission.accumulator) * emission.spacingTime : 0);
            const Vec3 velocity = startVelocity(system, particles, i, emission.t);
            // Motion under constant acceleration in closed form. At velocity 5, gravity -10 and
            // age 2, the particle has moved by 10 - 20 = -10 and its velocity is -15.
            particles.position[i] += velocity * age + gravity * (age * age * 0.5f);
            particles.velocity[i] = velocity + gravity * age;
        }
        ++j;
    }
    if (system.rotationModule.enabled) system.rotationModule.UpdateProcedural(state, particles);
    if (system.velocityModule.enabled) system.velocityModule.UpdateProcedural(settings, state, particles);
    if (system.forceModule.enabled) system.forceModule.UpdateProcedural(settings, state, particles);
}

// ---- Bounds

void KParticleSystem::UpdateBounds(KParticleSystem& system, const ParticleSystemParticles& particles) {
    AABB& bounds = system.state.bounds;
    bounds = {};
    if (particles.array_size() == 0) return;
    if (!CheckSupportsProcedural(system)) {
        // The box starts at the first particle rather than at the origin, which need not lie among
        // the particles.
        bounds = {particles.position[0], particles.position[0]};
        for (const Vec3 position : particles.position) Enclose(bounds, position);
        return;
    }

    // The bounds are estimated from the settings, in the node's own space.
    const InitialModule& initial = system.initialModule;
    const float longest = initial.startLifetime.FindMinMax().second;
    const auto [slowest, fastest] = initial.startSpeed.FindMinMax();
    const float reach =
        longest * system.renderer.data.m_Scale * Director::getInstance()->getContentScaleFactor();
    // The distances covered in the longest lifetime. Both are enclosed because a speed may be
    // negative: with a lifetime of 2, scales of 1 and speeds from -1 to 5, the box reaches from -2
    // to 10 along z.
    const Vec2 speeds(slowest * reach, fastest * reach);
    Enclose(bounds, {0, 0, speeds.x});
    Enclose(bounds, {0, 0, speeds.y});
    if (system.shapeModule.enabled)
        system.shapeModule.CalculateProceduralBounds(bounds, system.state.emitterScale, speeds);

    const Vec3 fall = initial.GetGravity(system.readOnlyState, system.state) * (longest * longest * 0.5f);
    if (fall.x > 0 && fall.y > 0 && fall.z > 0) bounds.max += fall;
    if (fall.x < 0 && fall.y < 0 && fall.z < 0) bounds.min += fall;

    const Mat4 matrix = Transform::GetLocalToWorldMatrixNoScale(&system);
    const auto widen = [&](const auto& module) {
        if (!module.enabled) return;
        AABB moved;
        module.CalculateProceduralBounds(moved, matrix, longest);
        // The lower and upper ends are added separately, so that the box holds each start position
        // combined with each displacement: 0 to 10 widened by -1 to 2 becomes -1 to 12.
        bounds.min += moved.min;
        bounds.max += moved.max;
    };
    widen(system.velocityModule);
    widen(system.forceModule);
}

}  // namespace KQV
