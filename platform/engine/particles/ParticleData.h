#pragma once

#include <cstddef>
#include <vector>

namespace engine {

// The particles of one emitter. There is an array for each value; an index means the same particle in all
// arrays.
struct ParticleData {
    using Values = std::vector<float>;

    Values x, y;
    Values startX, startY;  // the emitter's place at the particle's birth; (0, 0) if grouped
    Values red, green, blue, alpha;
    Values redChange, greenChange, blueChange, alphaChange;  // changes of the colour per second
    Values size, sizeChange;
    Values rotation, rotationChange;  // degrees, clockwise
    Values life;                      // seconds until the particle dies

    // In gravity mode: the velocity.
    Values directionX, directionY;
    // In gravity mode: the accelerations away from the emitter and around it.
    Values radialAccel, tangentialAccel;

    // In radius mode: the place on a circle around the emitter. Angles are in radians.
    Values angle, angleChange;
    Values radius, radiusChange;

    std::vector<int> atlasIndex;  // the particle's quad in a batch, counted from the emitter's first one

    // Replaces the arrays by new ones for `capacity` particles. Without enough memory, returns false and
    // changes nothing.
    bool init(int capacity);
    int capacity() const { return static_cast<int>(atlasIndex.size()); }

    // Copies all values of a particle, including the index of its quad.
    void copyParticle(int to, int from);
};

}  // namespace engine
