/*
 * Runs particles whose size, alpha, rotation and drift follow curves over their life, with
 * settings read from JSON. init() reads the settings, addParticles() gives new particles their
 * start values and the whole change they will go through, and update() emits, ages, moves and
 * restyles them. The engine's particle data and `expansion` share their indices, so whatever
 * copies or resizes one must do the same to the other. The quad class adds a list of frames and
 * writes each particle with the frame chosen for it.
 */
#include "engine_ext/PLWParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/files/FileUtils.h"
#include "engine/particles/NewParticles.h"
#include "engine/services/Log.h"
#include "json11/parseOrNull.h"

using namespace engine;
using json11::Json;

namespace {

constexpr int percents = 101;  // how many values a curve has: one for each percent from 0 to 100

// A missing key, or a value that is not a number, reads as 0.
float number(const Json& settings, const std::string& key) {
    return static_cast<float>(settings[key].number_value());
}

Varied varied(const Json& settings, const std::string& key, const std::string& varianceKey) {
    return {number(settings, key), number(settings, varianceKey)};
}

ColorF color(const Json& settings, const std::string& key) {
    return {number(settings, key + "Red"), number(settings, key + "Green"), number(settings, key + "Blue"),
            number(settings, key + "Alpha")};
}

// A missing key gives an empty curve, for which valueAt() returns 0. What the curve steers then
// stays at its start value.
PLWParticleSystem::Law law(const Json& settings, const std::string& key) {
    PLWParticleSystem::Law values;
    for (const Json& value : settings[key].array_items()) {
        values.push_back(static_cast<float>(value.number_value()));
    }
    return values;
}

// Takes the entry at the whole number below `place`, without blending: 37.9 reads entry 37. A
// shorter curve holds its last value, so with 50 entries a place of 80 reads entry 49. `place`
// must not be negative, because it is cast to an unsigned type.
float valueAt(const PLWParticleSystem::Law& law, float place) {
    return law.empty() ? 0 : law[std::min(static_cast<size_t>(place), law.size() - 1)];
}

// These curves hold percents of the whole change: 50 means half of it, and 150 goes past the end
// value.
float shareAt(const PLWParticleSystem::Law& law, float lifePercent) {
    return valueAt(law, lifePercent) * 0.01f;
}

std::string readText(const std::string& file) {
    return FileUtils::getInstance()->readText(file);
}

}  // namespace

// ---- Settings

PLWParticleSystem* PLWParticleSystem::createWithJsonString(const std::string& text) {
    return createObject<PLWParticleSystem>(json11::parseOrNull(text));
}

PLWParticleSystem* PLWParticleSystem::createWithJsonFile(const std::string& file) {
    return createWithJsonString(readText(file));
}

bool PLWParticleSystem::initWithJsonString(const std::string& text) {
    return init(json11::parseOrNull(text));
}

bool PLWParticleSystem::initWithJsonFile(const std::string& file) {
    return initWithJsonString(readText(file));
}

bool PLWParticleSystem::init(const Json& settings) {
    // The particle count has to be set first, because the emission rate below is worked out from
    // it.
    if (!settings.is_object() || !initWithTotalParticles(settings["maxParticles"].int_value())) return false;
    readLooks(settings);
    readMotion(settings);
    duration = number(settings, "duration");
    life = varied(settings, "particleLifespan", "particleLifespanVariance");
    // At a steady rate, about rate times life particles are alive, so this aims at 85 percent of
    // the total. With 200 particles that live 2 seconds, 85 are born each second and about 170 are
    // alive.
    emissionRate = static_cast<float>(static_cast<float>(getTotalParticles()) / life.value * 0.85);
    return true;
}

void PLWParticleSystem::readLooks(const Json& settings) {
    const auto factor = [&](const char* key) { return static_cast<uint32_t>(settings[key].int_value()); };
    setBlendFunc({factor("blendFuncSource"), factor("blendFuncDestination")});
    startColor = color(settings, "startColor");
    startColorVar = color(settings, "startColorVariance");
    endColor = color(settings, "finishColor");
    endColorVar = color(settings, "finishColorVariance");
    colorAChangeLaw = law(settings, "colorAChangeLaw");

    const auto size = [&](const std::string& key) { return varied(settings, key, key + "Variance"); };
    startParticleSizeWidth = size("startParticleSizeWidth");
    finishParticleSizeWidth = size("finishParticleSizeWidth");
    sizeWidthChangeLaw = law(settings, "sizeWidthChangeLaw");
    startParticleSizeHeight = size("startParticleSizeHeight");
    finishParticleSizeHeight = size("finishParticleSizeHeight");
    sizeHeightChangeLaw = law(settings, "sizeHeightChangeLaw");

    startSpin = varied(settings, "rotationStart", "rotationStartVariance");
    endSpin = varied(settings, "rotationEnd", "rotationEndVariance");
    spinChangeLaw = law(settings, "spinChangeLaw");

    frameRate = settings["frameRate"].int_value();
    bb_spriteFrameName = settings["bb_spriteFrameName"].string_value();
    bb_imagePath = settings["bb_imagePath"].string_value();
    bb_minIndex = settings["bb_minIndex"].int_value();
    bb_maxIndex = settings["bb_maxIndex"].int_value();
}

