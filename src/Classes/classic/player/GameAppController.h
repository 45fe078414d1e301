#pragma once
// When the player was last here, and how lucky the next deals should be for it.

#include "storage/DataDefault.h"

namespace GAC {

class GameAppData : public SS::DataDefault {
public:
    void readData();
    void saveData();  // the present time counts as the last one

    // A higher value waits until it has been taken.
    void setLucky(int value);
    int takeLucky();

    virtual double getTime() const { return _time; }
    virtual void setTime(double seconds) { _time = seconds; }

private:
    double _time = 0;  // seconds since 1970
    int _lucky = 0;
    bool _luckyTaken = true;
};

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
