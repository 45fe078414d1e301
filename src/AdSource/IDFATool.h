#pragma once
// The device's advertising id. The app's Java side stores the id in `UserStore` as soon as it knows it.

#include <string>
#include <vector>

#include "engine/base/Handler.h"

// Waits for the device's advertising id and hands it out. Main thread only.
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
