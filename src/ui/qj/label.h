#pragma once

#include <string>

#include "engine/base/Handler.h"
#include "engine/labels/Label.h"

namespace qj::label {

std::string number2dotstring(int number);  // writes 1234567 as "1,234,567"

// Sets the text, and shrinks the label if it does not fit into the box. A width of -1 stands for the room
// that the label takes up now.
void setLabelAutoLayout(engine::Label* label, const std::string& text, engine::Size box);

// Makes the label count up or down, from the number that it shows to the target. The number stands between
// `prefix` and `suffix`. Every step plays the sound, which may be empty, and calls `onStep`. If the label is
// still counting, the new count replaces the old one.
void labelNumPulseAction(engine::Label* label, int target, float seconds, const std::string& prefix,
                         const std::string& suffix, const std::string& sound, bool separators, float delay,
                         engine::Handler<void()> onStep);
void labelNumPulseAction(engine::Label* label, int target, float seconds, const std::string& prefix,
                         const std::string& suffix, engine::Handler<void()> onStep, bool separators,
                         float delay, engine::Handler<void()> afterStep);

}  // namespace qj::label
