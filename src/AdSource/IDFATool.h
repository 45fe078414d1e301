#pragma once

#include <string>
#include <vector>

#include "engine/base/Handler.h"

// Waits until the app's Java side has stored the device's advertising id in `UserStore`, and hands the id
// out. Main thread only.
class IDFATool {
public:
    using Callback = engine::Handler<void(const std::string& advertisingId)>;

    static IDFATool* getInstance();

    // Calls `callback` with the advertising id, at once or as soon as the id is known.
    void getIdfa(const Callback& callback);

    std::string getIDFAForUnity() const;  // the advertising id; empty while it is not known

private:
    void check(float seconds);

    std::vector<Callback> waitingCallbacks;
};
