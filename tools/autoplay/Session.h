#pragma once

#include <cstdint>
#include <functional>
#include <random>
#include <string>

#include "app/Desktop.h"
#include "engine/base/Vec2.h"

// Runs the game and plays it by touches. The first fault ends the program with a line that tells what was
// wrong, the frame, the seed and the file with a picture of the screen.
class Session {
public:
    // Starts the game. Pictures are saved in `folder`, under names that begin with the story's name.
    Session(std::string story, uint32_t seed, std::string folder);

    int getFrame() const { return frame; }
    int dice(int sides);  // returns a random number from 0 to `sides` - 1

    // Runs the game for `count` frames. Closes ads and requests for a rating that appear meanwhile, as a
    // player would.
    void playFrames(int count);
    bool playUntil(const std::function<bool()>& condition, int mostFrames);

    void tap(engine::Vec2 at);

    // ---- Pages. A page is recognised by a text on it.

    void expect(const std::string& text);
    void leaveBy(const std::string& text);  // presses the button with this text until the text is gone
    void leave(const std::string& page, const std::string& button);
    // Closes the popup with this text by its cross, the button in front of all others.
    void closePopup(const std::string& text);
    // Presses the button until the text appears.
    void openBy(engine::Vec2 button, const std::string& text);

    // Stores a text that describes the state of the game. In the next session `recall` fails unless it gets
    // the same text.
    void remember(const std::string& state);
    void recall(const std::string& state);

    void savePicture(const std::string& name);
    [[noreturn]] void fail(const std::string& fault);
    void close();

private:
    void closeAd();
    void refusePopup();
    bool pressUntil(const std::function<bool()>& condition, const std::function<engine::Vec2()>& button);

    const std::string story, folder;
    const uint32_t seed;
    std::mt19937 random;
    int frame = 0;
    // Frames since the present full-screen ad appeared.
    int adFrames = 0;
    // Frames since a house ad or a request for a rating appeared. After each attempt to close it, the count
    // starts again below 0, so that the popup has time to disappear.
    int popupFrames = 0;
    Desktop desktop;
};
