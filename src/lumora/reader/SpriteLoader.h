/*
 * Declares loaders that pair a way to create a node with a table of its properties. Those built on
 * LoaderOf name their node type as a template argument, and two of them name SpriteLoader as the
 * base to extend.
 */
#pragma once
// Loaders of sprites and of other nodes that show a picture.

#include "engine/drawing/Sprite.h"
#include "engine_ext/TiledPolygonSprite.h"
#include "engine_ext/WqFrameActionSprite.h"
#include "lumora/reader/NodeLoader.h"

namespace lumora {

class SpriteLoader : public LoaderOf<engine::Sprite> {
public:
    const PropertyTable& getProperties() const override;
};

class WqFrameActionSpriteLoader : public LoaderOf<WqFrameActionSprite, SpriteLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class TiledPolygonSpriteLoader : public LoaderOf<TiledPolygonSprite, SpriteLoader> {
public:
    const PropertyTable& getProperties() const override;
};

// Derives from NodeLoader directly, so it creates its node itself and shares no entries with
// SpriteLoader.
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
