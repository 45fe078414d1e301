#pragma once
// The one id under which this device is known.

#include <string>

class DeviceIdUtils {
public:
    // Returns an id that does not change once it was stored. Empty until the Java side has delivered one.
    static std::string getDeviceId();
};
