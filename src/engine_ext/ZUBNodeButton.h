#pragma once

#include <string>
#include <vector>

#include "engine_ext/EXControlButton.h"
#include "engine_ext/ZubAudio.h"

namespace lumora {

// The button of scene files, which can play one sound when a touch begins and another when it ends.
class ZUBNodeButton : public EXControlButton {
public:
    static ZUBNodeButton* create() { return engine::createObject<ZUBNodeButton>(); }

    // setTouchDownAudioData sets the sound for the beginning of a touch, setTouchUpInsideAudioData the one
    // for its end inside the button. Without an event or a bank there is no sound.
    void setTouchDownAudioData(const std::string& event, const std::string& bank,
                               const std::vector<zubprotocol::AudioParam>& params, bool flag) {
        touchDownSound_ = {event, bank, params, flag};
    }
    void setTouchUpInsideAudioData(const std::string& event, const std::string& bank,
                                   const std::vector<zubprotocol::AudioParam>& params, bool flag) {
        touchUpInsideSound_ = {event, bank, params, flag};
    }

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;

private:
    struct Sound {
        std::string event, bank;
        std::vector<zubprotocol::AudioParam> params;
        bool flag = false;

        void play() const;
    };

    Sound touchDownSound_, touchUpInsideSound_;
};

}  // namespace lumora
