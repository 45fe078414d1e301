#pragma once

#include "storage/DataDefault.h"

namespace GAC {

class GameAppData : public SS::DataDefault {
public:
    void readData();
    // Stores how lucky the next deals should be, and that the app was last used now.
    void saveData();

    // Sets how lucky the next deals should be, unless a higher value still waits for `takeLucky`.
    void setLucky(int value);
    // Returns how lucky the next deals should be. After this call, `setLucky` may also lower the value.
    int takeLucky();

    virtual double getTime() const { return _time; }
    virtual void setTime(double seconds) { _time = seconds; }

private:
    double _time = 0;  // when the app was last used, in seconds since 1970
    int _lucky = 0;
    bool _luckyTaken = true;
};

// Remembers when the app was last used. The longer the break was, the luckier the next deals should be.
class GameAppController {
public:
    static GameAppController* getInstance();

    void applicationDidFinishLaunching() { applicationIsResume(); }
    void applicationWillEnterForeground() { applicationIsResume(); }
    void applicationDidEnterBackground() { data.saveData(); }

    GameAppData* getData() { return &data; }

private:
    GameAppController();
    void applicationIsResume();

    GameAppData data;
};

}  // namespace GAC
