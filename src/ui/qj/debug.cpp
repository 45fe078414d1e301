/*
 * Reads the wall clock for timestamps and times a function call, which runs on the caller's thread
 * before the result is returned.
 */
#include "ui/qj/debug.h"

#include <chrono>
#include <cstdio>

#include "engine/base/Clock.h"

namespace qj::debug {

int64_t getuSecond() {
    return engine::Clock::milliseconds();
}

double getFuncProcessDuration(const std::function<void()>& function, bool print) {
    // A steady clock does not jump when the system time is changed.
    const auto start = std::chrono::steady_clock::now();
    function();
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    if (print) std::printf("\n%s-->%f\n", "getFuncProcessDuration", passed.count());
    return passed.count();
}

}  // namespace qj::debug
