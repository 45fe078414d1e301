/*
 * Works out where a node stands in the world, either from the engine's node-to-world matrix or by
 * combining the nodes' own values up the chain of parents. The world scale comes from two such
 * walks: the combined rotation is taken out of the combined rotations and scales.
 */
#include "kparticle/Transform.h"

using namespace engine;

namespace KQV {

Mat4 Transform::GetLocalToWorldMatrix(const Node* node) {
    return node->getNodeToWorldTransform();
}

Mat4 Transform::GetLocalToWorldMatrixNoScale(const Node* node) {
    Vec3 scale, translation;
    Quaternion rotation;
    GetLocalToWorldMatrix(node).decompose(scale, rotation, translation);
    Mat4 matrix;
    matrix.SetTR(translation, rotation);
    if (scale.z < 0) {  // `decompose` turns any mirrored matrix into one that is mirrored along z
        // Elements 8 to 10 are the z axis of this column-major matrix.
        for (const int i : {8, 9, 10}) matrix.m[i] = -matrix.m[i];
    }
    return matrix;
}

Quaternion Transform::GetRotation(const Node* node) {
    // Each parent goes on the left, because its rotation applies after the child's.
    Quaternion rotation = node->getRotationQuaternion();
    while ((node = node->getParent())) rotation = node->getRotationQuaternion() * rotation;
    return rotation;
}

Matrix3x3f Transform::GetWorldRotationAndScale(const Node* node) {
    Matrix3x3f own;
    QuaternionToMatrix(node->getRotationQuaternion(), own);
    own.Scale({node->getScaleX(), node->getScaleY(), node->getScaleZ()});
    if (!node->getParent()) return own;
    Matrix3x3f whole = GetWorldRotationAndScale(node->getParent());
    whole *= own;
    return whole;
}

Matrix3x3f Transform::GetWorldScale(const Node* node) {
    Matrix3x3f scale;
    // The conjugate of a unit quaternion is its inverse, so scale and shear remain.
    QuaternionToMatrix(GetRotation(node).conjugate(), scale);
    scale *= GetWorldRotationAndScale(node);
    return scale;
}

Vec3 Transform::GetWorldScaleLossy(const Node* node) {
    const Matrix3x3f scale = GetWorldScale(node);
    // Keeps only the diagonal, which drops the shear.
    return {scale.m[0], scale.m[4], scale.m[8]};
}

Vec3 Transform::GetPosition(const Node* node) {
    const Mat4 matrix = GetLocalToWorldMatrix(node);
    return {matrix.m[12], matrix.m[13], matrix.m[14]};
}

}  // namespace KQV
