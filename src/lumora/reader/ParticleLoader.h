/*
 * Each class ties a node class, through LoaderOf, to the table of properties that scene files can
 * set on it.
 */
#pragma once
// Loaders of particle systems.

#include "engine/particles/ParticleSystem.h"
#include "engine_ext/PLWCCParticleSystem.h"
#include "kparticle/KParticleSystem.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class ParticleSystemQuadLoader : public LoaderOf<engine::ParticleSystemQuad> {
public:
    // Returns a static table, so the reference stays valid after the loader is gone.
    const PropertyTable& getProperties() const override;
};

class PLWCCParticleSystemQuadLoader : public LoaderOf<PLWCCParticleSystemQuad> {
public:
    const PropertyTable& getProperties() const override;
};

class KParticleSystemLoader : public LoaderOf<KQV::KParticleSystem> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
