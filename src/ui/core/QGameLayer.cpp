/*
 * Turns button events from scene files into changes of sound, music and two rating popups. The
 * scene reader gets each handler by its name; onEffect and onMusic first flip a switch in
 * QjCoreAudio and then redraw their button from the new state. Both popups share the helpers that
 * load, show and close them. A number in the user store keeps an answered popup from being loaded
 * again, and a weak pointer for each popup prevents a second copy while one is open.
 */
#include "ui/core/QGameLayer.h"

#include <map>

#include "engine/files/UserStore.h"
#include "engine/labels/Label.h"
#include "engine/widgets/ControlButton.h"
#include "sdk/bridge/ActivityBridge.h"
#include "ui/core/CGString.h"
#include "ui/core/QjCoreAudio.h"
#include "ui/qj/button.h"
#include "ui/qj/ccb.h"

using namespace engine;

namespace {

constexpr float switchedOnVolume = 0.3f;

template <class... Arguments>
std::string localised(const char* key, const Arguments&... arguments) {
    return CGString::instance()->lString(key, arguments...);
}

void showFrame(const QCoreLayer& layer, const std::string& button, const std::string& frame) {
    if (auto* const found = layer.getMember<ControlButton>(button)) {
        qj::button::setControlButtonImgName(found, frame);
    }
}

}  // namespace

lumora::ControlSelector QGameLayer::onResolveZUBCCControlSelector(Ref* target, const std::string& name) {
    static const std::map<std::string, void (QGameLayer::*)(Ref*, Control::EventType)> handlers = {
        {"onRate", &QGameLayer::onRate},
        {"onEffect", &QGameLayer::onEffect},
        {"onMusic", &QGameLayer::onMusic},
        {"onEffectWithMuisc", &QGameLayer::onEffectWithMuisc},
        {"onRateGoClick", &QGameLayer::onRateGoClick},
        {"onRateCloseClick", &QGameLayer::onRateCloseClick},
        {"onRateGoClick2", &QGameLayer::onRateGoClick2},
        {"onRateCloseClick2", &QGameLayer::onRateCloseClick2},
        {"onStarClick", &QGameLayer::onStarClick},
    };
    if (const auto known = QCoreLayer::onResolveZUBCCControlSelector(target, name)) return known;
    const auto found = handlers.find(name);
    if (target != this || found == handlers.end()) return nullptr;
    // The cast needs a call on a QGameLayer, hence the check that `target` is this layer.
    return static_cast<lumora::ControlSelector>(found->second);
}

// ---- Sound and music

void QGameLayer::onEffect(Ref* /*sender*/, Control::EventType /*event*/) {
    QjCoreAudio::instance()->switchEFSound();
    _updateEfxControlBtnImg();
    _playBtnEfx();
}

void QGameLayer::onMusic(Ref* /*sender*/, Control::EventType /*event*/) {
    const bool on = QjCoreAudio::instance()->switchBGMusic();
    _updateMusicControlBtnImg();
    // Handing over `currentMusic` keeps the name while music is off: with "a.mp3" as the last
    // file, one press stops it and the next starts it again.
    _ctrlMusic(on, currentMusic, switchedOnVolume);
    _playBtnEfx();
}

void QGameLayer::onEffectWithMuisc(Ref* sender, Control::EventType event) {
    onEffect(sender, event);
    _ctrlMusic(QjCoreAudio::instance()->switchBGMusic(), currentMusic, switchedOnVolume);
}

void QGameLayer::_playBtnEfx() {
    if (!buttonSound.empty()) QjCoreAudio::instance()->playEffect(buttonSound);
}

void QGameLayer::_ctrlMusic(bool on, const std::string& file, float volume) {
    QjCoreAudio* const audio = QjCoreAudio::instance();
    if (!on) {
        currentMusic = file;
        audio->stopAllBG();
        return;
    }
    if (!file.empty()) currentMusic = file;
    if (currentMusic.empty()) return;
    // Has to come before playBGMusic, which overwrites the stored id of the same file; the old
    // sound would play on, and its id would be lost.
    audio->stopAllBG();
    audio->playBGMusic(currentMusic, true);
    audio->setBGMusicVolume(volume);
}

void QGameLayer::_updateEfxControlBtnImg() {
    showFrame(*this, "btnEffect", QjCoreAudio::instance()->isEffectsOn() ? effectOnImage : effectOffImage);
}

void QGameLayer::_updateMusicControlBtnImg() {
    showFrame(*this, "btnMusic", QjCoreAudio::instance()->isMusicOn() ? musicOnImage : musicOffImage);
}

// ---- Rating

void QGameLayer::onRate(Ref* /*sender*/, Control::EventType /*event*/) {
    _playBtnEfx();
    goRating();
}

