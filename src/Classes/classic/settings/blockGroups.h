#pragma once
// Keeps the player's group. What is stored here counts from the next launch on.

class blockGroups {
public:
    int getGroupID() const;  // 0: none yet
    void setGroupID(int group);

    // Forgets the player's classic games, so that another group begins afresh.
    void clearDataAndSetGroup(int group);

    // For start-up: the stored group. New players are drawn into one that has a share of them.
    int assignGroup();
};

blockGroups* _blockGroups();
