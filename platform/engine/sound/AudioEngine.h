#pragma once
// Plays sound files by name.

#include <functional>
#include <string>

namespace engine {

// For the main thread. Ids count up from 1 and are never used again. An unknown id is ignored everywhere.
class AudioEngine {
public:
    enum class State { None, Playing, Paused };  // None: unknown or ended

    static constexpr int channels = 64;

    // Every play is an instance of its own. -1 and silence when the file is missing or unreadable or all
    // channels are busy. Files are read on a worker and kept; the id counts as playing from the start.
    static int play(const std::string& file, bool loop = false, float volume = 1);

    static void stop(int id);
    static void pause(int id);  // keeps the place
    static void resume(int id);

    // Within 0 and 1.
    static void setVolume(int id, float volume);
    static float getVolume(int id);  // 0 when unknown

    static State getState(int id);

    // Reads the file ahead. The answer comes once, in a later turn of the main thread, for failures too.
    static void preload(const std::string& file, std::function<void(bool)> whenReady = nullptr);

    // Forgets the file. What is playing goes on.
    static void uncache(const std::string& file);

    // Asked for the name to use before each play, preload and uncache.
    static void setFileNameHook(std::function<std::string(const std::string&)> hook);

    // In the background everything that plays is paused; the foreground resumes just that.
    static void enterBackground();
    static void enterForeground();
};

}  // namespace engine
