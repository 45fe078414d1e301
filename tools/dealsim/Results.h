#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/dealing/BlockShapeDirector.h"
#include "json11/json11.hpp"

// Sums up the games of simulated players, by strategy group and by strategy.
class Results {
public:
    // Adds the games of one player. `result` comes from `Player::result`.
    void add(int strategyGroup, const json11::Json& result);
    void addFault(int strategyGroup, const std::string& fault);

    void print() const;
    bool hasFaults() const { return !faults.empty(); }

private:
    struct Games {
        std::vector<int> scores;
        int deals = 0;
        double milliseconds = 0;
        std::map<int, BlockShapeDirector::Tally> searches;  // how the searches of each RefreshShapeType ended
    };
    static std::string lineOf(const Games& games);

    std::map<int, Games> byGroup;
    std::map<std::string, Games> byStrategy;
    std::map<std::string, int> faults;  // how often each fault occurred
};
