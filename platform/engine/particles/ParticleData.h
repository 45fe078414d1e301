#pragma once
// The particles of one emitter: an array for each value, index i one particle.

#include <cstddef>
#include <vector>

namespace engine {

struct ParticleData {
    using Values = std::vector<float>;

    Values x, y;
    Values startX, startY;  // where the emitter stood when the particle was born
    Values red, green, blue, alpha;
    Values redChange, greenChange, blueChange, alphaChange;  // changes are per second
    Values size, sizeChange;
    Values rotation, rotationChange;  // degrees, clockwise
    Values life;                      // seconds left

    // Gravity mode.
    Values directionX, directionY;
    Values radialAccel, tangentialAccel;

    // Radius mode; radians.
    Values angle, angleChange;
    Values radius, radiusChange;

    std::vector<int> atlasIndex;  // the particle's quad in a batch, counted from the emitter's first

    // Makes room for so many. False, with everything as it was, when memory is short.
    bool init(int capacity);
    int capacity() const { return static_cast<int>(atlasIndex.size()); }

    // All values, the quad in a batch too.
    void copyParticle(int to, int from);
};

}  // namespace engine
