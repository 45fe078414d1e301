#pragma once

#include "kparticle/KParticleSystem.h"
#include "kparticle/ParticleSystemManager.h"
#include "support/Screen.h"

// Particle systems in a running scene.
class Systems : public testing::Test {
protected:
    // Steady white particles of size 1 that stand still, in the node's space, for as long as a test lasts.
    KQV::KParticleSystem& add(engine::Node* parent = nullptr) {
        auto* const system = KQV::KParticleSystem::create();
        system->setRandomSeed(1);
        system->setInitialModuleLifetime({100});
        system->setInitialModuleSpeed({0});
        system->setInitialModuleRotation({0});
        system->setEmissionModuleRate({0});
        system->setShapeModuleEnabled(false);
        (parent ? parent : screen.scene)->addChild(system);
        return *system;
    }

    void run(float seconds, float frame = 0.02f) {
        for (int i = 0; i < std::lround(seconds / frame); ++i) screen.show(frame);
    }

    Screen screen;
};

// The larger value comes first, as curves want it.
inline KQV::MinMaxCurveData between(float larger, float smaller) {
    const auto one = [](float value) {
        KQV::AnimationCurveData curve;
        curve.keys.push_back({0, value});
        return curve;
    };
    return {1, one(larger), one(smaller), KQV::TwoScalars};
}
