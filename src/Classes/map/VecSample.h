#pragma once

#include <cstdint>
#include <random>
#include <utility>
#include <vector>

#include "engine/base/Clock.h"

// Shuffles a list. Within one second, all lists of the same length are shuffled in the same way.
template <class T>
void shuffleByTime(std::vector<T>& list) {
    std::minstd_rand random(static_cast<uint64_t>(engine::Clock::seconds()) % std::minstd_rand::modulus);
    for (size_t k = 0; k + 1 < list.size(); ++k) {
        const size_t other = std::uniform_int_distribution<size_t>(k, list.size() - 1)(random);
        std::swap(list[k], list[other]);
    }
}

// Returns `count` elements of the list, chosen at random and in random order. Returns all if there are fewer.
template <class T>
std::vector<T> VecSample(std::vector<T> list, int count) {
    shuffleByTime(list);
    if (static_cast<size_t>(count) < list.size()) list.resize(count);
    return list;
}
