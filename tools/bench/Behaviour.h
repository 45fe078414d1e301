#pragma once
// Computes a checksum for each part of the game's behaviour: the analysis of boards, the searches, the rules
// for full lines and the dealing of each strategy group. Every change of behaviour changes a checksum.
//
// A test compares the checksums with tests/behaviour.txt. They must be the same in every run, so each part
// uses seeded random numbers only, and leaves out answers that depend on time or on threads.

#include <cmath>
#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "Classes/analysis/BoardRecords.h"

class Digest {
public:
    template <class... Values>
    void add(const Values&... values) {
        (take(values), ...);
    }
    uint32_t number() const { return static_cast<uint32_t>(hash >> 32); }

private:
    template <class Value>
    requires std::integral<Value> || std::is_enum_v<Value>
    void take(Value value) {
        hash = (hash ^ static_cast<uint64_t>(value)) * 0x9e3779b97f4a7c15;
        hash ^= hash >> 29;
    }
    // Adds the value to the checksum. Rounds it to thousandths, because the digits behind them depend on the
    // compiler.
    template <std::floating_point Value>
    void take(Value value) {
        take(std::llround(value * 1000));
    }
    void take(BitBoard set) { add(static_cast<uint64_t>(set), static_cast<uint64_t>(set >> 64)); }
    void take(AlgoVec2 point) { add(point.x, point.y); }
    void take(engine::Vec2 point) { add(point.x, point.y); }
    template <class Value>
    void take(const std::vector<Value>& list) {
        take(list.size());
        for (const Value& value : list) take(value);
    }

    uint64_t hash = 1;
};

void addAnalysis(Digest& digest);
void addSearches(Digest& digest);
void addDeals(int strategyGroup, Digest& digest);
void addClassicLines(Digest& digest);
void addLevelLines(Digest& digest);
