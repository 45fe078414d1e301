#pragma once
// What all particle nodes with settings like these share: the settings, the simulation and the drawing.

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/base/Value.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/particles/ParticleData.h"
#include "engine/particles/ParticleFrame.h"
#include "engine/scene/Node.h"

namespace engine {

class GLProgramState;
class ParticleBatchNode;
class ParticleEmitter;
class SpriteFrame;
struct NewParticles;

// A setting, and how far a particle's own value may lie from it to either side.
struct Varied {
    float value = 0, variance = 0;
};

// What the systems of one kind have in common.
struct ParticleStage {
    std::vector<ParticleEmitter*> systems;  // those in a running scene, in order of entering; not retained
    float capacityFactor = 1;
};

class ParticleEmitter : public Node, public TextureProtocol, public PlayableProtocol {
public:
    enum class Mode : int { Gravity, Radius };

    // Free particles stay behind when the emitter or a node above it moves, relative ones when the emitter
    // itself does, grouped ones never.
    enum class PositionType : int { Free, Relative, Grouped };

    static constexpr int defaultCapacity = 150;

    ParticleEmitter();
    ~ParticleEmitter() override;

    bool init() override { return initWithTotalParticles(defaultCapacity); }
    bool init(int totalParticles) { return initWithTotalParticles(totalParticles); }
    bool init(const std::string& file) { return initWithFile(file); }
    bool init(const ValueMap& settings) { return initWithDictionary(settings); }

    // At most as many as one draw command takes. False when memory is short.
    virtual bool initWithTotalParticles(int count);

    // From a property list. Its picture may lie in the folder, which ends in "/" or is empty.
    bool initWithFile(const std::string& name);
    bool initWithDictionary(const ValueMap& settings, const std::string& folder = {});

    // ---- Settings. Lengths in points, times in seconds, angles in degrees.
    Mode emitterMode = Mode::Gravity;
    PositionType positionType = PositionType::Free;
    float duration = 0;  // -1: for ever
    float emissionRate = 0;
    Vec2 sourcePosition, posVar;
    Varied life;
    Varied angle;
    Varied startSize, endSize;  // an end of -1 is the start
    Varied startSpin, endSpin;
    ColorF startColor, startColorVar, endColor, endColorVar;
    int yFlip = 1;  // 1 or -1
    bool autoRemoveOnFinish = false;

    // Gravity mode.
    virtual Vec2 getGravity() const { return gravity_; }
    virtual void setGravity(Vec2 gravity) { gravity_ = gravity; }
    virtual float getSpeed() const { return speed_.value; }
    virtual void setSpeed(float speed) { speed_.value = speed; }
    virtual float getSpeedVar() const { return speed_.variance; }
    virtual void setSpeedVar(float variance) { speed_.variance = variance; }
    virtual float getTangentialAccel() const { return tangentialAccel_.value; }
    virtual void setTangentialAccel(float accel) { tangentialAccel_.value = accel; }
    virtual float getTangentialAccelVar() const { return tangentialAccel_.variance; }
    virtual void setTangentialAccelVar(float variance) { tangentialAccel_.variance = variance; }
    virtual float getRadialAccel() const { return radialAccel_.value; }
    virtual void setRadialAccel(float accel) { radialAccel_.value = accel; }
    virtual float getRadialAccelVar() const { return radialAccel_.variance; }
    virtual void setRadialAccelVar(float variance) { radialAccel_.variance = variance; }
    virtual bool getRotationIsDir() const { return rotationIsDir_; }
    virtual void setRotationIsDir(bool on) { rotationIsDir_ = on; }

    // Radius mode. An end radius of -1 is the start radius.
    virtual float getStartRadius() const { return startRadius_.value; }
    virtual void setStartRadius(float radius) { startRadius_.value = radius; }
    virtual float getStartRadiusVar() const { return startRadius_.variance; }
    virtual void setStartRadiusVar(float variance) { startRadius_.variance = variance; }
    virtual float getEndRadius() const { return endRadius_.value; }
    virtual void setEndRadius(float radius) { endRadius_.value = radius; }
    virtual float getEndRadiusVar() const { return endRadius_.variance; }
    virtual void setEndRadiusVar(float variance) { endRadius_.variance = variance; }
    virtual float getRotatePerSecond() const { return rotatePerSecond_.value; }
    virtual void setRotatePerSecond(float degrees) { rotatePerSecond_.value = degrees; }
    virtual float getRotatePerSecondVar() const { return rotatePerSecond_.variance; }
    virtual void setRotatePerSecondVar(float variance) { rotatePerSecond_.variance = variance; }

    // Grows when needed and starts again. The emission rate follows unless `EngineConfig` keeps it.
    virtual void setTotalParticles(int count);
    virtual int getTotalParticles() const { return totalParticles_; }

    // On: the next update emits at once what is due after as many seconds as the emission rate says.
    void setEmitFirstFrameEnabled(bool on);

    // Called first of all when the node exits, with the name of the settings file as it was given. Systems
    // made otherwise never call it.
    using ExitCallback = Handler<void(const std::string& file, ParticleEmitter* system)>;
    void setCbOnExit(ExitCallback callback) { exitCallback_ = std::move(callback); }

