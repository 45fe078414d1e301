#pragma once
// Pictures of nodes, blurred at once or step by step. They are gone when the graphics memory was lost, unless
// their user takes them again.

#include <functional>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/RefVector.h"
#include "engine/drawing/Sprite.h"

struct NodeBlur {
    // Changes evenly from the first value to the last while a blur runs.
    template <class Number>
    struct Course {
        Number start, end;
    };

    // A new sprite with a picture of the node. Radius and samples make it soft; at a lower percentage it is
    // taken smaller, which is softer still and faster. Within one frame's time it is finished at once, else
    // it changes while the sprite runs in a scene. Unless `captureOnce` is set, every step takes a new
    // picture of the node. Hidden nodes, and the sprite itself, are never in it.
    static engine::Sprite* blur(engine::Node* node, Course<float> radius, Course<int> samples,
                                Course<int> percentage, float seconds, bool captureOnce,
                                const engine::RefVector<engine::Node*>& hidden);
    static engine::Sprite* blurSimple(engine::Node* node, float radius, float samples, float percentage,
                                      const engine::RefVector<engine::Node*>& hidden = {});

    // One state serves all blurs: the values set last count for every sprite that has it.
    static engine::GLProgramState* createBlurProgramState(engine::Size pixels, int radius, int samples);
    static void resetProgrameState(engine::Node* node);

    // In the middle of its parent.
    static void centerNode(engine::Node* node, bool middleAnchor, bool ignoreAnchor);

    static std::string blurName() { return "__BlurSprite__"; }
    static bool isIOS(const std::function<void()>& /*callback*/) { return false; }

    // Draws a node and hands the picture to a sprite, the right way up.
    static void takePicture(engine::Node* node, engine::Size size, engine::PixelFormat format,
                            engine::Sprite* sprite);
};
