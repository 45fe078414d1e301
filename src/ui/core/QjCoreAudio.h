#pragma once
// The player's sound effects and music, with their switches and volumes.

#include <map>
#include <string>
#include <utility>

#include "engine/base/Handler.h"

class QjCoreAudio {
public:
    static QjCoreAudio* instance();

    // Takes switches and volumes from the user store.
    void initCoreAudio();

    // They give the new state. Music that was on pauses, and goes on where it was.
    bool switchEFSound();
    bool switchBGMusic();
    bool isEffectsOn() const { return effectsOn; }
    bool isMusicOn() const { return musicOn; }

    // A volume below 0 stands for the player's. Gives the id of the sound, 0 while effects are off. What many
    // tiles ask for in one frame plays once: it would only be louder.
    int playEFSound(const std::string& file, float volume);
    void playEffect(const std::string& file) { playEFSound(file, -1); }
    void stopEFSound(int id);

    // Music that is asked for while music is off starts when it is switched on.
    void playBGMusic(const std::string& file, bool loop);
    void stopBGMusic(const std::string& file);
    void stopAllBG();

    void setEFSoundVolume(float volume);
    void setBGMusicVolume(float volume);

    // The music that was started last.
    void onPause();
    void onResume();

    // The volume changes by `step` every 0.15 seconds. Music that has faded out is paused.
    void fadeInAudio(int id, float step);
    void fadeOutAudio(int id, float step);
    void fadeInAllMusic(float step);
    void fadeOutAllMusic(float step);

    // The callback gets the file's name, also when it cannot be loaded.
    void preload(const std::string& file, engine::Handler<void(const std::string&)> callback);

private:
    QjCoreAudio() { initCoreAudio(); }

    bool musicOn = true;
    bool effectsOn = true;
    float effectVolume = 1;
    float musicVolume = 1;
    std::map<std::pair<std::string, float>, int> begunNow;  // ids by file and volume
    unsigned frameNow = 0;
    std::map<std::string, int> musicIds;  // by file; -1: not started, or stopped
    int lastMusicId = 0;
};

// Set once the game has started.
inline QjCoreAudio* g_snd = nullptr;

// The name of a sound's ".ogg" twin, when there is one and `EngineConfig` wants it; else the name itself.
std::string getFileNameToOgg(const std::string& file);

// Start-up calls it once: from then on the engine plays ".ogg" twins, and the sounds of scene files and their
// trees go through the service.
void installSounds();
