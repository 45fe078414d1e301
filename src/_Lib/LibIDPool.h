#pragma once
// Draws one number from a list, with equal or given chances.

#include <vector>

class LibIDPool {
public:
    void setIDs(const std::vector<int>& list);
    void setIDs(int first, int last);

    // Sets the chances, one for each number of the list.
    void setPRs(const std::vector<int>& list) { weights = list; }

    int getOneIDByPR() const;  // draws a number by the chances; returns 0 if there are none
    int getOneID() const;      // draws a number; all have the same chance

    // Returns the number after `current` in the list, or the one before it if `next` is false. The first
    // number follows the last.
    int getOneID(int current, bool next, bool unused) const;

    // An example: draws a group for the player and stores it.
    static void readMe();

private:
    std::vector<int> ids;
    std::vector<int> weights;
};