// Loads a rating popup. Returns null when the player has answered this popup before, or when its file is
// missing.
QCoreLayer* QGameLayer::loadPopup(const std::string& file, const char* answeredKey) {
    if (UserStore::getInstance()->getInt(answeredKey) != 0) return nullptr;
    return dynamic_cast<QCoreLayer*>(qj::ccb::loadFromCCB(file, this));
}

void QGameLayer::showPopup(QCoreLayer* popup) {
    // The popup must enter the scene before its timeline runs: its onEnter makes it the delegate
    // that is told when a timeline ends.
    presentModalViewDirectO(popup, true);
    playAnimationOther(popup, "inAni");
}

// `popup` must be a member of this layer, not a local copy: the callback uses the reference after
// this function has returned, and playAnimationOther calls it only while this layer exists. The
// popup's file needs a timeline "closeAni", because the popup is removed when that ends.
void QGameLayer::closePopup(WeakPtr<QCoreLayer>& popup) {
    _playBtnEfx();
    playAnimationOther(popup, "closeAni",
                       [this, &popup] { dismissModalViewDirectO(popup, [&popup] { popup = nullptr; }); });
}

void QGameLayer::openRatingLayer() {
    if (ratePopup) return;
    ratePopup = loadPopup("rateLayer.lumora", "rateClicked");
    if (!ratePopup) return;
    setQjLableStr("lbRateContent", localised("framework.rating.content"));
    showPopup(ratePopup);
}

void QGameLayer::onRateGoClick(Ref* /*sender*/, Control::EventType /*event*/) {
    goRating();
    UserStore::getInstance()->setInt("rateClicked", 1);
}

void QGameLayer::onRateCloseClick(Ref* /*sender*/, Control::EventType /*event*/) {
    closePopup(ratePopup);
}

void QGameLayer::openRatingLayer2(const std::string& address) {
    // Stored before the check, so a call while the popup is open still changes where its mail
    // goes.
    feedbackAddress = address;
    if (ratePopup2) return;
    ratePopup2 = loadPopup("rateLayer_2.lumora", "rateClicked2");
    if (!ratePopup2) return;
    ratePopup2->setQjLableStr("lbTitle", localised("framework.rating2.title", getAppName()));
    ratePopup2->setQjLableStr("lbTip", localised("framework.rating2.tip"));
    ratePopup2->setQjLableStr("lbRateTitle", localised("framework.rating2.submit"));
    // `rateStars` can still hold the choice from an earlier opening, so the button stays off until
    // onStarClick has set a new one.
    enableSubmit(false);
    showPopup(ratePopup2);
}

// Callers make sure that `ratePopup2` is not null.
void QGameLayer::enableSubmit(bool enabled) {
    if (auto* const button = ratePopup2->getMember<Control>("btnRate")) button->setEnabled(enabled);
}

// Lights up the stars up to the one that was pressed.
void QGameLayer::onStarClick(Ref* sender, Control::EventType /*event*/) {
    if (!ratePopup2) return;
    rateStars = -1;
    // The picture is chosen before the comparison, so the pressed star is lit as well. When star 3
    // is pressed, stars 1 to 3 see -1 and light up; then `rateStars` becomes 3, and stars 4 and 5
    // get the plain picture.
    for (int star = 1; star <= 5; ++star) {
        const std::string name = "btnStar" + std::to_string(star);
        showFrame(*ratePopup2, name, rateStars < 0 ? "rate_btn_xingxing_2.png" : "rate_btn_xingxing.png");
        if (sender && sender == ratePopup2->getMember(name)) rateStars = star;
    }
    enableSubmit(true);
    // Uses the same limit as onRateGoClick2, so the text matches what the button will do: 5 stars
    // submit, 4 give feedback.
    ratePopup2->setQjLableStr(
        "lbRateTitle", localised(rateStars > 4 ? "framework.rating2.submit" : "framework.rating2.feedback"));
}

void QGameLayer::onRateGoClick2(Ref* /*sender*/, Control::EventType /*event*/) {
    // The player has answered already: the popup is just closing.
    if (UserStore::getInstance()->getInt("rateClicked2") != 0) return;
    if (rateStars > 4) {
        goRating();
    } else {
        sendMail(feedbackAddress, "Feedback for " + getAppName(), "Please tell us what you didn't like:\n");
    }
    // Has to be stored before closing: closePopup does not block touches, and the check above
    // drops a second press during "closeAni".
    UserStore::getInstance()->setInt("rateClicked2", 1);
    closeRate2(false);
}

void QGameLayer::onRateCloseClick2(Ref* /*sender*/, Control::EventType /*event*/) {
    closeRate2(false);
}

void QGameLayer::closeRate2(bool /*unused*/) {
    closePopup(ratePopup2);
}
