#pragma once

#include <map>
#include <string>
#include <utility>

#include "engine/base/Handler.h"

// The player's sound effects and music, with their switches and volumes.
class QjCoreAudio {
public:
    static QjCoreAudio* instance();

    // Reads the switches and volumes from the user store.
    void initCoreAudio();

    // Switches sound effects on or off. Returns the new state.
    bool switchEFSound();
    // Switches music on or off. Returns the new state. Switching it off only pauses the music, which later
    // goes on from the same place.
    bool switchBGMusic();
    bool isEffectsOn() const { return effectsOn; }
    bool isMusicOn() const { return musicOn; }

    // Plays a sound and returns its id, or 0 while effects are off. A volume below 0 means the volume that
    // the player has set. If many tiles start the same sound in one frame, it is played only once, because
    // more would only be louder.
    int playEFSound(const std::string& file, float volume);
    void playEffect(const std::string& file) { playEFSound(file, -1); }
    void stopEFSound(int id);

    // Starts a piece of music. If music is off, the piece starts when music is switched on, and then
    // always plays in a loop.
    void playBGMusic(const std::string& file, bool loop);
    // Stops a piece of music. If the player later switches music off and on again, the piece starts from its
    // beginning.
    void stopBGMusic(const std::string& file);
    void stopAllBG();

    void setEFSoundVolume(float volume);
    void setBGMusicVolume(float volume);

    // Pauses the music that was started last.
    void onPause();
    // Goes on with the music that was started last, unless music is off.
    void onResume();

    // Raises a sound's volume from 0 to the player's music volume, by `step` every 0.15 seconds.
    void fadeInAudio(int id, float step);
    // Lowers a sound's volume by `step` every 0.15 seconds. When it has reached 0, the sound is paused.
    void fadeOutAudio(int id, float step);
    // Raises the volume of all music, also while music is off and cannot be heard.
    void fadeInAllMusic(float step);
    void fadeOutAllMusic(float step);

    // Loads a sound in advance. The callback gets the file's name, also when the file cannot be loaded.
    void preload(const std::string& file, engine::Handler<void(const std::string&)> callback);

private:
    QjCoreAudio() { initCoreAudio(); }

    bool musicOn = true;
    bool effectsOn = true;
    float effectVolume = 1;
    float musicVolume = 1;
    // The ids of the sounds that were started in this frame, by file and volume.
    std::map<std::pair<std::string, float>, int> begunNow;
    unsigned frameNow = 0;
    std::map<std::string, int> musicIds;  // the sound id of each music file; -1: not started, or stopped
    std::string lastMusic;                // the music file that playBGMusic was called with last
};

// The object that `QjCoreAudio::instance` returns. Null until the game has started.
inline QjCoreAudio* g_snd = nullptr;

// Returns the name of the same sound as an ".ogg" file, if there is one and `EngineConfig` asks for it.
// Otherwise returns `file`.
std::string getFileNameToOgg(const std::string& file);

// Makes the engine play the files that `getFileNameToOgg` names, and makes `ZubWise` play the sounds of scene
// files and their trees. Start-up calls this once.
void installSounds();

// Makes `ZubWise`, which plays the sounds of scenes, follow the player's switches: sounds are on while
// effects are on, music only while effects and music are both on.
void switchSceneSounds();
