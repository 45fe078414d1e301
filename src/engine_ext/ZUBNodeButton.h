#pragma once
// A button without a look of its own: that is its children's.

#include <string>
#include <vector>

#include "engine/widgets/Control.h"
#include "engine/widgets/PressZoom.h"
#include "engine_ext/ZubAudio.h"

namespace lumora {

class ZUBNodeButton : public engine::Control {
public:
    static ZUBNodeButton* create() { return engine::createObject<ZUBNodeButton>(); }
    bool init() override;

    void setZoomOnTouchDown(bool zoom) { zoomOnTouchDown_ = zoom; }
    bool getZoomOnTouchDown() const { return zoomOnTouchDown_; }
    void setScaleRatio(float ratio) { scaleRatio_ = ratio; }
    float getScaleRatio() const { return scaleRatio_; }

    // The content size.
    void setPreferredSize(engine::Size size);
    engine::Size getPreferredSize() const { return preferredSize_; }

    // Played when a touch begins, and when one ends inside. Without an event or a bank there is no sound.
    void setTouchDownAudioData(const std::string& event, const std::string& bank,
                               const std::vector<zubprotocol::AudioParam>& params, bool flag) {
        touchDownSound_ = {event, bank, params, flag};
    }
    void setTouchUpInsideAudioData(const std::string& event, const std::string& bank,
                                   const std::vector<zubprotocol::AudioParam>& params, bool flag) {
        touchUpInsideSound_ = {event, bank, params, flag};
    }

    void setEnabled(bool enabled) override;
    void setSelected(bool selected) override;
    void setHighlighted(bool highlighted) override;
    void sendEvent(EventType event) override;
    void onExit() override;

private:
    struct Sound {
        std::string event, bank;
        std::vector<zubprotocol::AudioParam> params;
        bool flag = false;

        void play() const;
    };

    void zoom();

    engine::PressZoom zoom_;
    bool zoomOnTouchDown_ = true;
    float scaleRatio_ = 1.1f;
    engine::Size preferredSize_;
    Sound touchDownSound_, touchUpInsideSound_;
};

}  // namespace lumora
