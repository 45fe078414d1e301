#include "ui/qj/label.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "engine/scene/Director.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/str.h"

using namespace engine;

namespace qj::label {

namespace {

constexpr double stepSeconds = 1 / 58.0;
constexpr char pulseKey[] = "labelPulse";

int toInt(double value) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<double>(value, Limits::min(), Limits::max()));
}

// Returns the scale, at most 1, at which `length` fits into `room`. Returns 1 when one of them is 0.
float fit(float room, float length) {
    return room > 0 && length > 0 ? std::min(room / length, 1.0f) : 1;
}

// A number between two fixed texts.
struct NumberText {
    std::string prefix, suffix;
    bool separators;

    int read(std::string text) const {
        str::string_replace_all(text, prefix, "");
        str::string_replace_all(text, suffix, "");
        if (separators) str::string_replace_all(text, ",", "");
        return toInt(static_cast<double>(std::strtol(text.c_str(), nullptr, 10)));
    }
    std::string write(int number) const {
        return prefix + (separators ? number2dotstring(number) : str::to_string_int(number)) + suffix;
    }
};

// Counts the label's number up or down to the target. Each frame shows at most one step. Where frames are
// slow, steps are skipped, so that the target is reached in time. While the label is paused, as below an ad,
// the count stands still.
void countUp(Label* label, int target, float seconds, const NumberText& text, float delay,
             const std::function<void()>& onStep) {
    const int start = text.read(label->getString());
    const int steps = std::max(0, toInt(seconds / stepSeconds));
    const float interval = steps > 0 ? seconds / static_cast<float>(steps) : 0;
    const auto step = [=, count = 0, passed = 0.0](float) mutable {
        if (count > 0) {
            // Where frames are slow, there is a step in each, so that their times add up.
            passed += Director::getInstance()->getDeltaTime();
            count = std::max(count, toInt(passed / interval));
        }
        if (count >= steps) label->unschedule(pulseKey);
        const double way = static_cast<double>(target) - start;
        // The value is rounded to a float first, because the division may end just below a whole number.
        const float value = static_cast<float>(count < steps ? way * count / steps + start : target);
        label->setString(text.write(count < steps ? toInt(value) : target));
        ++count;
        onStep();
    };
    if (steps == 0 && !(delay > 0)) {
        auto only = step;
        only(0);
    } else {
        label->schedule(step, interval, static_cast<unsigned>(steps), delay, pulseKey);
    }
}

}  // namespace

std::string number2dotstring(int number) {
    std::string text = str::to_string_int(number);
    const int first = number < 0 ? 1 : 0;
    for (int place = static_cast<int>(text.size()) - 3; place > first; place -= 3) text.insert(place, 1, ',');
    return text;
}

void setLabelAutoLayout(Label* label, const std::string& text, Size box) {
    if (box.width == -1) {
        const Size size = label->getContentSize();
        box = {size.width * label->getScaleX(), size.height * label->getScaleY()};
    }
    label->setString(text);
    const Size size = label->getContentSize();
    label->setScale(std::min(fit(box.width, size.width), fit(box.height, size.height)));
}

void labelNumPulseAction(Label* label, int target, float seconds, const std::string& prefix,
                         const std::string& suffix, const std::string& sound, bool separators, float delay,
                         Handler<void()> onStep) {
    const auto playSound = [sound] {
        if (!sound.empty()) QjCoreAudio::instance()->playEffect(sound);
    };
    labelNumPulseAction(label, target, seconds, prefix, suffix, playSound, separators, delay, onStep);
}

void labelNumPulseAction(Label* label, int target, float seconds, const std::string& prefix,
                         const std::string& suffix, Handler<void()> onStep, bool separators, float delay,
                         Handler<void()> afterStep) {
    countUp(label, target, seconds, {prefix, suffix, separators}, delay, [onStep, afterStep] {
        onStep();
        afterStep();
    });
}

}  // namespace qj::label
