#pragma once
// Measures how long things take.

#include <cstdint>
#include <functional>
#include <string>

namespace qj::debug {

int64_t getuSecond();  // milliseconds since 1970

// Runs the function and gives its milliseconds.
double getFuncProcessDuration(const std::function<void()>& function, bool print);

// Marks a place in the code for a debugger; it writes nothing.
inline void opTimeUsedLog(const std::string& /*tag*/) {}

}  // namespace qj::debug
