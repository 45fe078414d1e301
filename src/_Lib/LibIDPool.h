#pragma once

#include <vector>

// Chooses a number from a list at random, with equal or given chances.
class LibIDPool {
public:
    void setIDs(const std::vector<int>& list);
    void setIDs(int first, int last);

    // Sets a weight for each number of the list. `getOneIDByPR` chooses a number of weight 2 twice as often
    // as one of weight 1.
    void setPRs(const std::vector<int>& list) { weights = list; }

    int getOneIDByPR() const;  // chooses a number by the weights from `setPRs`; returns 0 without weights
    int getOneID() const;      // returns one of the numbers at random; all have the same chance

    // Returns the number after `current` in the list, or the number before it if `next` is false. The list is
    // a ring: after the last number comes the first. If `current` is not in the list, returns the first
    // number.
    int getOneID(int current, bool next, bool unused) const;

    // An example of how to use the class: chooses a group for the player at random and stores it.
    static void readMe();

private:
    std::vector<int> ids;
    std::vector<int> weights;
};
