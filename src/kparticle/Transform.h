#pragma once

#include "engine/scene/Node.h"
#include "kparticle/Matrix3x3f.h"

namespace KQV {

// The position, rotation and scale of a node in the world.
class Transform {
public:
    static engine::Mat4 GetLocalToWorldMatrix(const engine::Node* node);
    // Returns the node's matrix without its scale. It still mirrors where a negative scale does.
    static engine::Mat4 GetLocalToWorldMatrixNoScale(const engine::Node* node);
    static engine::Quaternion GetRotation(const engine::Node* node);
    static Matrix3x3f GetWorldRotationAndScale(const engine::Node* node);
    static Matrix3x3f GetWorldScale(const engine::Node* node);
    static engine::Vec3 GetWorldScaleLossy(const engine::Node* node);
    static engine::Vec3 GetPosition(const engine::Node* node);
};

}  // namespace KQV
