#pragma once
// Loaders of skeletons, of baked animations, and of nodes that clip or mask their children.

#include "engine_ext/MatteNode.h"
#include "engine_ext/PolygonClippingNode.h"
#include "lumora/reader/NodeLoader.h"
#include "skeleton/SkeletonAnimation.h"

namespace lumora {

class SkeletonAnimationLoader : public LoaderOf<spine::SkeletonAnimation> {
public:
    const PropertyTable& getProperties() const override;
};

// Loads skeletons of the newer generation, `spine4`.
using SkeletonAnimation4Loader = LoaderOf<spine4::SkeletonAnimation, SkeletonAnimationLoader>;

class ZubBakeNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class PolygonClippingNodeLoader : public LoaderOf<PolygonClippingNode> {
public:
    const PropertyTable& getProperties() const override;
};

class MatteNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, ZUBReader* reader) override;
    const PropertyTable& getProperties() const override;
};

using MatteRenderNodeLoader = LoaderOf<MatteRenderNode>;

}  // namespace lumora
