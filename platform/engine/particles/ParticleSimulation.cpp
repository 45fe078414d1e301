// How particles are born, live and die.

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/EngineConfig.h"
#include "engine/particles/NewParticles.h"
#include "engine/particles/ParticleBatchNode.h"
#include "engine/particles/ParticleEmitter.h"

namespace engine {

namespace {

constexpr float degreesToRadians = std::numbers::pi_v<float> / 180;

}  // namespace

// The order matters. New particles come first, so they already age and move in this call. The dead
// go before `move` and `changeLooks`, so that the infinite or undefined rates of a particle born
// with 0 seconds to live are not applied.
void ParticleEmitter::update(float seconds) {
    // A hidden emitter then stands still altogether: nothing is born, ages or dies.
    if (!isVisible() && EngineConfig::isParticleUpdateOptimize()) return;
    Node::update(seconds);
    emitDue(seconds);
    for (int i = 0; i < particleCount_; ++i) particles_.life[size_t(i)] -= seconds;
    // False means that the emitter has left its parent and may be gone, so no member is touched
    // after it.
    if (!removeDead()) return;
    move(seconds, gravity_);
    changeLooks(seconds);
    finishUpdate();
}

void ParticleEmitter::move(float seconds, Vec2 gravity) {
    if (emitterMode == Mode::Gravity) {
        fall(seconds, gravity);
    } else {
        circle(seconds);
    }
}

// Emits what has come due. `emitCounter_` holds the seconds not yet spent on particles: at 10 a
// second and 0.25 seconds saved, 2 particles are born and 0.05 seconds stay. Unless
// `owesWhileFull` is set, no time adds up while there is no room, so the wait is not made up for
// later.
void ParticleEmitter::emitDue(float seconds, bool owesWhileFull) {
    if (!active_ || !(emissionRate > 0)) return;
    const float interval = 1 / emissionRate;
    const float wanted = static_cast<float>(totalParticles_) * getStage().capacityFactor;
    // The smaller value is chosen among floats, so a huge factor cannot overflow the int. With 100
    // particles, a factor of 0.5 and 60 alive, `room` is -10.
    const int capacity = static_cast<int>(std::min(wanted, static_cast<float>(particles_.capacity())));
    const int room = capacity - particleCount_;
    if (room > 0 || owesWhileFull) emitCounter_ = std::max(0.0f, emitCounter_ + seconds);

    // The emission rate is infinite when particles live for 0 seconds. Then the free room alone decides how
    // many are emitted.
    const float due = emitCounter_ / interval;
    // `due` may be infinite, or not a number when 0 is divided by 0. Both fail the comparison and
    // give `room` without a cast to int. A negative room also comes out here and makes
    // `addParticles` drop the surplus.
    const int count = due < static_cast<float>(room) ? static_cast<int>(due) : room;
    addParticles(count);
    emitCounter_ -= static_cast<float>(count) * interval;

    elapsed_ = std::max(0.0f, elapsed_ + seconds);
    if (duration != -1 && duration < elapsed_) stopSystem();
}

// Later fills read what earlier ones stored, as a rate of change needs the start value and the
// life. Keep `life` first, start values before their changes, and `startMoving` last, since it may
// overwrite the rotation.
void ParticleEmitter::addParticles(int count) {
    if (emissionsPaused_ || count == 0) return;
    if (count < 0) return dropParticles(-count);
    NewParticles born = takeSlots(count);
    ParticleData& p = particles_;
    born.fill(p.life, [&](size_t) { return std::max(0.0f, born.pick(life)); });
    startPlaces(born);
    startColors(born);
    born.fill(p.size, [&](size_t) { return std::max(0.0f, born.pick(startSize)); });
    born.fill(p.sizeChange, [&](size_t i) {
        // An end size of -1 keeps the start size. Otherwise growing from 10 to 30 in 2 seconds
        // gives 10 a second.
        if (endSize.value == -1) return 0.0f;
        return (std::max(0.0f, born.pick(endSize)) - p.size[i]) / p.life[i];
    });
    born.fill(p.rotation, [&](size_t) { return born.pick(startSpin); });
    born.fill(p.rotationChange, [&](size_t i) { return (born.pick(endSpin) - p.rotation[i]) / p.life[i]; });
    startMoving(born);
}

// Claims the slots right after the living particles, which fill the arrays without gaps. Capacity
// is not checked here, so the caller must ask for no more than the free room, as `emitDue` does.
NewParticles ParticleEmitter::takeSlots(int count) {
    const auto begin = static_cast<size_t>(particleCount_);
    particleCount_ += count;
    return {begin, begin + static_cast<size_t>(count)};
}

void ParticleEmitter::startPlaces(NewParticles& born) {
    const Vec2 birthPlace = getBirthPlace();
    born.fill(particles_.startX, [&](size_t) { return birthPlace.x; });
    born.fill(particles_.startY, [&](size_t) { return birthPlace.y; });
    born.fill(particles_.x, [&](size_t) { return born.pick({sourcePosition.x, posVar.x}); });
    born.fill(particles_.y, [&](size_t) { return born.pick({sourcePosition.y, posVar.y}); });
}

void ParticleEmitter::startColors(NewParticles& born) {
    ParticleData& p = particles_;
    const auto fillChannel = [&](ParticleData::Values& values, float value, float variance) {
        born.fill(values, [&](size_t) { return std::clamp(born.pick({value, variance}), 0.0f, 1.0f); });
    };
    fillChannel(p.red, startColor.r, startColorVar.r);
    fillChannel(p.green, startColor.g, startColorVar.g);
    fillChannel(p.blue, startColor.b, startColorVar.b);
    fillChannel(p.alpha, startColor.a, startColorVar.a);
    // The change arrays first hold the end colour and are turned into change per second below. Red
    // from 1 to 0.5 over 2 seconds becomes -0.25.
    fillChannel(p.redChange, endColor.r, endColorVar.r);
    fillChannel(p.greenChange, endColor.g, endColorVar.g);
    fillChannel(p.blueChange, endColor.b, endColorVar.b);
    fillChannel(p.alphaChange, endColor.a, endColorVar.a);
    born.fill(p.redChange, [&](size_t i) { return (p.redChange[i] - p.red[i]) / p.life[i]; });
    born.fill(p.greenChange, [&](size_t i) { return (p.greenChange[i] - p.green[i]) / p.life[i]; });
    born.fill(p.blueChange, [&](size_t i) { return (p.blueChange[i] - p.blue[i]) / p.life[i]; });
    born.fill(p.alphaChange, [&](size_t i) { return (p.alphaChange[i] - p.alpha[i]) / p.life[i]; });
}

void ParticleEmitter::startMoving(NewParticles& born) {
    ParticleData& p = particles_;
    if (emitterMode == Mode::Gravity) {
        born.fill(p.radialAccel, [&](size_t) { return born.pick(radialAccel_); });
        born.fill(p.tangentialAccel, [&](size_t) { return born.pick(tangentialAccel_); });
        for (size_t i = born.begin; i < born.end; ++i) {
            const float heading = born.pick(angle) * degreesToRadians;
            const float speed = born.pick(speed_);
            p.directionX[i] = std::cos(heading) * speed;
            p.directionY[i] = std::sin(heading) * speed;
            if (!rotationIsDir_) continue;
            // Taken from the velocity rather than from `heading`, because a negative speed points
            // the other way. This replaces the rotation picked in `addParticles`.
            p.rotation[i] = turnAlong(std::atan2(p.directionY[i], p.directionX[i]) / degreesToRadians, born);
        }
    } else {
        born.fill(p.radius, [&](size_t) { return born.pick(startRadius_); });
        born.fill(p.angle, [&](size_t) { return born.pick(angle) * degreesToRadians; });
        born.fill(p.angleChange, [&](size_t) { return born.pick(rotatePerSecond_) * degreesToRadians; });
        born.fill(p.radiusChange, [&](size_t i) {
            // An end radius of -1 keeps the distance constant.
            if (endRadius_.value == -1) return 0.0f;
            return (born.pick(endRadius_) - p.radius[i]) / p.life[i];
        });
    }
}

// Headings grow counterclockwise but rotations clockwise, hence the sign.
float ParticleEmitter::turnAlong(float heading, NewParticles& /*born*/) const {
    return -heading;
}

Vec2 ParticleEmitter::getBirthPlace() const {
    if (positionType == PositionType::Free) return convertToWorldSpace({0, 0});
    return positionType == PositionType::Relative ? getPosition() : Vec2();
}

// Gives up the last slots and stops early when none are left. `count` is a copy, so passing
// `particleCount_` itself works although that shrinks in the loop.
void ParticleEmitter::dropParticles(int count) {
    for (; count > 0 && particleCount_ > 0; --count) {
        --particleCount_;
        if (batchNode_)
            batchNode_->disableParticle(atlasIndex_ + particles_.atlasIndex[size_t(particleCount_)]);
    }
}

// Returns false when the emitter has removed itself. After a death `i` stays put, because the
// particle moved into the slot has not been checked yet.
bool ParticleEmitter::removeDead() {
    for (int i = 0; i < particleCount_;) {
        if (particles_.life[size_t(i)] > 0) {
            ++i;
            continue;
        }
        // The last particle moves to the dead one's slot but keeps its own quad in the batch. The dead one's
        // quad goes to the last slot, which is then given up.
        const int last = particleCount_ - 1;
        const int quad = particles_.atlasIndex[size_t(i)];
        copyParticle(i, last);
        particles_.atlasIndex[size_t(last)] = quad;
        dropParticles(1);
        if (particleCount_ == 0 && autoRemoveOnFinish) {
            unscheduleUpdate();
            removeFromParent();
            return false;
        }
    }
    return true;
}

// Moves particles by gravity, and by the forces away from the emitter and around it.
void ParticleEmitter::fall(float seconds, Vec2 gravity) {
    ParticleData& p = particles_;
    for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) {
        const float distance = std::hypot(p.x[i], p.y[i]);
        // In the very middle there is no direction away, and 1 / distance could become infinite.
        const Vec2 away = distance < 2e-37f ? Vec2() : Vec2(p.x[i], p.y[i]) * (1 / distance);
        const float outward = p.radialAccel[i], around = p.tangentialAccel[i];
        // `around` pushes along `away` turned a quarter counterclockwise, which is (-away.y,
        // away.x). The velocity changes first, so the position already uses the new one.
        p.directionX[i] += (away.x * outward - away.y * around + gravity.x) * seconds;
        p.directionY[i] += (away.y * outward + away.x * around + gravity.y) * seconds;
        p.x[i] += p.directionX[i] * seconds * static_cast<float>(yFlip);
        p.y[i] += p.directionY[i] * seconds * static_cast<float>(yFlip);
    }
}

