#pragma once

#include <cstdint>
#include <iterator>
#include <random>

namespace engine {

// Random numbers. Each thread has an engine of its own, so that searches may draw numbers on worker threads.
class Random {
public:
    // Returns the calling thread's random engine. The system's random device seeds the engine, unless `seed`
    // was called.
    static std::mt19937& engine();

    // Seeds the calling thread's engine with `number`. Threads that have not drawn a number yet are
    // seeded with number + 1, number + 2 and so on, in the order of their first draws.
    static void seed(uint32_t number);

    // Returns a whole number from a to b, both included. Returns a when b is less than a.
    static int integer(int a, int b);

    // Returns one of the list's elements; there must be at least one.
    template <class List>
    static auto& oneOf(List& list) {
        return list[integer(0, static_cast<int>(std::size(list)) - 1)];
    }

    static float real();                  // returns a random number from 0 to just below 1
    static float real(float a, float b);  // a random number from `a` to just below `b`, or `a` if b <= a
};

}  // namespace engine
