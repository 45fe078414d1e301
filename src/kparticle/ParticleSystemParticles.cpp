/*
 * Stores particles as one array per attribute, where the same index in each array in use means the
 * same particle. Resizing, swapping, assigning and merging go through forEachArray, which keeps
 * the arrays in step and skips optional attributes that are not in use. AddParticle, array_lerp
 * and `exchange` name the attributes themselves, so a new attribute has to be considered there as
 * well as in forEachArray. An optional attribute must be switched on with its SetUses method
 * before its elements are accessed.
 */
#include "kparticle/ParticleSystemParticles.h"

#include <algorithm>

#include "kparticle/VectorMath.h"

using namespace engine;

namespace KQV {

// Calls `visit` once for each attribute of particles, such as position or size. Passes it a function `array`:
// `array(particles)` returns the array with this attribute. Optional attributes are left out unless `extras`
// names them.
template <class Visitor>
void ParticleSystemParticles::forEachArray(const Extras& extras, Visitor&& visit) {
    using P = ParticleSystemParticles;
    // Wraps a member pointer in a function that works on const and non-const sets alike, so a
    // visitor can fetch the same attribute from two sets.
    const auto plain = [&visit](auto member) {
        visit([member](auto& particles) -> auto& { return particles.*member; });
    };
    // The order of these calls is also the order of the arrays in the block that
    // array_assign_external divides up. Changing it changes that layout.
    plain(&P::position);
    plain(&P::velocity);
    plain(&P::animatedVelocity);
    plain(&P::rotation);
    if (extras.rotationalSpeed) plain(&P::rotationalSpeed);
    plain(&P::size);
    plain(&P::color);
    plain(&P::randomSeed);
    plain(&P::lifetime);
    plain(&P::startLifetime);
    if (extras.axisOfRotation) plain(&P::axisOfRotation);
    for (int i = 0; i < extras.emitAccumulators; ++i)
        visit([i](auto& particles) -> auto& { return particles.emitAccumulator[i]; });
}

void ParticleSystemParticles::array_resize(size_t size) {
    // Optional arrays that are not in use keep their old size; the SetUses methods bring them to
    // the right size later. New elements hold no defined values until somebody writes them.
    forEachArray(getExtras(), [&](auto array) { array(*this).resize(size); });
}

void ParticleSystemParticles::element_swap(size_t i, size_t j) {
    forEachArray(getExtras(), [&](auto array) { std::swap(array(*this)[i], array(*this)[j]); });
}

void ParticleSystemParticles::element_assign(size_t to, size_t from) {
    // Overwrites one particle by another, which itself stays where it is.
    forEachArray(getExtras(), [&](auto array) { array(*this)[to] = array(*this)[from]; });
}

// Copies the particles of `other`. Arrays that this set uses, but `other` does not, are filled with zeros.
void ParticleSystemParticles::array_assign(const ParticleSystemParticles& other) {
    const size_t count = other.array_size();
    forEachArray(getExtras(), [&](auto array) {
        const auto& source = array(other);
        auto& own = array(*this);
        // An array that `other` does not use normally has a different size from its particle
        // count, and this is how it is recognised.
        if (source.size() == count) {
            own = source;
        } else {
            own.resize(count, {});
        }
    });
}

// Lays the arrays one after another over the block, without gaps. The block must have room for
// `count` elements of each array in use, so these must be decided before the block is measured. It
// stays the caller's and has to live as long as the arrays point into it.
void ParticleSystemParticles::array_assign_external(void* block, int count) {
    const auto size = static_cast<size_t>(count);
    auto* next = static_cast<std::byte*>(block);
    forEachArray(getExtras(), [&](auto array) {
        auto& own = array(*this);
        using Element = std::remove_reference_t<decltype(own[0])>;
        own.assignExternal(reinterpret_cast<Element*>(next), size);
        // For 100 elements of 4 bytes each, the next array starts 400 bytes further on.
        next += size * sizeof(Element);
    });
}

// Writes the particles of `source` from index `at` on. It does not grow the arrays: they must
// already hold at least `at` plus the source's count. Arrays excluded by `withAxis` or
// `withAccumulators` are not touched, so their new elements still have to be filled by the caller.
void ParticleSystemParticles::array_merge_preallocated(const ParticleSystemParticles& source, size_t at,
                                                       bool withAxis, bool withAccumulators) {
    const size_t count = source.array_size();
    const Extras extras{usesRotationalSpeed, usesAxisOfRotation && withAxis,
                        withAccumulators ? numEmitAccumulators : 0};
    forEachArray(extras, [&](auto array) {
        const auto& from = array(source);
        // How many values to copy; 0 if `source` does not use this array.
        const size_t given = std::min(count, from.size());
        auto* const to = array(*this).begin() + at;
        // copy_n returns the position after the last copied value, and the fill goes on from
        // there. If 3 particles are merged and `source` lacks the attribute, nothing is copied and
        // 3 default values are written.
        std::fill(std::copy_n(from.begin(), given, to), to + count, std::decay_t<decltype(*to)>());
    });
}

// Blends two states of the same particles, matched by index, so `b` needs at least as many as `a`.
// Only the attributes named in the loop are written. Size, colour, random seed, start lifetime,
// axis and accumulators in `out` are left as they are.
void ParticleSystemParticles::array_lerp(ParticleSystemParticles& out, const ParticleSystemParticles& a,
                                         const ParticleSystemParticles& b, float t) {
    // With from = 2, to = 6 and t = 0.25 this gives 1.5 + 1.5 = 3.
    const auto mix = [t](float from, float to) { return to * t + (1 - t) * from; };
    out.array_resize(a.array_size());
    // All three sets must use the array, or the loop would index one that may be empty.
    const bool turns = a.usesRotationalSpeed && b.usesRotationalSpeed && out.usesRotationalSpeed;
    for (size_t i = 0; i < a.array_size(); ++i) {
        out.position[i] = LerpV(a.position[i], b.position[i], t);
        out.velocity[i] = LerpV(a.velocity[i], b.velocity[i], t);
        out.animatedVelocity[i] = LerpV(a.animatedVelocity[i], b.animatedVelocity[i], t);
        out.rotation[i] = mix(a.rotation[i], b.rotation[i]);
        if (turns) out.rotationalSpeed[i] = mix(a.rotationalSpeed[i], b.rotationalSpeed[i]);
        out.lifetime[i] = mix(a.lifetime[i], b.lifetime[i]);
    }
}

void ParticleSystemParticles::SetUsesAxisOfRotation() {
    usesAxisOfRotation = true;
    // This sets the axis of all particles to the y axis, including those that already had one, so
    // a repeated call discards the axes.
    axisOfRotation.resize(array_size(), {0, 1, 0});
}

void ParticleSystemParticles::SetUsesRotationalSpeed() {
    usesRotationalSpeed = true;
    rotationalSpeed.resize(array_size(), 0);
}

void ParticleSystemParticles::SetUsesEmitAccumulator(int count) {
    count = std::clamp(count, 0, maxEmitAccumulators);
    // Only accumulators that are newly in use are set to 0: going from 1 to 2 keeps the values of
    // the first. Lowering the count and raising it again clears those that were dropped in
    // between.
    for (int i = numEmitAccumulators; i < count; ++i) emitAccumulator[i].resize(array_size(), 0);
    numEmitAccumulators = count;
}

void ParticleSystemParticles::AddParticle(const ParticleSystemParticle& particle) {
    // The arrays grow to exactly the new size, so without spare capacity each added particle
    // copies all the arrays in use. Capacity left from an earlier, larger size avoids this. The
    // new elements are uninitialised, so each array in use must be written below.
    array_resize(array_size() + 1);
    const size_t last = array_size() - 1;
    position[last] = particle.position;
    velocity[last] = particle.velocity;
    // Animated velocity and accumulators start at zero, whatever `particle` holds in these fields.
    animatedVelocity[last] = {};
    rotation[last] = particle.rotation;
    if (usesRotationalSpeed) rotationalSpeed[last] = particle.rotationalSpeed;
    size[last] = particle.size;
    color[last] = particle.color;
    randomSeed[last] = particle.randomSeed;
    lifetime[last] = particle.lifetime;
    startLifetime[last] = particle.startLifetime;
    if (usesAxisOfRotation) axisOfRotation[last] = particle.axisOfRotation;
    for (int i = 0; i < numEmitAccumulators; ++i) emitAccumulator[i][last] = 0;
}

namespace {

// Copies particle `i` of the set to `particle`, or the other way round: `copy` decides the direction.
template <class Set, class Particle, class Copy>
void exchange(Set& set, size_t i, Particle& particle, Copy copy) {
    copy(set.position[i], particle.position);
    copy(set.velocity[i], particle.velocity);
    copy(set.animatedVelocity[i], particle.animatedVelocity);
    // Optional attributes that the set does not use are skipped, so when copying out, those fields
    // of `particle` keep their old values.
    if (set.usesAxisOfRotation) copy(set.axisOfRotation[i], particle.axisOfRotation);
    copy(set.rotation[i], particle.rotation);
    if (set.usesRotationalSpeed) copy(set.rotationalSpeed[i], particle.rotationalSpeed);
    copy(set.size[i], particle.size);
    copy(set.color[i], particle.color);
    copy(set.randomSeed[i], particle.randomSeed);
    copy(set.lifetime[i], particle.lifetime);
    copy(set.startLifetime[i], particle.startLifetime);
    if (set.numEmitAccumulators > 0) copy(set.emitAccumulator[0][i], particle.emitAccumulator0);
    if (set.numEmitAccumulators > 1) copy(set.emitAccumulator[1][i], particle.emitAccumulator1);
}

}  // namespace

// Overwrites the first `count` particles without resizing, so the set must already have that many.
// A count of 0 or less copies nothing.
void ParticleSystemParticles::CopyFromArrayAOS(const ParticleSystemParticle* particles, int count) {
    for (int i = 0; i < count; ++i)
        exchange(*this, static_cast<size_t>(i), particles[i],
                 [](auto& own, const auto& given) { own = given; });
}

// The set must hold at least `count` particles, and `particles` must have room for them.
void ParticleSystemParticles::CopyToArrayAOS(ParticleSystemParticle* particles, int count) const {
    for (int i = 0; i < count; ++i)
        exchange(*this, static_cast<size_t>(i), particles[i],
                 [](const auto& own, auto& given) { given = own; });
}

}  // namespace KQV
