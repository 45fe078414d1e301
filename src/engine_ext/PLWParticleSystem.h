#pragma once
// Particles that a JSON text describes. Their looks follow curves over their lives. They drift in a wind and
// show sprite frames one after the other.

#include <string>
#include <vector>

#include "engine/particles/ParticleFrame.h"
#include "engine/particles/ParticleSystem.h"
#include "json11/json11.hpp"

// Values that a particle has in addition to those of the engine. Each `…Change` is the change over the
// particle's whole life.
struct PLWParticleDataExpansion {
    float startAlpha = 0, alphaChange = 0;
    float width = 0, startWidth = 0, widthChange = 0;
    float height = 0, startHeight = 0, heightChange = 0;
    float startRotation = 0, rotationChange = 0;
    // How many percent of the particle's life have passed, and how many pass in a second.
    float lifePercent = 0, lifePercentRate = 0;
    float totalLife = 0;
    int startFrame = 0, currentFrame = 0;
    float depth = 0, depthSpeed = 0;
};

// Emits and moves particles, but does not draw them: PLWParticleSystemQuad gives them pictures.
class PLWParticleSystem : public engine::ParticleSystem {
public:
    // Makes a system from a JSON text. Returns null when the text does not describe a system.
    static PLWParticleSystem* createWithJsonString(const std::string& text);
    // Makes a system from a JSON file. Returns null when the file does not describe a system.
    static PLWParticleSystem* createWithJsonFile(const std::string& file);

    // A curve over a particle's life, or over one cycle of the wind: one value for each percent from 0 to
    // 100. When values are missing at the end, the last one holds.
    using Law = std::vector<float>;

    using ParticleSystem::init;
    bool init(const json11::Json& settings);  // reads the settings; false when the JSON is not an object
    bool initWithJsonString(const std::string& text);
    bool initWithJsonFile(const std::string& file);
    bool initWithTotalParticles(int count) override;
    void setTotalParticles(int count) override;
    void update(float seconds) override;

    // The frames that the JSON text names: a numbered series of sprite frames, from `bb_minIndex` to
    // `bb_maxIndex`, or else a picture file. The system does not load them: the code that makes the system
    // must add them.
    std::string bb_spriteFrameName, bb_imagePath;
    int bb_minIndex = 0, bb_maxIndex = 0;

protected:
    virtual int getFrameCount() const { return 0; }
    void addParticles(int count) override;
    void copyParticle(int to, int from) override;
    float turnAlong(float heading, engine::NewParticles& born) const override;

    // the additional values of each particle, in the order of the engine's arrays
    std::vector<PLWParticleDataExpansion> expansion;

private:
    void readLooks(const json11::Json& settings);
    void readMotion(const json11::Json& settings);
    void age(float seconds);
    void drift(float seconds);
    void changeLooks(float seconds);
    int getFrame(const PLWParticleDataExpansion& extra, float lifeLeft) const;

    // Sizes in points. A final size of -1 means the start size, changed only by the variance of the final
    // size.
    engine::Varied startParticleSizeWidth, finishParticleSizeWidth;
    engine::Varied startParticleSizeHeight, finishParticleSizeHeight;
    // Curves for changes of size, rotation and alpha. They tell how many percent of the whole change are done
    // at each moment of a particle's life.
    Law sizeWidthChangeLaw, sizeHeightChangeLaw, spinChangeLaw, colorAChangeLaw;
    // Speeds that are added over a particle's life: x and y in points per second, z as a factor of the
    // particle's own speed in depth.
    Law speedXOffset, speedYOffset, speedZOffset;
    float maxSpeendZOffset = 0, sourcePositionVariancez = 0;
    int frameRate = -1;  // frames per second; -1 plays all frames once in a life

    Law windOffset;
    float maxWindX = 0, maxWindY = 0;
    float windPhase = 0, windPhaseRate = 0;  // the present place in `windOffset`, and its change per second
};

class PLWParticleSystemQuad : public PLWParticleSystem {
public:
    // Makes a system from a JSON text. Returns null when the text does not describe a system.
    static PLWParticleSystemQuad* createWithJsonString(const std::string& text);
    // Makes a system from a JSON file. Returns null when the file does not describe a system.
    static PLWParticleSystemQuad* createWithJsonFile(const std::string& file);

    // Makes a system without curves and wind. `file` and `settings` have the same form as for the engine's
    // own particle systems.
    static PLWParticleSystemQuad* create() { return engine::createObject<PLWParticleSystemQuad>(); }
    static PLWParticleSystemQuad* create(const std::string& file) {
        return engine::createObject<PLWParticleSystemQuad>(file);
    }
    static PLWParticleSystemQuad* create(const engine::ValueMap& settings) {
        return engine::createObject<PLWParticleSystemQuad>(settings);
    }
    static PLWParticleSystemQuad* createWithTotalParticles(int count) {
        return engine::createObject<PLWParticleSystemQuad>(count);
    }

    // addSpriteFrame and setTextureWithRect add a frame that particles can show. All frames are cut from the
    // texture of the first one.
    void addSpriteFrame(const std::string& name);
    void addSpriteFrame(const engine::SpriteFrame* frame) { setDisplayFrame(frame); }
    void setTextureWithRect(engine::Texture* texture, const engine::Rect& rect, bool rotated,
                            engine::Vec2 offset, engine::Size originalSize) override;
    void updateTexCoords();  // adds the whole texture as one more frame
    // Sets how many particles there may be at once. If that takes more room than before, also adds the whole
    // texture as one more frame.
    void setTotalParticles(int count) override;

    std::string getDescription() const override;

protected:
    int getFrameCount() const override { return static_cast<int>(frames.size()); }
    void writeQuad(engine::Quad& quad, int particle, engine::Vec2 center, engine::Color4 color) override;

private:
    std::vector<engine::ParticleFrame> frames;
};
