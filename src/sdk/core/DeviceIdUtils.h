#pragma once
// The one id under which this device is known.

#include <string>

class DeviceIdUtils {
public:
    // Settled once for an installation. Empty while the Java side has delivered none.
    static std::string getDeviceId();
};
