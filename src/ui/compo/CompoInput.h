#pragma once

#include <string>

#include "_Lib/Compo.h"
#include "engine/widgets/EditBox.h"
#include "ui/compo/ButtonLooks.h"

// Text fields for debug panels.
class CompoInput : public Compo<CompoInput> {
public:
    static inline const std::string Name = "CompoInput_";

    // Adds a text field, placed in percent of the owner's size. The field is as large as its text, whose
    // lines are not longer than the line width. `onRefresh` is called every 0.1 s, `onText` with every
    // change; both may be empty.
    engine::EditBox* addDebugInput(engine::Vec2 percent, engine::Vec2 anchor, const std::string& placeholder,
                                   engine::Handler<void(engine::EditBox*)> onRefresh,
                                   engine::Handler<void(engine::EditBox*, const std::string& text)> onText,
                                   int fontSize, const std::string& extra, int lineWidth);

    // Returns the picture of this name, or null. The name "CompoInput::DebugButtonGrey" gives a plain grey
    // picture.
    static engine::SpriteFrame* getSpriteFrameU(const std::string& name);
    static constexpr auto& cacheImage = compo::cacheImage;
};
