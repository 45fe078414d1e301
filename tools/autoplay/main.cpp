// autoplay STORY SEED FOLDER
//
// Plays a story and saves pictures of its pages in the folder. Ends with status 1 and one line at the first
// fault.

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>

#include "Stories.h"

int main(int count, char** arguments) {
    const std::map<std::string, void (*)(Session&)> stories = {
        {"newcomer", playNewcomer}, {"journey", playJourney}, {"wild", playWildly}};
    const auto story = stories.find(count == 4 ? arguments[1] : "");
    if (story == stories.end()) {
        std::fputs("autoplay newcomer|journey|wild SEED FOLDER\n", stderr);
        return 2;
    }
    constexpr unsigned longest = 900;  // seconds until the program is ended, in case the game hangs
    alarm(longest);
    // Keeps the game's data in FOLDER: the next story finds them there, and the player's own game stays as it
    // is.
    setenv("GAME_DATA", (std::string(arguments[3]) + "/data").c_str(), true);
    Session game(story->first, static_cast<uint32_t>(std::atoi(arguments[2])), arguments[3]);
    story->second(game);
    game.close();
    return 0;
}
