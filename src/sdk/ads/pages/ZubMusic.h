#pragma once

// Controls the game's music. The game sets an object of this class in `ZubMusic`. Without such an object,
// only ads are muted, and the game's music plays on.
class ZubMusicDelegate {
public:
    virtual ~ZubMusicDelegate() = default;
    virtual void pauseGameMusic() = 0;
    virtual void resumeGameMusic() = 0;
    virtual bool isGameMuted() const = 0;
};

namespace kestro {

// Stops the game's music while an ad is open or another app plays music, and resumes it afterwards. Mutes ads
// while another app plays music. Main thread only.
class ZubMusic {
public:
    static ZubMusic* getInstance();

    bool isCanPlayGameMusic() const { return !otherMusicPlaying || mixWithOtherMusic; }

    void onGameLaunch();
    void onAppBecomeActive();
    void onAdShowStart();
    void onAdShowClosed();

    // ---- Settings of the game.

    ZubMusicDelegate* musicDelegate = nullptr;  // controls the game's music; may be null; not owned
    bool mixWithOtherMusic = false;             // the game's music goes on while other apps play music
    bool musicArbitrationEnabled = true;  // false: music and ads are never stopped or muted automatically

private:
    ZubMusic() { _init(); }

    void _init();
    bool _isGameMuted() const;
    void _check3rdAppMusicStatus();
    void _setupGameMusicStatus();
    void _delegatePauseGameMusic();
    void _delegateResumeGameMusic();
    void _setAdMuted(bool mute);

    bool otherMusicPlaying = false;  // whether another app played music at the last check
};

}  // namespace kestro
