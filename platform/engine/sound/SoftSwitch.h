#pragma once

#include <span>
#include <vector>

namespace engine {

// Turns sounds off and on without a click: one sound, or many together.
class SoftSwitch {
public:
    // While `isOn` is true, `addSounds` adds its sounds to the mix. The first call after `isOn` has changed
    // fades them in or out.
    template <class AddSounds>
    void mix(std::span<float> mix, bool isOn, AddSounds addSounds) {
        if (isOn == wasOn_) return isOn ? addSounds(mix) : void();
        fading_.assign(mix.size(), 0);
        addSounds(std::span(fading_));
        for (size_t i = 0; i < mix.size(); ++i) {
            const float passed = static_cast<float>(i) / static_cast<float>(mix.size());
            mix[i] += fading_[i] * (isOn ? passed : 1 - passed);
        }
        wasOn_ = isOn;
    }

private:
    bool wasOn_ = true;
    std::vector<float> fading_;
};

}  // namespace engine