    // ---- Picture. Null changes nothing.
    Texture* getTexture() const override { return texture_; }
    void setTexture(Texture* texture) override;
    virtual void setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                    Size originalSize);
    void setDisplayFrame(const SpriteFrame* frame);

    // The frame that the picture came from, so that it can be looked for again after sheets have changed.
    void setParticlyKeyInfo(bool enabled, const std::string& frameName, const std::set<std::string>& sheets);
    void resetTextureByKeyInfo(const std::set<std::string>& sheets);

    // The default pair follows the texture.
    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return blend_; }
    virtual void setBlendAdditive(bool additive);
    virtual bool isBlendAdditive() const { return blend_ == BlendFunc::additive; }
    void setOpacityModifyRGB(bool modify) override { opacityModifiesColor_ = modify; }
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }
    GLProgramState* getProgramState() const override;  // the stock state while none is set

    // ---- Playing.
    void start() override { resetSystem(); }
    void stop() override { stopSystem(); }
    virtual void resetSystem();
    void stopSystem();  // the living go on
    virtual bool isActive() const { return active_; }
    int getParticleCount() const { return particleCount_; }
    bool isFull() const { return particleCount_ == totalParticles_; }

    // Emits nothing meanwhile; the living go on.
    virtual void pauseEmissions() { emissionsPaused_ = true; }
    virtual void resumeEmissions() { emissionsPaused_ = false; }
    virtual bool areEmissionsPaused() const { return emissionsPaused_; }

    // Hiding stops a system and showing starts it again, if its kind does so.
    void setVisible(bool visible) override;
    virtual void setVisibleOnly(bool visible) { Node::setVisible(visible); }

    void update(float seconds) override;
    virtual void updateWithNoTime() { update(0); }
    void onEnter() override;
    void onExit() override;
    void updateDisplayedOpacity(uint8_t parentShown) override;
    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;
    virtual std::string getDescription() const;

    // ---- Drawn together with others, while the parent is a batch node and on stage. A system without a
    // picture takes that of the batch.
    virtual void setBatchNode(ParticleBatchNode* batch);
    ParticleBatchNode* getBatchNode() const { return batchNode_; }

protected:
    // Whether hiding stops this kind and showing starts it again.
    virtual bool restartsWhenShown() const = 0;
    virtual ParticleStage& getStage() const = 0;

    // ---- Steps of an update, for kinds that put their own between them.
    void emitDue(float seconds, bool owesWhileFull = false);
    virtual void addParticles(int count);  // a negative count drops the newest
    void dropParticles(int count);         // the newest
    Vec2 getBirthPlace() const;            // where the emitter stands, by the position type

    // Steps of adding particles, in the order of their random numbers.
    NewParticles takeSlots(int count);
    void startPlaces(NewParticles& born);
    void startColors(NewParticles& born);
    void startMoving(NewParticles& born);

    // The rotation of one that faces its direction of flight.
    virtual float turnAlong(float heading, NewParticles& born) const;

    // Takes off who has no life left. False when the last one is gone and the node has left its parent: it
    // may be destroyed by then.
    bool removeDead();
    virtual void copyParticle(int to, int from) { particles_.copyParticle(to, from); }
    void move(float seconds, Vec2 gravity);
    void finishUpdate();  // writes the quads

    // ---- Quads.
    virtual void updateParticleQuads();
    virtual void writeQuad(Quad& quad, int particle, Vec2 center, Color4 color);

    // Called after the quads were written, while they are the system's own and visible. For kinds that keep
    // them in graphics memory.
    virtual void postStep() {}

    ParticleData particles_;
    int particleCount_ = 0;  // the living come first in the arrays

private:
    friend class ParticleBatchNode;

    bool reserve(int count);
    void updateBlendFunc();
    void fall(float seconds, Vec2 gravity);
    void circle(float seconds);
    void changeLooks(float seconds);
    Color4 getQuadColor(int particle) const;

    Vec2 gravity_;
    Varied speed_, tangentialAccel_, radialAccel_;
    bool rotationIsDir_ = false;
    Varied startRadius_, endRadius_, rotatePerSecond_;

    int totalParticles_ = 0;
    float emitCounter_ = 0;  // seconds of emission owed
    float elapsed_ = 0;
    bool active_ = true;
    bool emissionsPaused_ = false;
    std::string fileName_;
    ExitCallback exitCallback_;
    ParticleStage* stage_ = nullptr;  // while on it

    RefPtr<Texture> texture_;
    ParticleFrame frame_;
    BlendFunc blend_ = BlendFunc::premultiplied;
    bool opacityModifiesColor_ = false;
    bool keyEnabled_ = false;
    std::string keyFrame_;
    std::set<std::string> keySheets_;

    // What the inherited opacity scales, as it was when that first came.
    struct Look {
        ColorF startColor, startColorVar, endColor, endColorVar;
        BlendFunc blend;
    };
    std::optional<Look> ownLook_;

    std::vector<Quad> quads_;  // empty while in a batch, and before the first particle
    QuadCommand command_;
    ParticleBatchNode* batchNode_ = nullptr;
    int atlasIndex_ = 0;  // of the first quad in the batch
};

}  // namespace engine
