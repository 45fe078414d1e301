/*
 * Places an eye in front of the centre of the plane z = 0 and combines view and projection in one
 * matrix. The default camera is a single object overwritten in place when the window size changes,
 * so pointers to it stay valid.
 */
#include "engine/drawing/Camera.h"

#include "engine/scene/Director.h"

namespace engine {

Camera::Camera(Size size) : size_(size), eye_(size.width / 2, size.height / 2, size.height * 0.8660254f) {
    if (size.width <= 0 || size.height <= 0) return;

    // The vertical opening angle is 60°, so the distance is half the height × the square root of 3.
    const float distance = eye_.z;
    const float nearest = distance / 100, farthest = distance * 100;
    const float depth = (farthest + nearest) / (nearest - farthest);
    const float offset = 2 * farthest * nearest / (nearest - farthest);
    // Written column by column. At z = 0, x = 0 gives -distance and x = width gives +distance;
    // divided by w = distance, these are the edges -1 and 1.
    viewProjection_.m = {2 * distance / size.width,
                         0,
                         0,
                         0,
                         0,
                         2 * distance / size.height,
                         0,
                         0,
                         0,
                         0,
                         depth,
                         -1,
                         -distance,
                         -distance,
                         offset - depth * distance,
                         distance};
}

const Camera* Camera::getDefaultCamera() {
    static auto* const camera = new Camera(Size());
    const Size window = Director::getInstance()->getWindowSize();
    if (camera->size_ != window) *camera = Camera(window);
    return camera;
}

}  // namespace engine
