/*
 * Sizes and copies the parallel arrays that hold the particles of one emitter. Both functions walk
 * one list of pointers to members for the float arrays and handle the integer array of quad
 * numbers beside it. So the values of a slot are sized together and moved together, and one index
 * keeps its meaning in all arrays.
 */
#include "engine/particles/ParticleData.h"

#include <new>
#include <numeric>
#include <utility>

namespace engine {

namespace {

// An array that is missing here would stay empty after `init`, and reading a particle's value from
// it would go past its end.
constexpr ParticleData::Values ParticleData::*allValues[] = {&ParticleData::x,
                                                             &ParticleData::y,
                                                             &ParticleData::startX,
                                                             &ParticleData::startY,
                                                             &ParticleData::red,
                                                             &ParticleData::green,
                                                             &ParticleData::blue,
                                                             &ParticleData::alpha,
                                                             &ParticleData::redChange,
                                                             &ParticleData::greenChange,
                                                             &ParticleData::blueChange,
                                                             &ParticleData::alphaChange,
                                                             &ParticleData::size,
                                                             &ParticleData::sizeChange,
                                                             &ParticleData::rotation,
                                                             &ParticleData::rotationChange,
                                                             &ParticleData::life,
                                                             &ParticleData::directionX,
                                                             &ParticleData::directionY,
                                                             &ParticleData::radialAccel,
                                                             &ParticleData::tangentialAccel,
                                                             &ParticleData::angle,
                                                             &ParticleData::angleChange,
                                                             &ParticleData::radius,
                                                             &ParticleData::radiusChange};

}  // namespace

bool ParticleData::init(int capacity) {
    const auto size = static_cast<size_t>(capacity);
    try {
        // The new arrays are built in a local object and moved in at the end. If memory runs out
        // halfway, only the local ones are lost.
        ParticleData room;
        for (const auto values : allValues) (room.*values).resize(size);
        room.atlasIndex.resize(size);
        // Slot i starts with quad i: a capacity of 4 gives 0, 1, 2, 3.
        std::iota(room.atlasIndex.begin(), room.atlasIndex.end(), 0);
        *this = std::move(room);
        return true;
    } catch (const std::bad_alloc&) {
        return false;
    }
}

// Both slots name the same quad afterwards: with quads {0, 1, 2}, copying 2 to 0 gives {2, 1, 2}.
// A caller that still needs the old quad of `to` must read it first.
void ParticleData::copyParticle(int to, int from) {
    for (const auto values : allValues) (this->*values)[size_t(to)] = (this->*values)[size_t(from)];
    atlasIndex[size_t(to)] = atlasIndex[size_t(from)];
}

}  // namespace engine
