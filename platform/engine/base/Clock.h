#pragma once

#include <cstdint>
#include <functional>

namespace engine {

// The device's date and time. Each call reads the clock anew, so a change of the clock counts at once. Use
// this class and not the system's functions, so that tests can set the time.
class Clock {
public:
    static double seconds();  // returns the seconds since 1970, with a fraction
    static int64_t milliseconds();
    static int64_t microseconds();

    // Replaces the device's clock by a function that returns seconds since 1970. An empty function brings the
    // device's clock back.
    static void setSource(std::function<double()> source);
};

}  // namespace engine
