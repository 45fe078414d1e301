#pragma once
// The device's wall clock. It is read anew at every call, so counts of days and sessions follow a changed
// clock at once. Ask this class for the time of day, not the system, so that tests can set it.

#include <cstdint>
#include <functional>

namespace engine {

class Clock {
public:
    static double seconds();  // since 1970, with a fraction
    static int64_t milliseconds();
    static int64_t microseconds();

    // Replaces the clock by a function that returns seconds since 1970. An empty function brings the real
    // clock back.
    static void setSource(std::function<double()> source);
};

}  // namespace engine
