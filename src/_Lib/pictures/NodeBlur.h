#pragma once

#include <functional>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/RefVector.h"
#include "engine/drawing/Sprite.h"

// Makes blurred pictures of nodes, at once or step by step. A loss of the graphics memory destroys the
// pictures; whoever uses them must then make them again.
struct NodeBlur {
    // A value that changes evenly from `start` to `end` while a blur goes on.
    template <class Number>
    struct Course {
        Number start, end;
    };

    // Returns a new sprite with a blurred picture of the node. A larger `radius` makes the picture softer,
    // more `samples` make it smoother. `percentage` is the size at which the picture is taken: a low value
    // makes it softer still, and faster to draw. If `seconds` is no longer than a frame, the blur is finished
    // at once; otherwise the blur changes step by step while the sprite is in a running scene. Unless
    // `captureOnce` is set, every step takes a new picture of the node. The nodes in `hidden` and the sprite
    // itself are not in the picture.
    static engine::Sprite* blur(engine::Node* node, Course<float> radius, Course<int> samples,
                                Course<int> percentage, float seconds, bool captureOnce,
                                const engine::RefVector<engine::Node*>& hidden);
    static engine::Sprite* blurSimple(engine::Node* node, float radius, float samples, float percentage,
                                      const engine::RefVector<engine::Node*>& hidden = {});

    // Returns the state of the shader that blurs, set to this size of the picture, this radius and this
    // number of samples. All blurred sprites share this state, so each call changes the blur of all of them.
    static engine::GLProgramState* createBlurProgramState(engine::Size pixels, int radius, int samples);
    static void resetProgrameState(engine::Node* node);

    // Sets a node's position to the middle of its parent. `middleAnchor` also puts the node's anchor point
    // into its middle. With `ignoreAnchor`, the position is that of the node's lower left corner.
    static void centerNode(engine::Node* node, bool middleAnchor, bool ignoreAnchor);

    static std::string blurName() { return "__BlurSprite__"; }
    static bool isIOS(const std::function<void()>& /*callback*/) { return false; }

    // Draws a node into a new picture of this size. The sprite then shows this picture, the right way up.
    static void takePicture(engine::Node* node, engine::Size size, engine::PixelFormat format,
                            engine::Sprite* sprite);
};
