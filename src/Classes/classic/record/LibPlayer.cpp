/*
 * Stores a point in 28 bits: x in the upper 14, y in the lower 14, both in two's complement.
 */
#include "Classes/classic/record/LibPlayer.h"

namespace {

constexpr int bits = 14;
constexpr int mask = (1 << bits) - 1;

float signedPart(int part) {
    part &= mask;
    // For example, 16383 has its top bit set and becomes 16383 - 16384 = -1.
    return static_cast<float>(part >> (bits - 1) ? part - (1 << bits) : part);
}

}  // namespace

int LibPlayer::compress(engine::Vec2 point) {
    return (static_cast<int>(point.x) & mask) << bits | (static_cast<int>(point.y) & mask);
}

engine::Vec2 LibPlayer::decompress(int packed) {
    return {signedPart(packed >> bits), signedPart(packed)};
}
