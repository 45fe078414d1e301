#pragma once
// Particles that one JSON text describes: they change by curves over their lives, drift in a wind, and play
// sprite frames.

#include <string>
#include <vector>

#include "engine/particles/ParticleFrame.h"
#include "engine/particles/ParticleSystem.h"
#include "json11/json11.hpp"

// What a particle has besides the engine's values. Changes are those of its whole life.
struct PLWParticleDataExpansion {
    float startAlpha = 0, alphaChange = 0;
    float width = 0, startWidth = 0, widthChange = 0;
    float height = 0, startHeight = 0, heightChange = 0;
    float startRotation = 0, rotationChange = 0;
    float lifePercent = 0, lifePercentRate = 0;  // the rate is per second
    float totalLife = 0;
    int startFrame = 0, currentFrame = 0;
    float depth = 0, depthSpeed = 0;
};

// The emitter. There is nothing to see of it without frames, which the kind that draws has.
class PLWParticleSystem : public engine::ParticleSystem {
public:
    // Null when the text describes no system.
    static PLWParticleSystem* createWithJsonString(const std::string& text);
    static PLWParticleSystem* createWithJsonFile(const std::string& file);

    // A value for each whole percent of a life, 0 to 100. What is missing at the end is like the last one.
    using Law = std::vector<float>;

    using ParticleSystem::init;
    bool init(const json11::Json& settings);  // false for anything but an object
    bool initWithJsonString(const std::string& text);
    bool initWithJsonFile(const std::string& file);
    bool initWithTotalParticles(int count) override;
    void setTotalParticles(int count) override;
    void update(float seconds) override;

    // ---- The text's frames, for whoever made the system: one name of a numbered series with its first and
    // last number, or else a picture file.
    std::string bb_spriteFrameName, bb_imagePath;
    int bb_minIndex = 0, bb_maxIndex = 0;

protected:
    virtual int getFrameCount() const { return 0; }
    void addParticles(int count) override;
    void copyParticle(int to, int from) override;
    float turnAlong(float heading, engine::NewParticles& born) const override;

    std::vector<PLWParticleDataExpansion> expansion;  // by particle, as the engine's arrays

private:
    void readLooks(const json11::Json& settings);
    void readMotion(const json11::Json& settings);
    void age(float seconds);
    void drift(float seconds);
    void changeLooks(float seconds);
    int getFrame(const PLWParticleDataExpansion& extra, float lifeLeft) const;

    engine::Varied startParticleSizeWidth,
        finishParticleSizeWidth;  // an end of -1 changes by the variance alone
    engine::Varied startParticleSizeHeight, finishParticleSizeHeight;
    Law sizeWidthChangeLaw, sizeHeightChangeLaw, spinChangeLaw,
        colorAChangeLaw;                           // percent of the whole change
    Law speedXOffset, speedYOffset, speedZOffset;  // points per second
    float maxSpeendZOffset = 0, sourcePositionVariancez = 0;
    int frameRate = -1;  // per second; -1 plays the frames once in a life

    Law windOffset;
    float maxWindX = 0, maxWindY = 0;
    float windPhase = 0, windPhaseRate = 0;  // in steps of the law; the rate is per second
};

class PLWParticleSystemQuad : public PLWParticleSystem {
public:
    // Null when the text describes no system.
    static PLWParticleSystemQuad* createWithJsonString(const std::string& text);
    static PLWParticleSystemQuad* createWithJsonFile(const std::string& file);

    // From the engine's own kind of settings, without curves and wind.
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

    // All of them add a frame. Every frame is drawn from the first one's texture.
    void addSpriteFrame(const std::string& name);
    void addSpriteFrame(const engine::SpriteFrame* frame) { setDisplayFrame(frame); }
    void setTextureWithRect(engine::Texture* texture, const engine::Rect& rect, bool rotated,
                            engine::Vec2 offset, engine::Size originalSize) override;
    void updateTexCoords();                      // the whole texture as one more frame
    void setTotalParticles(int count) override;  // so does growing

    std::string getDescription() const override;

protected:
    int getFrameCount() const override { return static_cast<int>(frames.size()); }
    void writeQuad(engine::Quad& quad, int particle, engine::Vec2 center, engine::Color4 color) override;

private:
    std::vector<engine::ParticleFrame> frames;
};
