#pragma once
// The engine's own particle nodes.

#include "engine/particles/ParticleEmitter.h"

namespace engine {

class ParticleSystem : public ParticleEmitter {
public:
    // Starts the system again and removes all living particles at once.
    void resetSystem() override;

    // Returns all systems that are in a running scene.
    static const std::vector<ParticleEmitter*>& getAllParticleSystems() { return stage().systems; }

    // Multiplies the number of particles that each system may have at once. No system gets more than it has
    // room for.
    static void setTotalParticleCountFactor(float factor) { stage().capacityFactor = factor; }

protected:
    bool restartsWhenShown() const override;  // set by EngineConfig::setParticleVisibleReset
    ParticleStage& getStage() const override { return stage(); }

private:
    static ParticleStage& stage();
};

// The particle system that is made from scene files and from files with particle settings.
class ParticleSystemQuad : public ParticleSystem {
public:
    static ParticleSystemQuad* create() { return createObject<ParticleSystemQuad>(); }
    static ParticleSystemQuad* create(const std::string& file) {
        return createObject<ParticleSystemQuad>(file);
    }
    static ParticleSystemQuad* create(const ValueMap& settings) {
        return createObject<ParticleSystemQuad>(settings);
    }
    static ParticleSystemQuad* createWithTotalParticles(int count) {
        return createObject<ParticleSystemQuad>(count);
    }
    std::string getDescription() const override;
};

}  // namespace engine
