/*
 * Places new particles on or in a shape and lets them fly off from it. Start chooses the shape by
 * `type`, draws a position and a direction relative to the emitter for each new particle and
 * passes them to EmitterStoreData, which rotates and scales them and writes them to the particle.
 * This builds on the position and velocity that the particle already has, so those must be set
 * first. CalculateProceduralBounds describes the same shapes separately, so a change to a shape in
 * Start needs a matching change there.
 */
#include "kparticle/modules/ShapeModule.h"

#include <algorithm>
#include <cmath>

#include "kparticle/VectorMath.h"

namespace KQV {

namespace {

using engine::Vec3;

// Both vectors are relative to the emitter. The direction may have a length other than 1, since
// EmitterStoreData normalizes it.
struct Placement {
    Vec3 position, direction;
};

// Returns a random point on the circle with radius 1 around the z axis.
Vec3 drawOnCircle(Rand& random) {
    const float angle = 6.2831855f * (1 - random.GetFloat());
    return NormalizeSafe({std::cos(angle), std::sin(angle), 0});
}

// Returns a random point on the sphere with radius 1.
Vec3 drawOnSphere(Rand& random) {
    // Drawing the height evenly spreads the points evenly over the surface, because slices of
    // equal height cut equal areas from a sphere. `across` is the radius of the slice: a `z` of
    // 0.6 gives 0.8.
    const float z = 1 - 2 * random.GetFloat(), across = std::sqrt(1 - z * z);
    const float angle = 6.2831855f * (1 - random.GetFloat());
    return {across * std::cos(angle), across * std::sin(angle), z};
}

// Mirrors the lower half upwards, which keeps an even spread without drawing again.
Vec3 upperHalf(Vec3 v) {
    return {v.x, v.y, std::abs(v.z)};
}

bool isLess(Vec3 a, Vec3 b) {
    return a.x < b.x && a.y < b.y && a.z < b.z;
}
Vec3 minOf(Vec3 a, Vec3 b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
}
Vec3 maxOf(Vec3 a, Vec3 b) {
    return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
}

}  // namespace

void EmitterStoreData(const engine::Mat4& matrix, Vec3 scale, ParticleSystemParticles& particles, size_t i,
                      Vec3& position, Vec3& direction, Rand& random, bool randomize) {
    if (randomize) direction = drawOnSphere(random);
    direction = NormalizeSafe(direction);
    // The scale works along the emitter's own axes, so it comes before the rotation. The direction
    // is not scaled, so a stretched emitter does not make particles faster.
    position = matrix.transformDirection(Multiply(position, scale));
    // The old velocity supplies the speed and is then replaced. A particle whose velocity is 0
    // here stays at rest.
    particles.velocity[i] = matrix.transformDirection(direction * particles.velocity[i].length());
    particles.position[i] += position;

    if (!particles.usesAxisOfRotation) return;
    // A squared length of 0.01 is a length of 0.1. For a direction of length 1 this means within
    // about 6 degrees of the z axis, where its x and y are too small to give a steady axis.
    const auto isShort = [](Vec3 v) { return static_cast<double>(v.lengthSquared()) <= 0.01; };

    // The particle rotates around an axis at a right angle to its direction of flight. If it flies forwards,
    // along z, the axis is at a right angle to the way from the emitter to the particle instead.
    Vec3 axis{-direction.y, direction.x, 0};
    if (isShort(axis)) axis = {-position.y, position.x, 0};
    // The particle is also close to the z axis through the emitter, so neither vector gives an
    // axis and y is taken.
    if (isShort(axis)) axis = {0, 1, 0};
    particles.axisOfRotation[i] = axis.normalized();
}

void ShapeModule::Start(const ParticleSystemReadOnlyState& /*settings*/, const ParticleSystemState& state,
                        ParticleSystemParticles& particles, const engine::Mat4& matrix, size_t first,
                        float /*t*/) {
    const size_t end = particles.array_size();
    // Calls `place` anew for each particle, because EmitterStoreData changes the vectors it gets.
    // The draws for the place come before those for a random direction.
    const auto placeAll = [&](bool randomize, auto place) {
        for (size_t i = first; i < end; i++) {
            Placement at = place(i);
            EmitterStoreData(matrix, state.emitterScale, particles, i, at.position, at.direction, random,
                             randomize);
        }
    };

    // the inner share of the radius, in which no particles start
    const float hollow = 1 - std::clamp(radiusThickness, 0.f, 1.f);
    const float radians = angle / 360 * 2 * 3.1415927f;
    // At the rim, where `q` has the length 1, these two give a direction that leans outwards by
    // `angle`. In the middle the sideways part is 0, and the direction runs along z.
    const float sine = std::sin(radians), cosine = std::cos(radians);
    // Returns the direction in which the cone opens at the point `q` of its base. The base has the radius 1
    // here.
    const auto alongCone = [&](Vec3 q) { return Vec3(sine * q.x, sine * q.y, cosine); };
    // The square root spreads the points evenly over the disc, since area grows with the square of
    // the radius: a quarter of the area lies within half the radius.
    const auto anywhereInCone = [&] {
        const Vec3 q = drawOnCircle(random);
        return alongCone(q * std::sqrt(1 - random.GetFloat()));
    };
    // Blends between the rim and the inner edge: with `hollow` = 0.5 and `share` = 0.4 the
    // distance is 0.6 + 0.2 = 0.8. The distance is spread evenly, not the area, so particles lie
    // closer together towards the middle.
    const auto drawOnBase = [&] {
        const float share = random.GetFloat(), inner = std::max(hollow, 0.001f);
        return drawOnCircle(random) * ((1 - share) + inner * share);
    };
    // Starts at the base point and goes up to `length` along the slant. The direction is
    // normalized for this because it is shorter than 1 inside the rim.
    const auto drawAlongSide = [&](Vec3 q) {
        const Vec3 direction = alongCone(q);
        return Placement{q * radius + NormalizeSafe(direction) * (length * random.GetFloat()), direction};
    };
    // Volume grows with the cube of the radius, so the blend is made between cubes and the root
    // taken afterwards. With `hollow` = 0.5 the distance runs from 1 at `share` = 0 to the cube
    // root of 0.125, which is 0.5, at `share` = 1.
    const auto drawInSphere = [&] {
        const float share = random.GetFloat();
        const float way = std::pow((1 - share) + share * hollow * hollow * hollow, 0.33333334f);
        return drawOnSphere(random) * radius * way;
    };

    // A type without a case leaves the new particles with the position and velocity they already
    // have.
    switch (type) {
        case SphereVolume:
            return placeAll(randomDirection, [&](size_t) {
                const Vec3 p = drawInSphere();
                // The position doubles as the direction, so particles fly straight away from the
                // center.
                return Placement{p, p};
            });
        case SphereSurface:
            return placeAll(randomDirection, [&](size_t) {
                const Vec3 p = drawOnSphere(random) * radius;
                return Placement{p, p};
            });
        case HemisphereVolume:
            return placeAll(randomDirection, [&](size_t) {
                const Vec3 p = upperHalf(drawInSphere());
                return Placement{p, p};
            });
        case HemisphereSurface:
            return placeAll(randomDirection, [&](size_t) {
                const Vec3 p = upperHalf(drawOnSphere(random) * radius);
                return Placement{p, p};
            });
        case ConeBase:
            // Passes false because this shape handles `randomDirection` itself: the random
            // direction stays within the cone instead of covering the whole sphere.
            return placeAll(false, [&](size_t) {
                const Vec3 q = drawOnBase();
                return Placement{q * radius, randomDirection ? anywhereInCone() : alongCone(q)};
            });
        case Box:
            return placeAll(randomDirection, [&](size_t) {
                const float x = 1 - 2 * random.GetFloat(), y = 1 - 2 * random.GetFloat(),
                            z = 1 - 2 * random.GetFloat();
                // The factors run from -1 to 1, so half an edge is the farthest a particle gets
                // from the center: `boxX` = 4 gives -2 to 2.
                return Placement{{boxX / 2 * x, boxY / 2 * y, boxZ / 2 * z}, {0, 0, 1}};
            });
        case ConeBaseRim:
            return placeAll(false, [&](size_t) {
                const Vec3 q = drawOnCircle(random);
                return Placement{q * radius, randomDirection ? anywhereInCone() : alongCone(q)};
            });
        case ConeVolume:
            return placeAll(randomDirection, [&](size_t) { return drawAlongSide(drawOnBase()); });
        case ConeSurface:
            return placeAll(randomDirection, [&](size_t) { return drawAlongSide(drawOnCircle(random)); });
        case CircleArc: {
            // With `burstSpread` the arc is divided into equal parts, one for each particle. Each part has a
            // section in which its particle starts at a random point. `spreadSpaceThickness` is the length of
            // the section and `offset` its beginning, both as shares of the part.
            const float whole = arc * degreesToRadians;
            const float slot = whole / static_cast<float>(end - first);
            // Drawn once for the whole group, so the sections keep equal distances. With 4
            // particles on 360 degrees, a thickness of 0.5 and an offset of 0.2, the particle with
            // index 2 starts between 2.2 and 2.7 parts, which is 198 to 243 degrees.
            const float offset = burstSpread ? (1 - spreadSpaceThickness) * random.GetFloat() : 0;
            return placeAll(randomDirection, [&](size_t i) {
                const float share = random.GetFloat(), outwards = random.GetFloat();
                const float turn =
                    burstSpread
                        ? slot * (share * spreadSpaceThickness + offset + static_cast<float>(i - first))
                        : whole * share;
                const Vec3 direction{std::cos(turn), std::sin(turn), 0};
                const float way = std::sqrt(outwards + std::sqrt(hollow) * (1 - outwards));
                return Placement{direction * (radius * way), direction};
            });
        }
        default:
            return;
    }
}

void ShapeModule::CalculateProceduralBounds(engine::AABB& box, Vec3 scale, engine::Vec2 speeds) const {
    const float radians = angle / 360 * 2 * 3.1415927f, sine = std::sin(radians);
    Vec3 least{-1, -1, -1}, most{1, 1, 1};  // smallest and largest x, y and z of the start directions
    const auto isCone = type == ConeBase || type == ConeBaseRim || type == ConeVolume || type == ConeSurface;
    // Directions in a cone lean sideways by at most the sine of its angle and do not point
    // backwards.
    if (isCone) least = {-sine, -sine, 0}, most = {sine, sine, 1};
    switch (type) {
        case SphereVolume:
        case SphereSurface:
            box = {{-radius, -radius, -radius}, {radius, radius, radius}};
            break;
        case HemisphereVolume:
        case HemisphereSurface:
            box = {{-radius, -radius, 0}, {radius, radius, radius}};
            least.z = 0;
            break;
        case CircleArc:
            // The circle is flat and particles leave it within its plane, so they gain no height.
            // Its box is the same as that of a cone's base.
            least.z = most.z = 0;
            [[fallthrough]];
        case ConeBase:
        case ConeBaseRim:
            box = {{-radius, -radius, 0}, {radius, radius, 0}};
            break;
        case Box:
            box.max = Vec3(boxX, boxY, boxZ) * 0.5f;
            box.min = box.max * -1;
            least = {0, 0, 0}, most = {0, 0, 1};
            break;
        case ConeVolume:
        case ConeSurface: {
            // The slant widens the cone: radius 1, length 5 and 25 degrees give a reach of about 1
            // + 5 * 0.42 = 3.1 and a height of about 4.5.
            const float reach = radius + length * sine;
            box = {{-reach, -reach, 0}, {reach, reach, length * std::cos(radians)}};
            break;
        }
    }
    // The scale comes before the flight is added, since EmitterStoreData scales positions but not
    // directions.
    box = {Multiply(box.min, scale), Multiply(box.max, scale)};

    auto [slowest, fastest] = speeds;
    // Random directions can point anywhere, except for the two base shapes, where Start keeps them
    // within the cone. The sign of a speed then makes no difference, so the absolute values are
    // used.
    if (randomDirection && type != ConeBase && type != ConeBaseRim) {
        least = {-1, -1, -1}, most = {1, 1, 1};
        slowest = std::abs(slowest), fastest = std::abs(fastest);
    }
    // Widens the box by the flight at the largest speed: a sphere of radius 1 and a flight of 10
    // move the lower corner from -1 to -11.
    box.min = minOf(box.min, least * fastest + box.min);
    box.max = maxOf(box.max, most * fastest + box.max);
    const Vec3 a = least * slowest, b = most * slowest;
    box.min = minOf(box.min, isLess(a, b) ? a : b);
    box.max = maxOf(box.max, isLess(b, a) ? a : b);
}

// The limits for `type` also let through 6 and 11, which have no case in Start. `radiusThickness`
// is not limited here; Start clamps it when it is used.
void ShapeModule::CheckConsistency() {
    type = std::clamp(type, 0, 11);
    radius = std::max(radius, 0.01f);
    angle = std::clamp(angle, 0.f, 90.f);
    length = std::max(length, 0.f);
    boxX = std::max(boxX, 0.f), boxY = std::max(boxY, 0.f), boxZ = std::max(boxZ, 0.f);
}

void ShapeModule::AwakeFromLoad(const KParticleSystem* /*system*/,
                                const ParticleSystemReadOnlyState& settings) {
    ResetSeed(settings);
}

// As in InitialModule, 0 asks for a seed from the global source, and another value makes the
// sequence repeatable.
void ShapeModule::ResetSeed(const ParticleSystemReadOnlyState& settings) {
    random.SetSeed(settings.randomSeed != 0 ? settings.randomSeed : GetGlobalRandomSeed());
}

}  // namespace KQV
