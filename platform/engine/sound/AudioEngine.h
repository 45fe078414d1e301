#pragma once

#include <functional>
#include <string>

namespace engine {

// Plays sound files by name. For the main thread only. Each sound that is started gets an id, which is never
// used again. Unknown ids are ignored.
class AudioEngine {
public:
    // What a sound is doing. None: it has ended, or its id is unknown.
    enum class State { None, Playing, Paused };

    static constexpr int channels = 64;

    // Starts a sound and returns its id. Returns -1 when all channels are busy, or when the file is missing,
    // unreadable or already known to be damaged. One file may play several times at once. The file is read in
    // the background and kept in memory; the sound counts as playing even before it is read.
    static int play(const std::string& file, bool loop = false, float volume = 1);

    static void stop(int id);
    static void pause(int id);  // holds the sound until `resume` lets it go on
    static void resume(int id);

    // Sets the volume of a sound. Values outside the range from 0 to 1 count as the nearest end of the range.
    static void setVolume(int id, float volume);
    static float getVolume(int id);  // returns the volume of a sound, or 0 for an unknown id

    static State getState(int id);

    // Reads the file before it is needed. `whenReady` is called once, in a later frame on the main thread,
    // and gets false when the file cannot be played.
    static void preload(const std::string& file, std::function<void(bool)> whenReady = nullptr);

    // Removes the file from memory. Sounds that are playing go on.
    static void uncache(const std::string& file);

    // Sets a function that turns the name given to `play`, `preload` or `uncache` into the name of the file
    // to use.
    static void setFileNameHook(std::function<std::string(const std::string&)> hook);

    // Pauses all sounds until `enterForeground` is called. Sounds that were paused by `pause` stay paused
    // even then.
    static void enterBackground();
    static void enterForeground();
};

}  // namespace engine
