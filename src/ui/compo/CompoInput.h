#pragma once
// Text fields for debug panels.

#include <array>
#include <functional>
#include <string>

#include "engine/widgets/EditBox.h"
#include "ui/compo/Compo.h"

class CompoInput : public Compo<CompoInput> {
public:
    static inline const std::string Name = "CompoInput_";

    using Pixels = std::array<engine::Color4, 4>;

    // Placed in percent of the owner's size. The field is as large as its text, no line of which is longer
    // than the line width. The first callback comes every 0.1 s, the second with every change; both may be
    // empty.
    engine::EditBox* addDebugInput(engine::Vec2 percent, engine::Vec2 anchor, const std::string& placeholder,
                                   std::function<void(engine::EditBox*)> onRefresh,
                                   std::function<void(engine::EditBox*, const std::string& text)> onText,
                                   int fontSize, const std::string& extra, int lineWidth);

    // Also the plain "CompoInput::DebugButtonGrey".
    static engine::SpriteFrame* getSpriteFrameU(const std::string& name);
    static void cacheImage(const std::string& name, const Pixels& pixels);  // 2 × 2
};
