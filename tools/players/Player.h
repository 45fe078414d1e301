#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "Classes/classic/settings/PlayerGroups.h"
#include "Classes/dealing/BlockShapeSystem.h"
#include "engine/events/Listeners.h"
#include "json11/json11.hpp"
#include "players/Board.h"

inline constexpr int strategyGroups[] = {5,   6,   7,   8,   9,   10,  11,   12,   13,   14,  17,
                                         18,  21,  23,  27,  28,  29,  30,   31,   32,   33,  103,
                                         104, 105, 201, 202, 203, 204, 9996, 9997, 9998, 9999};
static_assert(std::ranges::all_of(dealtGroups,
                                  [](const DealtGroup& players) {
                                      return std::ranges::count(strategyGroups, players.strategyGroup) == 1;
                                  }),
              "`strategyGroups` must name each strategy group of `dealtGroups`");

// A simulated player, who plays some games in a row and tells the dealing layer all that a game screen would.
class Player : public BlockShapeDelegate {
public:
    // `number` decides how well the player did in the first five games, and how many days ago the first one
    // was. `director` runs the searches; if it is null, the shape system makes its own.
    Player(int strategyGroup, int number, std::shared_ptr<BlockShapeDirector> director = nullptr);
    ~Player() override;

    // Plays a game until no shape fits any more or the level is won. Stops after `mostDeals` deals, because
    // with some strategies nobody loses. In every second game the player continues once after losing.
    void play(int mostDeals = 300);

    static void forgetGames();  // removes what the dealing layer has stored about the player

    // Returns what the player did:
    //   {"games": [{"strategy", "score", "deals", "milliseconds", "course"}],
    //    "searches": {kind: [started, solved, late]}, "faults": [text]}
    json11::Json result() const;

    int getFirstLaunchSec() override;
    bool maxLevelGreaterThan(int level) override;

private:
    void requestShapes(bool relive);
    void noteSearches(const std::map<RefreshShapeType, BlockShapeDirector::Tally>& before);
    bool placeShapes();  // places the dealt shapes; returns false when none of the remaining ones fits
    void lookAtBoard();

    const int strategyGroup;
    const int days;  // days since the player's first launch
    std::shared_ptr<BlockShapeSystem> system;
    engine::CustomListener* listener;
    std::string strategy;  // the strategy, as the debug display names it

    Board board;
    sGameInfo info;  // what the dealing layer is told of the present game
    int lines = 0;
    int highScore = 0;
    // The dealt shapes. Those that are placed have no cells any more.
    std::vector<std::vector<engine::Vec2>> shapes;
    // How long the present game's requests for shapes took.
    double milliseconds = 0;
    // For each request of the present game, how many cells were filled and which searches ran.
    std::string course;

    std::vector<int> answers;  // how many answers each request got
    json11::Json::array games;
    json11::Json::array faults;
};
