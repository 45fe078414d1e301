#pragma once
// The engine's own particle nodes.

#include "engine/particles/ParticleEmitter.h"

namespace engine {

class ParticleSystem : public ParticleEmitter {
public:
    // The living go at once.
    void resetSystem() override;

    // Those on stage.
    static const std::vector<ParticleEmitter*>& getAllParticleSystems() { return stage().systems; }

    // Every system holds so many times its total of particles, as far as it has room.
    static void setTotalParticleCountFactor(float factor) { stage().capacityFactor = factor; }

protected:
    bool restartsWhenShown() const override;  // `EngineConfig` decides
    ParticleStage& getStage() const override { return stage(); }

private:
    static ParticleStage& stage();
};

// The kind that scene files and settings files make.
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
