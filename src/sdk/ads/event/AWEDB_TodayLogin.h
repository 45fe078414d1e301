#pragma once
// How often the player has come to the game today.

namespace ad::event {

// A return counts after twenty minutes away. Days are spells of 24 hours from the first launch on. On the
// main thread.
class AWEDB_TodayLogin {
public:
    AWEDB_TodayLogin() = default;
    ~AWEDB_TodayLogin();
    AWEDB_TodayLogin(const AWEDB_TodayLogin&) = delete;

    void onInit();  // goes on where the run before has ended
    void onPause();
    void onResume();

    int getTodayLoginCount() const { return todayLoginCount; }

private:
    void _scheduleCheck(float);
    bool _updateLastDayIndex();  // false while the day lasts
    void _updateTodayLoginCount();
    void _saveData() const;

    int lastDayIndex = -1;
    int todayLoginCount = -1;
    int lastPauseTime = -1;  // seconds since 1970; -1 before the first pause
};

}  // namespace ad::event
