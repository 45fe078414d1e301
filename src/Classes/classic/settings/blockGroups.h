#pragma once

// Keeps the player's group. A group that is stored here counts from the next launch on.
class blockGroups {
public:
    int getGroupID() const;  // returns the stored group; 0 when none is stored yet
    void setGroupID(int group);

    // Stores another group. Deletes the player's classic game, high score, settings, progress and past
    // scores, so that the player begins afresh.
    void clearDataAndSetGroup(int group);

    // Returns the stored group. A new player first gets one at random, by the shares in `dealtGroups`. Called
    // at start-up.
    int assignGroup();
};

blockGroups* _blockGroups();
