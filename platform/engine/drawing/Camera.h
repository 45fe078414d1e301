#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// Tells where points of the world lie on the screen. The plane z = 0 fills the drawing target exactly and
// unscaled; what has a larger z is nearer and looks larger.
class Camera {
public:
    explicit Camera(Size size);
    virtual ~Camera() = default;

    // Returns the camera that draws scenes. It fits the present window size.
    static const Camera* getDefaultCamera();

    Vec3 getPosition3D() const { return eye_; }
    const Mat4& getViewProjection() const { return viewProjection_; }

private:
    Size size_;
    Vec3 eye_;
    Mat4 viewProjection_;
};

}  // namespace engine
