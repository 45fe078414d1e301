#pragma once
// Loaders for sprites, layers, controls and particle systems. Loaders for more special classes, such as menus
// and buttons, are derived from them.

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

// The base of loaders for controls. Only subclasses make nodes.
class OldSceneControlLoader : public OldSceneLoader {
public:
    Node* createNode() override = 0;
    bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                     const OldSceneValue& value) override;
};

// Makes particle systems and sets their properties. `EngineConfig` tells which property names the picture,
// and whether that property makes the particles move along with their system.
class OldSceneParticleLoader : public OldSceneLoader {
public:
    Node* createNode() override;
    bool setProperty(Node* node, const std::string& name, LumoraInfo::PropertyType type,
                     const OldSceneValue& value) override;
};

}  // namespace engine
