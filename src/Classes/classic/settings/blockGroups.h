#pragma once
// Keeps the player's group. A group that is stored here counts from the next launch on.

class blockGroups {
public:
    int getGroupID() const;  // returns 0 when there is none yet
    void setGroupID(int group);

    // Forgets the player's classic games, so that another group begins afresh.
    void clearDataAndSetGroup(int group);

    // Returns the stored group, for start-up. A new player gets a group by the shares in `dealtGroups`.
    int assignGroup();
};

blockGroups* _blockGroups();
