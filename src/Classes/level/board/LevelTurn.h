#pragma once
// How a turn of a level ends: in one place, and once.
//
// A placement, its clears and the tiles' reactions send things on their way: tiles onto the board, items to
// their goals, points to the score. The turn ends when the last of them has arrived, or is given up after
// three seconds: then the level is won, lost, or the next turn begins. A level whose goals are all reached in
// what is stored is won from that moment on, whatever still flies: nothing leads out of it but its result.

#include <functional>
#include <map>

enum class TurnEnd { won, lost, next };

class LevelTurn {
public:
    using Arrival = int;

    // Something is on its way. Each arrival is told once; a second time, or after the three seconds, it does
    // nothing.
    Arrival expect();
    void arrived(Arrival one);
    bool isWaiting() const { return !underWay.empty(); }

    void update(float seconds);  // gives up what does not arrive

    // Told once for each turn, when nothing is under way any more and `ended` was called.
    void ended(std::function<void()> decide);

private:
    std::map<Arrival, float> underWay;  // seconds that each still has
    Arrival last = 0;
    std::function<void()> decide;
};
