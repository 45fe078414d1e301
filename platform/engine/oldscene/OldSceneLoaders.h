#pragma once
// Loaders that know what is common to a family of nodes. A subclass makes its own kind and adds properties.

#include "engine/oldscene/OldSceneLoader.h"

namespace engine {

class OldSceneSpriteLoader : public OldSceneLoader {
public:
    Node* createNode() override;
    bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                     const OldSceneValue& value) override;
};

class OldSceneLayerLoader : public OldSceneLoader {
public:
    Node* createNode() override;
    bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                     const OldSceneValue& value) override;
};

// Makes no node itself.
class OldSceneControlLoader : public OldSceneLoader {
public:
    Node* createNode() override = 0;
    bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                     const OldSceneValue& value) override;
};

// For every node with particle settings. `EngineConfig` tells which property brings the picture, and whether
// that makes the particles move along with their system.
class OldSceneParticleLoader : public OldSceneLoader {
public:
    Node* createNode() override;
    bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                     const OldSceneValue& value) override;
};

}  // namespace engine
