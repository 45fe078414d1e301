#pragma once
// Players are divided into groups, for which the game differs. Code for a single group asks whether that
// group's record, such as _group19, is current.

#include <algorithm>
#include <array>
#include <iterator>

struct PlayerGroup {
    int id = 0;
    bool isCurrent = false;
};

inline PlayerGroup _group1{1}, _group2{2}, _group3{3}, _group4{4}, _group5{5}, _group6{6}, _group7{7},
    _group8{8}, _group9{9}, _group10{10}, _group11{11}, _group12{12}, _group13{13}, _group14{14},
    _group15{15}, _group16{16}, _group17{17}, _group18{18}, _group19{19}, _group20{20}, _group21{21},
    _group22{22}, _group23{23}, _group24{24}, _group25{25}, _group26{26}, _group27{27}, _group28{28},
    _group29{29}, _group30{30}, _group500{500};

inline int g_group = 0;  // the number of the player's group; 0: not known yet

// A group of players for which the dealing layer deals. `strategyGroup` tells by which rules. For all other
// groups the board deals by itself.
struct DealtGroup {
    int id;
    int strategyGroup;
    int share = 0;  // the group's share of new players, relative to the shares of the other groups
};
inline constexpr DealtGroup dealtGroups[] = {
    {5, 5},    {6, 6},    {7, 7},    {8, 8},   {9, 9},    {10, 10},  {11, 11},     {12, 12},    {13, 13},
    {14, 14},  {15, 14},  {16, 14},  {17, 17}, {18, 18},  {19, 13},  {20, 13},     {21, 21},    {22, 13},
    {23, 103}, {24, 104}, {25, 105}, {26, 13}, {27, 201}, {28, 202}, {29, 203, 1}, {30, 204, 1}};

// Returns the group's entry in `dealtGroups`, or null for a group for which the board deals by itself.
inline const DealtGroup* findDealtGroup(int id) {
    const auto* const found = std::ranges::find(dealtGroups, id, &DealtGroup::id);
    return found == std::end(dealtGroups) ? nullptr : found;
}

// Sets the player's group at start-up, and marks the group's record, such as _group19, as the current one. If
// the number has no record, none is marked.
inline void setCurrentGroup(int number) {
    static constexpr std::array groups = {
        &_group1,  &_group2,  &_group3,  &_group4,  &_group5,  &_group6,  &_group7,  &_group8,
        &_group9,  &_group10, &_group11, &_group12, &_group13, &_group14, &_group15, &_group16,
        &_group17, &_group18, &_group19, &_group20, &_group21, &_group22, &_group23, &_group24,
        &_group25, &_group26, &_group27, &_group28, &_group29, &_group30, &_group500};
    for (PlayerGroup* const group : groups) group->isCurrent = group->id == number;
    g_group = number;
}
