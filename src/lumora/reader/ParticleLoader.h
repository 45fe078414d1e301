#pragma once
// Loaders of particle systems.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class ParticleSystemQuadLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class PLWCCParticleSystemQuadLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class KParticleSystemLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