// Works the position out anew from angle and radius, replacing the `x` and `y` picked at birth.
// Angle 0 and radius 50 give (-50, 0).
void ParticleEmitter::circle(float seconds) {
    ParticleData& p = particles_;
    for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) {
        p.angle[i] += p.angleChange[i] * seconds;
        p.radius[i] += p.radiusChange[i] * seconds;
        p.x[i] = -std::cos(p.angle[i]) * p.radius[i];
        p.y[i] = -std::sin(p.angle[i]) * p.radius[i] * static_cast<float>(yFlip);
    }
}

void ParticleEmitter::changeLooks(float seconds) {
    const auto grow = [this, seconds](ParticleData::Values& values, const ParticleData::Values& changes) {
        for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) values[i] += changes[i] * seconds;
    };
    ParticleData& p = particles_;
    grow(p.red, p.redChange);
    grow(p.green, p.greenChange);
    grow(p.blue, p.blueChange);
    grow(p.alpha, p.alphaChange);
    grow(p.size, p.sizeChange);
    // Rounding can take a size that shrinks to 0 just below it.
    for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) p.size[i] = std::max(0.0f, p.size[i]);
    grow(p.rotation, p.rotationChange);
}

void ParticleEmitter::finishUpdate() {
    updateParticleQuads();
    if (isVisible() && !batchNode_) postStep();
}

}  // namespace engine
