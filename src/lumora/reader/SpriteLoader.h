#pragma once
// Loaders of sprites and of other nodes that show a picture.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class SpriteLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class WqFrameActionSpriteLoader : public SpriteLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class TiledPolygonSpriteLoader : public SpriteLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class Scale9SpriteLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class ProgressTimerLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

}  // namespace lumora
