#pragma once
// Loaders of skeletons, of baked animations, and of nodes that clip or mask their children.

#include "lumora/reader/NodeLoader.h"

namespace lumora {

class SkeletonAnimationLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

// Loads skeletons of the newer generation, `spine4`.
class SkeletonAnimation4Loader : public SkeletonAnimationLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
};

class ZubBakeNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class PolygonClippingNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class MatteNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class MatteRenderNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
};

}  // namespace lumora
