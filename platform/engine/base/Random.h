#pragma once
// The shared random engine: one for each thread, so that searches may draw on their workers.

#include <cstdint>
#include <random>

namespace engine {

class Random {
public:
    // The calling thread's engine, seeded from the system's random device unless `seed` was called.
    static std::mt19937& engine();

    // Reseeds the calling thread's engine. Threads that draw for the first time afterwards get number + 1,
    // number + 2 and so on, in the order of their first draws.
    static void seed(uint32_t number);

    // Both ends possible; `a` when b lies below a.
    static int integer(int a, int b);

    static float real();                  // [0, 1)
    static float real(float a, float b);  // [a, b)
};

}  // namespace engine
