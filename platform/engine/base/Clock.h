#pragma once
// The device's wall clock. It is never cached: day and session counts follow a changed clock at once.
// The project's code asks this class and nothing else for the time of day, so that tests can play days.

#include <cstdint>
#include <functional>

namespace engine {

class Clock {
public:
    static double seconds();  // since 1970, with fraction
    static int64_t milliseconds();
    static int64_t microseconds();

    // Replaces the clock by a function that gives seconds since 1970; an empty one gives the real clock back.
    static void setSource(std::function<double()> source);
};

}  // namespace engine
