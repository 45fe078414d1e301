#pragma once

#include <string>

#include "ui/core/QCoreLayer.h"

// The base of the game screens: button sounds, switches for sound and music, the two rating popups.
class QGameLayer : public QCoreLayer {
public:
    static QGameLayer* create() { return engine::createObject<QGameLayer>(); }

    lumora::ControlSelector onResolveZUBCCControlSelector(engine::Ref* target,
                                                          const std::string& name) override;

    // ---- Handlers for buttons in scene files. They do not look at the event's type: the scene file chooses
    // the events for which they are called.

    void onRate(engine::Ref* sender, engine::Control::EventType event);
    void onEffect(engine::Ref* sender, engine::Control::EventType event);
    void onMusic(engine::Ref* sender, engine::Control::EventType event);
    void onEffectWithMuisc(engine::Ref* sender, engine::Control::EventType event);
    void onRateGoClick(engine::Ref* sender, engine::Control::EventType event);
    void onRateCloseClick(engine::Ref* sender, engine::Control::EventType event);
    void onRateGoClick2(engine::Ref* sender, engine::Control::EventType event);
    void onRateCloseClick2(engine::Ref* sender, engine::Control::EventType event);
    void onStarClick(engine::Ref* sender, engine::Control::EventType event);

    // ---- Rating. A popup that the player has answered is never shown again.

    void openRatingLayer();
    // Opens a popup that asks for one to five stars. Five lead to the rating page of the app store, fewer to
    // a mail to `address`.
    void openRatingLayer2(const std::string& address);
    void closeRate2(bool unused);

    // ---- Sound.

    void _playBtnEfx();
    virtual void _ctrlGamePause(bool /*pause*/) {}

    // With `on`, plays a music file in a loop, or the last file again if the name is empty. Without `on`,
    // stops all music, and remembers `file` as the last file, even an empty name.
    virtual void _ctrlMusic(bool on, const std::string& file, float volume);
    virtual void _updateEfxControlBtnImg();
    virtual void _updateMusicControlBtnImg();

protected:
    std::string currentMusic;
    std::string buttonSound;
    std::string effectOnImage = "btnEffect.png", effectOffImage = "btnEffectOff.png";
    std::string musicOnImage = "btnMusic.png", musicOffImage = "btnMusicOff.png";

    // The rating popups. Each is null while it is not shown.
    engine::WeakPtr<QCoreLayer> ratePopup;
    engine::WeakPtr<QCoreLayer> ratePopup2;
    int rateStars = -1;  // the stars that the player has chosen; -1: none yet
    std::string feedbackAddress;

private:
    QCoreLayer* loadPopup(const std::string& file, const char* answeredKey);
    void showPopup(QCoreLayer* popup);
    void closePopup(engine::WeakPtr<QCoreLayer>& popup);
    void enableSubmit(bool enabled);
};
