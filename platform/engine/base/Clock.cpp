/*
 * Tells the time from a replaceable function or, if none is set, from the system clock. A mutex
 * guards the shared pointer to that function. Readers copy the pointer under the lock and call the
 * function after releasing it, so the function may itself use Clock's `setSource` without a
 * deadlock.
 */
#include "engine/base/Clock.h"

#include <chrono>
#include <cmath>
#include <memory>
#include <mutex>

namespace engine {
namespace {

struct Source {
    std::mutex lock;
    std::shared_ptr<const std::function<double()>> function;
};

// Returns the clock's source, which is never destroyed because static objects may ask for the time in their
// destructors.
Source& source() {
    static Source& only = *new Source;
    return only;
}

// The returned copy keeps the function alive during a call, even if it is replaced meanwhile.
std::shared_ptr<const std::function<double()>> currentSource() {
    std::lock_guard guard(source().lock);
    return source().function;
}

}  // namespace

int64_t Clock::microseconds() {
    // Rounds, because the product may lie just below the whole number that is meant.
    if (const auto function = currentSource()) return std::llround((*function)() * 1e6);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::microseconds>(now).count();
}

int64_t Clock::milliseconds() {
    return microseconds() / 1000;
}

double Clock::seconds() {
    if (const auto function = currentSource()) return (*function)();
    return static_cast<double>(microseconds()) * 1e-6;
}

void Clock::setSource(std::function<double()> function) {
    std::lock_guard guard(source().lock);
    source().function =
        function ? std::make_shared<const std::function<double()>>(std::move(function)) : nullptr;
}

}  // namespace engine
