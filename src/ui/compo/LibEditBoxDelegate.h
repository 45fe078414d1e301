#pragma once
// Turns what happens to an edit box into callbacks.

#include <functional>
#include <string>

#include "engine/widgets/EditBox.h"

class LibEditBoxDelegate : public engine::EditBoxDelegate {
public:
    void editBoxBegan(engine::EditBox* box) override {
        editing = true;
        if (onBegin) onBegin(box);
    }
    void editBoxTextChanged(engine::EditBox* box, const std::string& text) override {
        if (onTextChanged) onTextChanged(box, text);
    }
    void editBoxReturn(engine::EditBox* box) override {
        if (onReturn) onReturn(box);
    }
    void editBoxEndedWithAction(engine::EditBox* box, EndAction action) override {
        editing = false;
        if (onEnd) onEnd(box, action);
    }

    std::function<void(engine::EditBox*)> onBegin;
    std::function<void(engine::EditBox*, const std::string& text)> onTextChanged;
    std::function<void(engine::EditBox*)> onReturn;
    std::function<void(engine::EditBox*, EndAction)> onEnd;
    bool editing = false;
};
