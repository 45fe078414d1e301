/*
 * Decides when the game's music pauses and resumes around ads and other apps' music, and passes
 * this on to the delegate. The end of an ad and a change noticed on return to the app both lead to
 * `_setupGameMusicStatus`, which asks the platform anew. `otherMusicPlaying` holds the answer of
 * the last check, so a return to the app without a change does nothing.
 */
#include "sdk/ads/pages/ZubMusic.h"

#include "sdk/ads/pages/AdUtils.h"
#include "sdk/core/Parts.h"

namespace kestro {

namespace {

bool isOtherMusicPlaying() {
    return platform().is3rdAppMusicPlaying();
}

}  // namespace

ZubMusic* ZubMusic::getInstance() {
    static auto* const only = new ZubMusic;
    return only;
}

void ZubMusic::onGameLaunch() {
    if (!musicArbitrationEnabled) return;
    const bool playing = isOtherMusicPlaying();
    ad::AdUtils::shared()->setMuteAd(_isGameMuted() || playing);
}

void ZubMusic::onAppBecomeActive() {
    if (musicArbitrationEnabled && isOtherMusicPlaying() != otherMusicPlaying) _check3rdAppMusicStatus();
}

void ZubMusic::onAdShowStart() {
    if (musicArbitrationEnabled) _delegatePauseGameMusic();
}

void ZubMusic::onAdShowClosed() {
    // Does not update `otherMusicPlaying`. If another app's music has started or stopped
    // meanwhile, the next `onAppBecomeActive` still sees the difference and adjusts the ads'
    // sound.
    if (musicArbitrationEnabled) _setupGameMusicStatus();
}

void ZubMusic::_init() {
    mixWithOtherMusic = false;
    otherMusicPlaying = isOtherMusicPlaying();
}

bool ZubMusic::_isGameMuted() const {
    return musicDelegate && musicDelegate->isGameMuted();
}

void ZubMusic::_check3rdAppMusicStatus() {
    _setupGameMusicStatus();
    const bool playing = isOtherMusicPlaying();
    if (playing == otherMusicPlaying) return;
    _setAdMuted(playing);
    otherMusicPlaying = playing;
}

void ZubMusic::_setupGameMusicStatus() {
    if (isOtherMusicPlaying() && !mixWithOtherMusic) {
        _delegatePauseGameMusic();
    } else {
        _delegateResumeGameMusic();
    }
}

void ZubMusic::_delegatePauseGameMusic() {
    if (musicDelegate) musicDelegate->pauseGameMusic();
}

void ZubMusic::_delegateResumeGameMusic() {
    // A game that is muted stays silent, even when an ad closes or the other music stops.
    if (musicDelegate && !_isGameMuted()) musicDelegate->resumeGameMusic();
}

// Mutes the ads, or gives them their sound back. While the game is muted, the ads stay muted, too.
void ZubMusic::_setAdMuted(bool mute) {
    if (mute || !_isGameMuted()) ad::AdUtils::shared()->setMuteAd(mute);
}

}  // namespace kestro
