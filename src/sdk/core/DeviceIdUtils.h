#pragma once

#include <string>

// Chooses the one id by which the SDK identifies this device.
class DeviceIdUtils {
public:
    // Returns the device's id, which never changes once it is stored. Returns an empty text until the Java
    // side has delivered the id.
    static std::string getDeviceId();
};
