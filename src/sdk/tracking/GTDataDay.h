#pragma once

#include <map>
#include <string>
#include <vector>

namespace gtuser2 {

enum FinishState : int { Running = 0, Won = 1, Failed = 2, Replayed = 3, Quit = 4 };

// What the tracker counted on one day. Times are in seconds. A day is stored as one line of text, which the
// statistics server reads as well.
struct GTDataDay {
    struct Level {
        int level = 0;
        int finishState = Running;
        int seconds = 0;
    };
    // Noted at each new use of the app: the level that was started last before that, and how it ended.
    struct Interrupted {
        int lastLevel = 0;
        int finishState = Running;
    };
    struct Placement {
        int shouldDisplay = 0;
        int netShouldDisplay = 0;  // how often an ad should have been shown while the device was online
        int displayed = 0;
        int clicked = 0;
        int houseAds = 0;
    };

    // Whether the player used the app on this day. If not, the day is stored as an empty text.
    bool isUsed = false;
    int gameTime = 0;
    int useCount = 0;
    int startCount = 0;
    int winCount = 0;
    int failCount = 0;
    int replayCount = 0;
    int quitCount = 0;
    float paySum = 0;
    int payCount = 0;
    int costGem = 0;
    std::vector<Level> levels;
    std::vector<Interrupted> interruptedLevels;
    std::map<std::string, Placement> placements;

    // Reads a day from its text. `isUsed` is false if the text is damaged.
    static GTDataDay create(const std::string& text);
    std::string toJsonString() const;

    GTDataDay& loginGame();  // notes that the player has used the app on this day
    void shouldDisplayPlacement(const std::string& name);
    void netShouldDisplayPlacement(const std::string& name);
    void cancelDisplayPlacement(const std::string& name);
    void hasDisplayPlacement(const std::string& name);
    void clickPlacement(const std::string& name);
    void kestroDisplayPlacement(const std::string& name);

    // Removes "*", "|" and ",", which separate the values in the text of a day.
    static std::string _checkPlacementName(const std::string& name);

private:
    std::string _levelListToString() const;
    std::string _placementMapToString() const;
    std::string _interruptedLeveltoString() const;
    Placement& use(const std::string& name);
};

}  // namespace gtuser2