void PLWParticleSystem::readMotion(const Json& settings) {
    const int position = settings["positionType"].int_value();
    // A missing or unknown number means Free.
    positionType = position == 1   ? PositionType::Relative
                   : position == 2 ? PositionType::Grouped
                                   : PositionType::Free;
    posVar = {number(settings, "sourcePositionVariancex"), number(settings, "sourcePositionVariancey")};
    sourcePositionVariancez = number(settings, "sourcePositionVariancez");
    angle = varied(settings, "angle", "angleVariance");
    setRotationIsDir(settings["rotationIsDir"].bool_value());
    setSpeed(number(settings, "speed"));
    setSpeedVar(number(settings, "speedVariance"));
    setGravity({number(settings, "gravityx"), number(settings, "gravityy")});
    setRadialAccel(number(settings, "radialAcceleration"));
    setRadialAccelVar(number(settings, "radialAccelVariance"));
    setTangentialAccel(number(settings, "tangentialAcceleration"));
    setTangentialAccelVar(number(settings, "tangentialAccelVariance"));
    speedXOffset = law(settings, "speedXOffset");
    speedYOffset = law(settings, "speedYOffset");
    speedZOffset = law(settings, "speedZOffset");
    maxSpeendZOffset = number(settings, "maxSpeendZOffset");

    maxWindX = number(settings, "maxWindX");
    maxWindY = number(settings, "maxWindY");
    windOffset = law(settings, "windOffset");
    const float cycle = number(settings, "windCycle");
    windPhase = 0;
    // The phase is a place on the wind curve: a cycle of 4 seconds moves it by 25 a second. With a
    // cycle of 0 or less it stays at 0, and the wind keeps the first value of the curve.
    windPhaseRate = cycle > 0 ? 100 / cycle : 0;
}

bool PLWParticleSystem::initWithTotalParticles(int count) {
    if (!ParticleSystem::initWithTotalParticles(count)) return false;
    expansion.resize(static_cast<size_t>(particles_.capacity()));
    return true;
}

void PLWParticleSystem::setTotalParticles(int count) {
    ParticleSystem::setTotalParticles(count);
    // Must follow the call to the base class, which may change the capacity read here.
    expansion.resize(static_cast<size_t>(particles_.capacity()));
}

// ---- New particles

