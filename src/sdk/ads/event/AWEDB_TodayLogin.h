#pragma once

namespace ad::event {

// Counts today's logins. Whoever comes back within twenty minutes is still in the same login. Days are
// periods of 24 hours that begin with the first launch. Main thread only.
class AWEDB_TodayLogin {
public:
    AWEDB_TodayLogin() = default;
    ~AWEDB_TodayLogin();
    AWEDB_TodayLogin(const AWEDB_TodayLogin&) = delete;

    // Reads the stored number of logins, and counts the start of the game as a login, unless the player has
    // left it less than twenty minutes ago.
    void onInit();
    void onPause();
    void onResume();

    int getTodayLoginCount() const { return todayLoginCount; }

private:
    void _scheduleCheck(float);
    bool _updateLastDayIndex();  // on a new day, begins a new count and returns true
    void _updateTodayLoginCount();
    void _saveData() const;

    int lastDayIndex = -1;
    int todayLoginCount = -1;
    int lastPauseTime = -1;  // seconds since 1970; -1 before the first pause
};

}  // namespace ad::event
