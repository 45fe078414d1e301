#pragma once
// Draws one number from a list, with equal or given chances.

#include <vector>

class LibIDPool {
public:
    void setIDs(const std::vector<int>& list);
    void setIDs(int first, int last);

    // The chances, one for each number.
    void setPRs(const std::vector<int>& list) { weights = list; }

    int getOneIDByPR() const;  // 0 when there are no chances
    int getOneID() const;

    // The neighbour of a number, round the ends. The last parameter changes nothing.
    int getOneID(int current, bool next, bool unused) const;

    // An example: draws a group for the player and stores it.
    static void readMe();

private:
    std::vector<int> ids;
    std::vector<int> weights;
};
