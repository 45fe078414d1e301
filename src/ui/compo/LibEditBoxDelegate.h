#pragma once

#include <string>

#include "engine/base/Handler.h"
#include "engine/widgets/EditBox.h"

// Calls functions when the player begins to edit a text field, changes its text, presses return or stops
// editing.
class LibEditBoxDelegate : public engine::EditBoxDelegate {
public:
    void editBoxBegan(engine::EditBox* box) override {
        editing = true;
        onBegin(box);
    }
    void editBoxTextChanged(engine::EditBox* box, const std::string& text) override {
        onTextChanged(box, text);
    }
    void editBoxReturn(engine::EditBox* box) override { onReturn(box); }
    void editBoxEndedWithAction(engine::EditBox* box, EndAction action) override {
        editing = false;
        onEnd(box, action);
    }

    engine::Handler<void(engine::EditBox*)> onBegin;
    engine::Handler<void(engine::EditBox*, const std::string& text)> onTextChanged;
    engine::Handler<void(engine::EditBox*)> onReturn;
    engine::Handler<void(engine::EditBox*, EndAction)> onEnd;
    bool editing = false;
};
