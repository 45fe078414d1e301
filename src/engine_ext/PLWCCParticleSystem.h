#pragma once
// The game's own kind of particle node: apart from the engine's in the list of those on stage.

#include "engine/particles/ParticleEmitter.h"

// Hiding always stops it, and showing starts it again; the living then go with the next update.
class PLWCCParticleSystem : public engine::ParticleEmitter {
public:
    static PLWCCParticleSystem* create(const std::string& file) {
        return engine::createObject<PLWCCParticleSystem>(file);
    }
    static PLWCCParticleSystem* createWithTotalParticles(int count) {
        return engine::createObject<PLWCCParticleSystem>(count);
    }

    // Those on stage.
    static const std::vector<ParticleEmitter*>& getAllPLWCCParticleSystems() { return stage().systems; }
    static void setTotalParticleCountFactor(float factor) { stage().capacityFactor = factor; }

protected:
    bool restartsWhenShown() const override { return true; }
    engine::ParticleStage& getStage() const override { return stage(); }

private:
    static engine::ParticleStage& stage();
};

// The kind that scene files make.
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
