#pragma once
// Follows the player's days and games for the company's statistics. Nothing is kept or sent: there is no
// server to send it to.

namespace gtuser2 {

class GTUser {
public:
    static GTUser* getInstance() {
        static GTUser user;
        return &user;
    }

    void setCustomInt3(int /*value*/) {}
};

}  // namespace gtuser2

inline gtuser2::GTUser* g_gt2 = nullptr;  // set once the game has started
