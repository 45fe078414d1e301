#pragma once
// A game under way, played by touches. The first fault that shows ends the program with one line that tells
// what it was, the frame, the seed and a picture.

#include <cstdint>
#include <functional>
#include <random>
#include <string>

#include "app/Desktop.h"
#include "engine/base/Vec2.h"

class Session {
public:
    // Pictures go to the folder, with the story's name before theirs.
    Session(std::string story, uint32_t seed, std::string folder);

    int getFrame() const { return frame; }
    int dice(int sides);  // from 0 on

    // Closes ads and the question for a rating that come meanwhile, as a player would.
    void playFrames(int count);
    bool playUntil(const std::function<bool()>& condition, int mostFrames);

    // ---- Touches.
    void fingerDown(engine::Vec2 at);
    void fingerMove(engine::Vec2 at);
    void fingerUp(engine::Vec2 at);
    void tap(engine::Vec2 at);

    // ---- Pages are known by their texts.
    void expect(const std::string& text);
    void leaveBy(const std::string& text);  // presses it until it is gone
    void leave(const std::string& page, const std::string& button);
    void closePopup(const std::string& text);                   // by its cross, the uppermost button
    void openBy(engine::Vec2 button, const std::string& text);  // presses until the text is there

    // What is seen now has to be seen again by the session that comes next.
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
    int adFrames = 0;     // that the present ad has been shown
    int popupFrames = 0;  // the same of a house ad, or of the question for a rating
    Desktop desktop;
};
