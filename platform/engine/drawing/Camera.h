#pragma once
// How world points reach the screen: the plane z = 0 fills the target exactly, one point a point; what has a
// larger z is nearer and larger.

#include "engine/base/Geometry.h"

namespace engine {

class Camera {
public:
    explicit Camera(Size size);
    virtual ~Camera() = default;

    // The one that draws scenes, for the present window size.
    static const Camera* getDefaultCamera();

    Vec3 getPosition3D() const { return eye_; }
    const Mat4& getViewProjection() const { return viewProjection_; }

private:
    Size size_;
    Vec3 eye_;
    Mat4 viewProjection_;
};

}  // namespace engine
