#pragma once
// One simulated player: some games in a row, with everything that the dealing layer learns of them.

#include <memory>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeSystem.h"
#include "engine/events/Listeners.h"
#include "json11/json11.hpp"
#include "tools/players/Board.h"

inline constexpr int strategyGroups[] = {5,   6,   7,   8,   9,   10,  11,   12,   13,   14,  17,
                                         18,  21,  23,  27,  28,  29,  30,   31,   32,   33,  103,
                                         104, 105, 201, 202, 203, 204, 9996, 9997, 9998, 9999};

class Player : public BlockShapeDelegate {
public:
    // The number decides how well the player did in the first five games, and how long ago that was. The
    // director runs the searches, if there is one.
    Player(int strategyGroup, int number, std::shared_ptr<BlockShapeDirector> director = nullptr);
    ~Player() override;

    // Until nothing fits any more, the level is won or the deals are used up: some strategies let nobody
    // lose. Every second game is relived once.
    void play(int mostDeals = 300);

    static void forgetGames();  // all that players have stored

    // {"games": [{"strategy", "score", "deals", "milliseconds", "course"}], "searches": {kind: [started,
    // solved, late]}, "faults": [text]}
    json11::Json result() const;

    int getFirstLaunchSec() override;
    bool maxLevelGreaterThan(int level) override;

private:
    void requestShapes(bool relive);
    void noteSearches(const std::map<RefreshShapeType, BlockShapeDirector::Tally>& before);
    bool placeShapes();  // false when one of them does not fit
    void lookAtBoard();

    const int strategyGroup;
    const int days;  // since the first launch
    std::shared_ptr<BlockShapeSystem> system;
    engine::CustomListener* listener;
    std::string strategy;  // as the debug display names it

    Board board;
    sGameInfo info;  // of the present game
    int lines = 0;
    int highScore = 0;
    std::vector<std::vector<engine::Vec2>> shapes;  // those still to place; placed ones have no cells
    double milliseconds = 0;                        // that its requests took
    std::string course;  // for each of them the filled cells, and what was asked for

    std::vector<int> answers;  // by request, how many there were
    json11::Json::array games;
    json11::Json::array faults;
};
