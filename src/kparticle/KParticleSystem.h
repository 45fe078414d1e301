#pragma once

#include <string>
#include <vector>

#include "engine/drawing/CustomCommand.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "kparticle/ParticleSystemSettings.h"

namespace KQV {

// A node that emits particles, moves them and draws each as a quad. Its settings are grouped in modules.
// Particle systems that are nested in each other, at any depth, form a group. A child whose sub-emitter
// module is on does not emit by itself: its parent makes it emit.
class KParticleSystem : public ParticleSystemSettings,
                        public engine::TextureProtocol,
                        public engine::NodeLoadListener {
public:
    static KParticleSystem* create() { return engine::createObject<KParticleSystem>(); }
    KParticleSystem() : state(this) {}
    ~KParticleSystem() override;

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void onEditorNodeLoaded() override { AwakeFromLoad(); }
    // Updates only the node. The particles are advanced by ParticleSystemManager.
    void update(float seconds) override { engine::Node::update(seconds); }
    void draw(engine::Renderer* renderer, const engine::Mat4& transform, uint32_t flags) override;

    // Event 1 clears the whole group and plays it, 2 clears it, 3 pauses it and 4 resumes it.
    void triggerLumoraTimelineEvent(int event) override;
    int getLumoraTimelineEvent() const override { return 1; }

    ParticleSystemState state;
    ParticleSystemParticles particles;         // the living particles
    ParticleSystemParticles stagingParticles;  // new particles that are not in `particles` yet
    int managerIndex = -1;                     // index in the manager's list; -1 if not in the list

    // ---- Playing.

    void AwakeFromLoad();
    void Play(bool unused = false);
    void Stop();  // ends the emission; living particles stay until they die
    void Clear(bool updateBounds);
    void Cull();
    void KeepUpdating();  // keeps the system running, without emission, until the last particle has died

    bool IsPlaying() const { return state.playing; }
    bool GetLoop() const { return readOnlyState.looping; }
    float GetLengthInSec() const { return readOnlyState.lengthInSec; }
    size_t GetParticleCount() const { return particles.array_size(); }
    ParticleSystemParticles& GetParticles(int /*unused*/ = 0) { return particles; }
    bool GetIsDistanceEmitter() const { return emissionModule.data.type == 1; }
    void GetNumTiles(int& x, int& y) const;

    void SetUsesRotationalSpeed();
    void SetUsesEmitAccumulator(int count);
    void SetUsesAxisOfRotation() {}

    void AddToManager();
    void RemoveFromManager();

    // The functions named …Tree act on this system and on all particle systems below it. They do not look
    // below nodes that are no particle systems.
    void AwakeFromLoadTree();  // calls AwakeFromLoad, but not for hidden systems and those below them
    void PlayTree();
    void StopTree();
    void ClearTree();
    void StopAndClearTree();
    void ClearAndPlayTree();
    void PauseTree();
    void ResumeTree();

    // Returns the topmost system of the group. The functions named …Group act on that system and on the
    // systems below it.
    KParticleSystem* FindGroupRoot();
    void AwakeFromLoadGroup() { FindGroupRoot()->AwakeFromLoadTree(); }
    void PlayGroup() { FindGroupRoot()->PlayTree(); }
    void StopGroup() { FindGroupRoot()->StopTree(); }
    void ClearGroup() { FindGroupRoot()->ClearTree(); }
    void StopAndClearGroup() { FindGroupRoot()->StopAndClearTree(); }
    void ClearAndPlayGroup() { FindGroupRoot()->ClearAndPlayTree(); }
    void PauseGroup() { FindGroupRoot()->PauseTree(); }
    void ResumeGroup() { FindGroupRoot()->ResumeTree(); }

    // ---- Picture. With a null texture or frame the system shows nothing.

    void setTexture(engine::Texture* texture) override;
    engine::Texture* getTexture() const override { return texture; }
    void setTextureInternal(engine::Texture* texture);
    void setTextureWithRect(engine::Texture* texture, const engine::Rect& rect, bool rotated,
                            engine::Vec2 offset, engine::Size untrimmedSize);
    void initTexCoordsWithRect(const engine::Rect& rect, bool rotated, engine::Vec2 offset,
                               engine::Size untrimmedSize);
    void setDisplayFrame(engine::SpriteFrame* frame);
    void setBlendFunc(engine::BlendFunc blend) override;
    engine::BlendFunc getBlendFunc() const override { return blendFunc; }
    virtual void updateBlendFunc();

    // If true, particles are drawn with the material of setMaterialFile instead of the system's own texture,
    // and each particle shows the whole picture. To be called before setMaterialFile.
    void setUseMaterialFile(bool use) { useMaterialFile = use; }
    void setMaterialFile(const std::string& file);

    void setEmissionModuleBurstData(const EmissionData& value);

    engine::RefPtr<engine::Texture> texture;
    engine::BlendFunc blendFunc = engine::BlendFunc::premultiplied;
    bool premultipliedAlpha = false;  // whether the colours of particles are multiplied by their alpha
    KQV_PARTICLEQUAD_VERTEX_INFO vertexInfo;
    // Whether the picture is trimmed, rotated, not square, or not at the start of its texture.
    bool frameNeedsExtents = false;
    bool useMaterialFile = false;
    std::string materialFile;
    engine::RefPtr<engine::Material> material;

    // Makes room for at least `count` quads, or for none when there is not enough memory. May empty the
    // quads.
    void allocMemory(int count);
    std::vector<engine::Quad> quads;

    // ---- Simulation of all systems in the manager's list. Each frame calls BeginUpdateAll, then
    // EndUpdateAll.

    static void BeginUpdateAll();
    static void EndUpdateAll();
    static void SyncJobs();  // calls Update2 for all systems, at most once in a frame

    // ---- Steps of the simulation for one system.

    void UpdateTransform();  // reads where the node is and how it is rotated and scaled
    static void Update0(KParticleSystem& system, float dt);
    static void Update1(KParticleSystem& system, ParticleSystemParticles& particles, float dt, bool fixedStep,
                        bool procedural);
    static void Update1Incremental(KParticleSystem& system, ParticleSystemParticles& particles, size_t first,
                                   float step, bool procedural);
    static void Update2(KParticleSystem& system);
    static void UpdateProcedural(KParticleSystem& system, ParticleSystemParticles& particles);
    static void AddStagingBuffer(KParticleSystem& system);
    static bool CheckSupportsProcedural(const KParticleSystem& system);
    static void UpdateBounds(KParticleSystem& system, const ParticleSystemParticles& particles);

    // Returns how many particles are due between t0 and t1 of the cycle, bursts included. `continuous` is set
    // to how many are due without the bursts.
    static uint64_t EmitFromModules(KParticleSystem& system, uint64_t& continuous, float t0, float t1,
                                    float dt);
    static uint64_t EmitFromData(const ParticleSystemReadOnlyState& settings,
                                 ParticleSystemEmissionState& emissionState, uint64_t& continuous,
                                 const ParticleSystemEmissionData& data, engine::Vec3 velocity, float t0,
                                 float t1, float dt, float length);

    // Adds new particles. `stepsLeft` is the number of steps that still follow in this frame. The node
    // already stands where it will be after these steps, so the particles are moved back by the way that the
    // node travels in these steps.
    static void StartParticles(KParticleSystem& system, ParticleSystemParticles& particles, float t, float dt,
                               int stepsLeft, uint64_t continuous, uint64_t amount);
    static void StartParticlesProcedural(KParticleSystem& system, float t, float dt, uint64_t continuous,
                                         uint64_t amount);
    static void StartModules(KParticleSystem& system, const ParticleSystemEmissionState& emissionState,
                             engine::Vec3 emitterVelocity, const engine::Mat4& matrix,
                             ParticleSystemParticles& particles, size_t first, float dt, float t,
                             uint64_t continuous, int stepsLeft);
    static size_t AddNewParticles(const KParticleSystem& system, ParticleSystemParticles& particles,
                                  uint64_t amount);  // returns the index of the first new particle
    static uint64_t LimitParticleCount(const KParticleSystem& system, uint64_t count);

    static void UpdateModulesIncremental(KParticleSystem& system, ParticleSystemParticles& particles,
                                         size_t first, float dt);
    static void UpdateModulesPreSimulationIncremental(KParticleSystem& system,
                                                      ParticleSystemParticles& particles, size_t first,
                                                      size_t end, float dt);
    static void UpdateModulesPostSimulationIncremental(KParticleSystem& system,
                                                       ParticleSystemParticles& particles, size_t first,
                                                       float dt);
    static void UpdateModulesNonIncremental(KParticleSystem& system, const ParticleSystemParticles& particles,
                                            ParticleSystemParticlesTempData& look, size_t first, size_t end);
    static void SimulateParticles(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                                  ParticleSystemParticles& particles, size_t first, float dt);

    // ---- Sub-emitters.

    static void SetupSubEmitters(KParticleSystem& system);
    static void Emit(KParticleSystem& system, const SubEmitterEmitCommand& command,
                     ParticleSystemEmitMode mode);
    static void PlaybackSubEmitterCommandBuffer(KParticleSystem& system);

    // Reads or writes the settings in one of the formats of Serialization.h.
    template <class TransferFunction>
    void Transfer(TransferFunction& transfer);

private:
    void onDraw();

    engine::CustomCommand customCommand_;
    engine::QuadCommand quadCommand_;
};

// Removes a particle that has died. Sub-emitters for deaths emit at its place. Then the last particle is
// copied over the dead one. `count` becomes one less, but the arrays keep their size.
void KillParticle(const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                  ParticleSystemParticles& particles, size_t index, size_t& count);

// Sets `position` and `velocity` to those of a particle, in world coordinates.
void CalculatePositionAndVelocity(engine::Vec3& position, engine::Vec3& velocity,
                                  const ParticleSystemReadOnlyState& settings,
                                  const ParticleSystemState& state, const ParticleSystemParticles& particles,
                                  size_t index);

// Lets a sub-emitter emit at the place of one of the parent's particles.
void RecordEmit(ParticleSystemEmissionState& emissionState, const ParticleSystemSubEmitterData& subEmitter,
                const ParticleSystemReadOnlyState& settings, ParticleSystemState& state,
                const ParticleSystemParticles& particles, ParticleSystemSubType type, int subIndex,
                size_t index, float t, float dt, float length);
bool IsUsingSubEmitter(const KParticleSystem* system);

}  // namespace KQV