void PLWParticleSystem::addParticles(int count) {
    if (areEmissionsPaused() || count == 0) return;
    // A negative count takes particles away: -5 drops 5.
    if (count < 0) return dropParticles(-count);
    NewParticles born = takeSlots(count);
    ParticleData& p = particles_;
    // Sets one property for all new particles before the next property follows. The random numbers
    // come from `born` in this order, so moving a block changes which number each property gets.
    const auto each = [&](const auto& start) {
        for (size_t i = born.begin; i < born.end; ++i) start(expansion[i], i);
    };
    using Extra = PLWParticleDataExpansion;

    each([&](Extra& extra, size_t i) {
        // Slots are used again, so the values of the previous particle must go. lifePercent is not
        // set below and relies on this reset.
        extra = {};
        extra.totalLife = p.life[i] = std::max(0.0f, born.pick(life));
        // Percent of life per second: a life of 4 seconds gives 25.
        extra.lifePercentRate = 100 / extra.totalLife;
    });
    each([&](Extra& extra, size_t) {
        // abs() folds negative random numbers over. With 8 frames, 0.6 gives 4.8 and so frame 4,
        // while a full 1 would give 8, which the clamp lowers to 7. Without frames the result is
        // 0.
        const float place = std::abs(born.random.next()) * static_cast<float>(getFrameCount());
        extra.startFrame = extra.currentFrame =
            std::clamp(static_cast<int>(place), 0, std::max(0, getFrameCount() - 1));
    });
    startPlaces(born);
    each([&](Extra& extra, size_t) {
        extra.depth = born.pick({0, sourcePositionVariancez});
        // drift() multiplies the depth curve by this number, so particles spread out in depth
        // instead of moving together.
        extra.depthSpeed = born.pick({0, maxSpeendZOffset});
    });
    startColors(born);
    each([&](Extra& extra, size_t i) {
        extra.startAlpha = p.alpha[i];
        // alphaChange is a change per second, while the curve needs the change over the whole
        // life. Fading from 1 to 0 in 4 seconds is -0.25 * 4 = -1. This must come after
        // startColors(), which fills in both values.
        extra.alphaChange = p.alphaChange[i] * p.life[i];
    });

    each([&](Extra& extra, size_t) {
        extra.width = extra.startWidth = std::max(0.0f, born.pick(startParticleSizeWidth));
        extra.height = extra.startHeight = std::max(0.0f, born.pick(startParticleSizeHeight));
    });
    // A finish value of -1 means that the particle keeps its start size, apart from the variance.
    // The change is then held at -start or above, so that the size cannot end below 0. Otherwise
    // the end size is limited first: a start of 20 and a finish of 5 give -15.
    const auto changeOf = [&](float start, Varied finish) {
        if (finish.value == -1) return std::max(-start, born.pick({0, finish.variance}));
        return std::max(0.0f, born.pick(finish)) - start;
    };
    each([&](Extra& extra, size_t) {
        extra.widthChange = changeOf(extra.startWidth, finishParticleSizeWidth);
    });
    each([&](Extra& extra, size_t) {
        extra.heightChange = changeOf(extra.startHeight, finishParticleSizeHeight);
    });

    each([&](Extra&, size_t i) { p.rotation[i] = born.pick(startSpin); });
    each([&](Extra& extra, size_t i) {
        // As with the sizes, -1 means staying near the start, so an end rotation of exactly -1
        // cannot be asked for.
        extra.rotationChange =
            endSpin.value == -1 ? born.pick({0, endSpin.variance}) : born.pick(endSpin) - p.rotation[i];
    });
    startMoving(born);
    // Read after startMoving(), so that a rotation set there becomes the start of the spin curve.
    each([&](Extra& extra, size_t i) { extra.startRotation = p.rotation[i]; });
}

float PLWParticleSystem::turnAlong(float heading, NewParticles& born) const {
    // With a startSpin of 90 and a heading of 30, the result varies around 60.
    return born.pick({startSpin.value - heading, startSpin.variance});
}

void PLWParticleSystem::copyParticle(int to, int from) {
    ParticleSystem::copyParticle(to, from);
    // Without this, the moved particle would go on with the size, frame and life percent of
    // another one.
    expansion[static_cast<size_t>(to)] = expansion[static_cast<size_t>(from)];
}

// ---- Living particles

void PLWParticleSystem::update(float seconds) {
    Node::update(seconds);
    // Wraps at 101 rather than 100, so that entry 100 of the curve gets its turn as well. While
    // nothing is emitted the phase stands still, and the wind keeps its last strength.
    if (isActive() && emissionRate != 0) windPhase = std::fmod(windPhase + windPhaseRate * seconds, percents);
    emitDue(seconds, true);
    // Ageing comes before drift() and changeLooks(), because both look up their curves with the
    // lifePercent set here.
    age(seconds);
    if (!removeDead()) return;
    // The wind counts as extra gravity. Its curve holds plain factors and not percents: a maxWindX
    // of 20 and a curve value of 0.5 add 10.
    move(seconds, getGravity() + Vec2(maxWindX, maxWindY) * valueAt(windOffset, windPhase));
    if (emitterMode == Mode::Gravity) drift(seconds);
    changeLooks(seconds);
    finishUpdate();
}

void PLWParticleSystem::age(float seconds) {
    for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) {
        PLWParticleDataExpansion& extra = expansion[i];
        particles_.life[i] -= seconds;
        extra.lifePercent = std::clamp(extra.lifePercent + extra.lifePercentRate * seconds, 0.0f, 100.0f);
    }
}

void PLWParticleSystem::drift(float seconds) {
    for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) {
        PLWParticleDataExpansion& extra = expansion[i];
        // These curves are speeds that change the place directly, on top of what move() has done.
        particles_.x[i] += valueAt(speedXOffset, extra.lifePercent) * seconds;
        particles_.y[i] += valueAt(speedYOffset, extra.lifePercent) * seconds;
        extra.depth += valueAt(speedZOffset, extra.lifePercent) * extra.depthSpeed * seconds;
    }
}

