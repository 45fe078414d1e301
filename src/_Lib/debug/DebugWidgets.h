#pragma once
// Buttons and texts that need no resources, and small questions about nodes.

#include <cstdint>
#include <span>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/widgets/ControlButton.h"

namespace engine {
class Label;
class Scene;
class SpriteFrame;
class Touch;
}  // namespace engine

struct DebugWidgets {
    static engine::ControlButton* createDebugButton(const std::string& title, float fontSize);

    // These work on buttons, in all their states, and on labels. Resized, they have room around the text.
    static void setTitle(engine::Node* widget, const std::string& text, bool resize);
    static void setFontSize(engine::Node* widget, float size);
    static void setRefEnable(engine::Node* widget, bool enable);  // a label turns red or grey

    // Names of sprite frames. An empty one shows what the normal state does.
    static void setBackgroundPic(engine::Node* button, const std::string& normal,
                                 const std::string& highlighted, const std::string& disabled,
                                 const std::string& selected);

    // Makes a picture of 2 × 2 points and its sprite frame, unless there is one of that name.
    static void cacheImage(const std::string& name, std::span<const uint8_t, 16> pixels);
    static engine::SpriteFrame* getSpriteFrameU(const std::string& name);  // else from a file of that name

    // Keeps touches from what lies behind the node, or behind its children.
    enum ShieldPos : int { Top = 1, Bottom = 2 };
    static void addShield(engine::Node* node, int position);

    static engine::Vec2 posInVisibleSize(float xPercent, float yPercent);
    static engine::Size visualInSize(engine::Node* node, engine::Size size);  // shrinks the node to fit
    static bool isTouchInside(const engine::Touch* touch, const engine::Node* node);
    static bool hasVisibleParents(const engine::Node* node);
    static int getAllControlEvent() { return engine::Control::AllEvents; }
};
