#pragma once
// The game's own kind of particle node. The engine's list of running systems leaves these nodes out.

#include "engine/particles/ParticleEmitter.h"

// A particle system that stops when its node is hidden, and starts again when the node is shown. Particles
// from the time before the node was hidden disappear with the next update.
class PLWCCParticleSystem : public engine::ParticleEmitter {
public:
    static PLWCCParticleSystem* create(const std::string& file) {
        return engine::createObject<PLWCCParticleSystem>(file);
    }
    static PLWCCParticleSystem* createWithTotalParticles(int count) {
        return engine::createObject<PLWCCParticleSystem>(count);
    }

    // Returns the systems of this class that are in the running scene.
    static const std::vector<ParticleEmitter*>& getAllPLWCCParticleSystems() { return stage().systems; }
    static void setTotalParticleCountFactor(float factor) { stage().capacityFactor = factor; }

protected:
    bool restartsWhenShown() const override { return true; }
    engine::ParticleStage& getStage() const override { return stage(); }

private:
    static engine::ParticleStage& stage();
};

// The PLWCCParticleSystem that scene files create. It can also be made from a table of settings.
class PLWCCParticleSystemQuad : public PLWCCParticleSystem {
public:
    static PLWCCParticleSystemQuad* create() { return engine::createObject<PLWCCParticleSystemQuad>(); }
    static PLWCCParticleSystemQuad* create(const std::string& file) {
        return engine::createObject<PLWCCParticleSystemQuad>(file);
    }
    static PLWCCParticleSystemQuad* create(const engine::ValueMap& settings) {
        return engine::createObject<PLWCCParticleSystemQuad>(settings);
    }
    static PLWCCParticleSystemQuad* createWithTotalParticles(int count) {
        return engine::createObject<PLWCCParticleSystemQuad>(count);
    }
    std::string getDescription() const override;
};
