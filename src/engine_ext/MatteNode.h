#pragma once
// Two layers of which the second tells how much of the first shows.

#include "engine/scene/Node.h"

// A layer of a matte node.
class MatteRenderNode : public engine::Node {
public:
    static MatteRenderNode* create() { return engine::createObject<MatteRenderNode>(); }
};

class MatteNode : public engine::Node {
public:
    // The scene file brings the two layers as children.
    static MatteNode* createFromLumora() { return engine::createObject<MatteNode>(); }

    // 0: by the second layer's alpha, 1: by its inverse, 2 and 3: by its brightness.
    void setAlgorithmType(int type) { algorithmType_ = type; }
    int getAlgorithmType() const { return algorithmType_; }

private:
    int algorithmType_ = 0;
};
