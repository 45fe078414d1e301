#pragma once

#include <chrono>
#include <optional>
#include <string>

// Runs the game in a window, and does for it what a phone would do: passes on touches, keys and the time, and
// shows ads.
class Desktop {
public:
    // With `step` the game's time moves on by this many seconds in each frame. Without `step` it moves on
    // like real time.
    explicit Desktop(std::optional<float> step) : step_(step) {}
    Desktop(const Desktop&) = delete;
    ~Desktop();

    // Opens a window of this size, in pixels, and starts the game in it. Without a size, the window gets one
    // that fits on the display. Returns false when no window can be opened or the game cannot start.
    bool launch(int width = 0, int height = 0);
    void playFrame();
    void close();

    // Saves the game's picture as png or jpeg. Returns false when the file cannot be written; the log names
    // it.
    static bool savePicture(const std::string& file);
    static bool hasDesktop();  // whether there is a desktop to open a window on
    static bool isSeen();      // whether windows are shown on a display, not only drawn in memory

private:
    using Clock = std::chrono::steady_clock;

    void showWhatStands();
    void followWorld();
    void keepPace();

    const std::optional<float> step_;
    Clock::time_point last_ = Clock::now();  // when `followWorld` was last called
    Clock::time_point next_ = Clock::now();  // when the next frame is due
};
