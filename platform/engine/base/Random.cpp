/*
 * Gives each thread its own generator, seeded on that thread's first draw from a shared counter if
 * `seed` has set one, and otherwise from the random device.
 */
#include "engine/base/Random.h"

#include <mutex>
#include <optional>

namespace engine {
namespace {

std::mutex seedLock;
std::optional<uint32_t> nextSeed;

uint32_t firstSeed() {
    std::lock_guard guard(seedLock);
    return nextSeed ? (*nextSeed)++ : std::random_device{}();
}

}  // namespace

std::mt19937& Random::engine() {
    thread_local std::mt19937 generator(firstSeed());
    return generator;
}

void Random::seed(uint32_t number) {
    // Must come before the lock: a thread's first call to `engine` takes `seedLock` itself, and
    // locking it twice would hang.
    std::mt19937& own = engine();
    std::lock_guard guard(seedLock);
    own.seed(number);
    nextSeed = number + 1;
}

int Random::integer(int a, int b) {
    return b < a ? a : std::uniform_int_distribution<int>(a, b)(engine());
}

float Random::real() {
    // 24 bits fill a float exactly, so the result never rounds up to 1.
    return static_cast<float>(engine()() >> 8) * 0x1p-24f;
}

float Random::real(float a, float b) {
    const float value = a + (b - a) * real();
    // Rounding can lift the sum to b, which must stay excluded.
    return value < b ? value : a;
}

}  // namespace engine
