#pragma once
// The game in its window, with what a phone does for it around each frame.

#include <chrono>
#include <optional>
#include <string>

class Desktop {
public:
    // Seconds that each frame counts; else the time that really passes.
    explicit Desktop(std::optional<float> step) : step_(step) {}
    Desktop(const Desktop&) = delete;
    ~Desktop();

    // False when there is no window to be had. Without a size it is one that the display has room for.
    bool launch(int width = 0, int height = 0);
    void playFrame();
    void close();

    // A picture that cannot be written is named in the log.
    static bool savePicture(const std::string& file);
    static bool hasDesktop();  // one that windows can be opened on
    static bool isSeen();      // the window is on a display

private:
    using Clock = std::chrono::steady_clock;

    void showWhatStands();
    void followWorld();
    void keepPace();

    const std::optional<float> step_;
    Clock::time_point last_ = Clock::now();  // the world was followed
    Clock::time_point next_ = Clock::now();  // the next frame is due
};
