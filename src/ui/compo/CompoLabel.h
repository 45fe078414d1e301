#pragma once

#include <string>

#include "_Lib/Compo.h"
#include "engine/labels/Label.h"

// Numbers that roll on a label, and labels that show a live value.
class CompoLabel : public Compo<CompoLabel> {
public:
    static inline const std::string Name = "CompoLabel_";

    using TextFunction = engine::Handler<std::string(engine::Label*)>;

    bool init(engine::Node* node) override;

    // Lets the number on the owner roll to `target`, from `start` or else from the number that the owner
    // shows. `callback` gets every number before it is shown; it may be empty.
    void scrollLabel(int target, float seconds, engine::Handler<void(int)> callback);
    void scrollLabel(int start, int target, float seconds, engine::Handler<void(int)> callback);

    // Adds a red label, placed in percent of the parent's size. `textFunction` is called in every frame and
    // returns the text. A text that is wider than the window is shown smaller.
    engine::Label* addDebugLabel(engine::Vec2 percent, engine::Vec2 anchor, TextFunction textFunction);
    static engine::Label* addDebugLabel(engine::Node* parent, engine::Vec2 percent, engine::Vec2 anchor,
                                        TextFunction textFunction);

    // Sets the text of a label, or of a control button in all its states. With `resize` the target becomes
    // 1.2 times as large as its text.
    static void setTitle(engine::Ref* target, const std::string& text, bool resize);

private:
    engine::Label* label = nullptr;  // the owner, if it is a label; else null
};