void PLWParticleSystem::changeLooks(float seconds) {
    ParticleData& p = particles_;
    for (size_t i = 0; i < static_cast<size_t>(particleCount_); ++i) {
        PLWParticleDataExpansion& extra = expansion[i];
        const float percent = extra.lifePercent;
        p.red[i] += p.redChange[i] * seconds;
        p.green[i] += p.greenChange[i] * seconds;
        p.blue[i] += p.blueChange[i] * seconds;
        // Worked out from the start value each time and not added up, because a curve may rise and
        // fall. A start of 1, a change of -1 and a curve value of 40 give 0.6.
        p.alpha[i] = extra.startAlpha + extra.alphaChange * shareAt(colorAChangeLaw, percent);
        extra.width =
            std::max(0.0f, extra.startWidth + extra.widthChange * shareAt(sizeWidthChangeLaw, percent));
        extra.height =
            std::max(0.0f, extra.startHeight + extra.heightChange * shareAt(sizeHeightChangeLaw, percent));
        extra.currentFrame = getFrame(extra, p.life[i]);
        // Skips only the spin curve, which would overwrite a rotation that follows the direction.
        // Other looks must therefore be set above this line.
        if (getRotationIsDir()) continue;
        p.rotation[i] = extra.startRotation + extra.rotationChange * shareAt(spinChangeLaw, percent);
    }
}

int PLWParticleSystem::getFrame(const PLWParticleDataExpansion& extra, float lifeLeft) const {
    const int count = getFrameCount();
    if (count == 0) return 0;
    // A frameRate of -1 spreads the frames over the life once: with 5 frames, 50 percent gives 4 *
    // 0.5 = 2 frames passed. Other rates are frames per second: 10 after 0.75 seconds gives 7.5,
    // which fmod() brings down to 2.5 and the cast to 2. Added to a start frame of 4, that wraps
    // round to frame 1. Other negative rates hold the start frame.
    const double passed = frameRate == -1 ? (count - 1) * (std::trunc(extra.lifePercent) * 0.01)
                                          : std::max(0, frameRate) * (extra.totalLife - lifeLeft);
    return (extra.startFrame + static_cast<int>(std::fmod(passed, count))) % count;
}

// ---- PLWParticleSystemQuad

PLWParticleSystemQuad* PLWParticleSystemQuad::createWithJsonString(const std::string& text) {
    return createObject<PLWParticleSystemQuad>(json11::parseOrNull(text));
}

PLWParticleSystemQuad* PLWParticleSystemQuad::createWithJsonFile(const std::string& file) {
    return createWithJsonString(readText(file));
}

void PLWParticleSystemQuad::addSpriteFrame(const std::string& name) {
    if (!name.empty()) addSpriteFrame(SpriteFrameCache::getInstance()->findOrLoad(name));
}

void PLWParticleSystemQuad::setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                               Size originalSize) {
    if (!texture) return;
    // The first texture becomes that of the whole system. Later frames are cut from it too,
    // whatever texture is passed, so all frames must lie in the same one. The class name in the
    // call keeps this method from calling itself.
    if (!getTexture()) PLWParticleSystem::setTextureWithRect(texture, rect, rotated, offset, originalSize);
    frames.emplace_back(*SpriteFrame::create(getTexture(), rect, rotated, offset, originalSize));
}

void PLWParticleSystemQuad::updateTexCoords() {
    setTexture(getTexture());
}

void PLWParticleSystemQuad::setTotalParticles(int count) {
    // Compared before the base class is called, because that call may raise the capacity.
    const bool grows = count > particles_.capacity();
    PLWParticleSystem::setTotalParticles(count);
    if (grows) updateTexCoords();
}

// Writes the quad of a particle with the frame that it shows now. Without any frames the particle is
// invisible.
void PLWParticleSystemQuad::writeQuad(Quad& quad, int particle, Vec2 center, Color4 color) {
    const auto slot = static_cast<size_t>(particle);
    const PLWParticleDataExpansion& extra = expansion[slot];
    if (frames.empty()) {
        quad = {};
        return;
    }
    // currentFrame is used unchecked, so getFrameCount(), which limits it, must not exceed the
    // size of this list.
    frames[static_cast<size_t>(extra.currentFrame)].write(quad, center, {extra.width, extra.height},
                                                          particles_.rotation[slot], color, extra.depth);
}

std::string PLWParticleSystemQuad::getDescription() const {
    return format("<PLWParticleSystemQuad | Tag = %d, Total Particles = %d>", getTag(), getTotalParticles());
}
