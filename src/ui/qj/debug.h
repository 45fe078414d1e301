#pragma once
// Measures how long things take.

#include <cstdint>
#include <functional>
#include <string>

namespace qj::debug {

int64_t getuSecond();  // returns the milliseconds since 1970

// Runs the function and returns how many milliseconds it took. With `print`, also prints them.
double getFuncProcessDuration(const std::function<void()>& function, bool print);

// Does nothing: it marks a place in the code for a debugger.
inline void opTimeUsedLog(const std::string& /*tag*/) {}

}  // namespace qj::debug
