#pragma once
// Chooses a number from a list at random, with equal or given chances.

#include <vector>

class LibIDPool {
public:
    void setIDs(const std::vector<int>& list);
    void setIDs(int first, int last);

    // Sets the chances, one for each number of the list.
    void setPRs(const std::vector<int>& list) { weights = list; }

    int getOneIDByPR() const;  // chooses a number with the chances from `setPRs`; returns 0 without them
    int getOneID() const;      // chooses a number; all have the same chance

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
