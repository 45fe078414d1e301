#pragma once
// Lets the game's music and the sound of ads make way for other apps' music, and the game's music for ads.

// The game's music, for games that install one. Without it only ads are muted.
class ZubMusicDelegate {
public:
    virtual ~ZubMusicDelegate() = default;
    virtual void pauseGameMusic() = 0;
    virtual void resumeGameMusic() = 0;
    virtual bool isGameMuted() const = 0;
};

namespace kestro {

// On the main thread.
class ZubMusic {
public:
    static ZubMusic* getInstance();

    bool isCanPlayGameMusic() const { return !otherMusicPlaying || mixWithOtherMusic; }

    void onGameLaunch();
    void onAppBecomeActive();
    void onAdShowStart();
    void onAdShowClosed();

    // The game's settings.
    ZubMusicDelegate* musicDelegate = nullptr;  // not owned
    bool mixWithOtherMusic = false;
    bool musicArbitrationEnabled = true;  // off, the four notices above do nothing

private:
    ZubMusic() { _init(); }

    void _init();
    bool _isGameMuted() const;
    void _check3rdAppMusicStatus();
    void _setupGameMusicStatus();
    void _delegatePauseGameMusic();
    void _delegateResumeGameMusic();
    void _setAdMuted(bool mute);

    bool otherMusicPlaying = false;  // when last looked at
};

}  // namespace kestro
