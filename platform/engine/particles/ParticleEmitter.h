#pragma once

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

// A setting that differs from particle to particle: each gets a random number from `value` - `variance` to
// `value` + `variance`.
struct Varied {
    float value = 0, variance = 0;
};

// What all particle systems of one class have in common.
struct ParticleStage {
    // The systems that are in a running scene, in the order in which they entered it. They are not retained.
    std::vector<ParticleEmitter*> systems;
    float capacityFactor = 1;
};

// The base of all particle nodes: their settings, simulation and drawing.
class ParticleEmitter : public Node, public TextureProtocol, public PlayableProtocol {
public:
    enum class Mode : int { Gravity, Radius };

    // What particles do when their emitter moves. Free ones stay where they are on the screen. Relative ones
    // stay behind when the emitter itself moves, but go along with the nodes above it. Grouped ones always go
    // along.
    enum class PositionType : int { Free, Relative, Grouped };

    static constexpr int defaultCapacity = 150;

    ParticleEmitter();
    ~ParticleEmitter() override;

    bool init() override { return initWithTotalParticles(defaultCapacity); }
    bool init(int totalParticles) { return initWithTotalParticles(totalParticles); }
    bool init(const std::string& file) { return initWithFile(file); }
    bool init(const ValueMap& settings) { return initWithDictionary(settings); }

    // Makes room for `count` particles, or for as many as one draw command can draw if that is less. Returns
    // false without enough memory.
    virtual bool initWithTotalParticles(int count);

    // Reads the settings from a file that holds a property list.
    bool initWithFile(const std::string& name);
    // Reads the settings from a dictionary. The picture is looked for in `folder`, which ends in "/" or is
    // empty.
    bool initWithDictionary(const ValueMap& settings, const std::string& folder = {});

    // ---- Settings. Lengths in points, times in seconds, angles in degrees.

    Mode emitterMode = Mode::Gravity;
    PositionType positionType = PositionType::Free;
    float duration = 0;  // seconds of emission; -1: for ever
    float emissionRate = 0;
    Vec2 sourcePosition, posVar;
    Varied life;
    Varied angle;
    Varied startSize, endSize;  // an end size of -1 means the start size
    Varied startSpin, endSpin;
    ColorF startColor, startColorVar, endColor, endColorVar;
    int yFlip = 1;  // -1 reverses all movements, in radius mode only vertical ones; otherwise 1
    bool autoRemoveOnFinish = false;

    // ---- Settings of gravity mode.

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

    // ---- Settings of radius mode.

    virtual float getStartRadius() const { return startRadius_.value; }
    virtual void setStartRadius(float radius) { startRadius_.value = radius; }
    virtual float getStartRadiusVar() const { return startRadius_.variance; }
    virtual void setStartRadiusVar(float variance) { startRadius_.variance = variance; }
    virtual float getEndRadius() const { return endRadius_.value; }
    // Sets the radius that particles have at the end of their lives; -1 means their start radius.
    virtual void setEndRadius(float radius) { endRadius_.value = radius; }
    virtual float getEndRadiusVar() const { return endRadius_.variance; }
    virtual void setEndRadiusVar(float variance) { endRadius_.variance = variance; }
    virtual float getRotatePerSecond() const { return rotatePerSecond_.value; }
    virtual void setRotatePerSecond(float degrees) { rotatePerSecond_.value = degrees; }
    virtual float getRotatePerSecondVar() const { return rotatePerSecond_.variance; }
    virtual void setRotatePerSecondVar(float variance) { rotatePerSecond_.variance = variance; }

    // Sets how many particles there may be at once, and starts the system again. The emission rate changes
    // along with the number, unless EngineConfig::isCCBParticleUseEmitrate is true.
    virtual void setTotalParticles(int count);
    virtual int getTotalParticles() const { return totalParticles_; }

    // When `on` is true, the next update emits at once as many particles as would come in `emissionRate`
    // seconds, as far as there is room. False changes nothing.
    void setEmitFirstFrameEnabled(bool on);

    // Called when the system leaves the scene. `file` is the name of its settings file, as it was given.
    // Systems that were not made from a file never call it.
    using ExitCallback = Handler<void(const std::string& file, ParticleEmitter* system)>;
    void setCbOnExit(ExitCallback callback) { exitCallback_ = std::move(callback); }

    // ---- Picture. A null texture or frame changes nothing.

    Texture* getTexture() const override { return texture_; }
    void setTexture(Texture* texture) override;
    virtual void setTextureWithRect(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                    Size originalSize);
    void setDisplayFrame(const SpriteFrame* frame);

    // Stores where `resetTextureByKeyInfo` finds the picture: the name of the sprite frame and the sheets
    // that have it. If `enabled` is false, `resetTextureByKeyInfo` does nothing.
    void setParticlyKeyInfo(bool enabled, const std::string& frameName, const std::set<std::string>& sheets);
    // Shows the sprite frame that `setParticlyKeyInfo` has stored. It is looked for in `sheets` first, then
    // in the stored sheets.
    void resetTextureByKeyInfo(const std::set<std::string>& sheets);

    // Sets how particles are blended with the picture behind them. For textures without premultiplied alpha,
    // BlendFunc::premultiplied is replaced by BlendFunc::straight.
    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return blend_; }
    virtual void setBlendAdditive(bool additive);
    virtual bool isBlendAdditive() const { return blend_ == BlendFunc::additive; }
    void setOpacityModifyRGB(bool modify) override { opacityModifiesColor_ = modify; }
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }
    // Returns the program state that was set, or GLProgramState::getStock() if none was.
    GLProgramState* getProgramState() const override;

    // ---- Playing.

    void start() override { resetSystem(); }
    void stop() override { stopSystem(); }
    virtual void resetSystem();
    void stopSystem();  // Emits no more particles. Living ones stay until they die.
    virtual bool isActive() const { return active_; }
    int getParticleCount() const { return particleCount_; }
    bool isFull() const { return particleCount_ == totalParticles_; }

    // Emits no particles until `resumeEmissions`. Living ones stay until they die.
    virtual void pauseEmissions() { emissionsPaused_ = true; }
    virtual void resumeEmissions() { emissionsPaused_ = false; }
    virtual bool areEmissionsPaused() const { return emissionsPaused_; }

    // Shows or hides the system. If `restartsWhenShown` returns true, hiding also stops the system, and
    // showing starts it again.
    void setVisible(bool visible) override;
    virtual void setVisibleOnly(bool visible) { Node::setVisible(visible); }

    void update(float seconds) override;
    virtual void updateWithNoTime() { update(0); }
    void onEnter() override;
    void onExit() override;
    void updateDisplayedOpacity(uint8_t parentShown) override;
    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;
    virtual std::string getDescription() const;

    // ---- Drawing in a batch, while the parent is a batch node and in a running scene.

    // Lets the batch node draw this system. With null, the system draws itself again. A system without a
    // picture takes that of the batch.
    virtual void setBatchNode(ParticleBatchNode* batch);
    ParticleBatchNode* getBatchNode() const { return batchNode_; }

protected:
    // Returns whether a system of this kind stops when it is hidden and starts again when it is shown.
    virtual bool restartsWhenShown() const = 0;
    virtual ParticleStage& getStage() const = 0;

    // ---- Steps of an update. Subclasses may put steps of their own between them.

    // Emits the particles that are due after `seconds`. Particles that are due while the system is full are
    // lost; with `owesWhileFull` they come as soon as there is room.
    void emitDue(float seconds, bool owesWhileFull = false);
    virtual void addParticles(int count);  // adds particles; a negative count removes particles
    void dropParticles(int count);         // removes the last `count` particles of the arrays
    // Returns the emitter's position, which new particles store: in the world for free particles, in the
    // parent node for relative ones, and (0, 0) for grouped ones.
    Vec2 getBirthPlace() const;

    // ---- Steps of adding particles. They use random numbers, so their order must stay.

    NewParticles takeSlots(int count);
    void startPlaces(NewParticles& born);
    void startColors(NewParticles& born);
    void startMoving(NewParticles& born);

    // Returns the rotation of a particle that faces its direction of flight. `heading` is in degrees,
    // counterclockwise.
    virtual float turnAlong(float heading, NewParticles& born) const;

    // Removes dead particles. When the last particle is gone and `autoRemoveOnFinish` is true, removes the
    // node from its parent and returns false. The node may be destroyed by then.
    bool removeDead();
    virtual void copyParticle(int to, int from) { particles_.copyParticle(to, from); }
    void move(float seconds, Vec2 gravity);
    void finishUpdate();  // writes the quads of all particles

    // ---- Quads.

    virtual void updateParticleQuads();
    virtual void writeQuad(Quad& quad, int particle, Vec2 center, Color4 color);

    // Called after the quads were written, if the system is visible and not in a batch. For subclasses that
    // keep their quads in graphics memory.
    virtual void postStep() {}

    ParticleData particles_;
    int particleCount_ = 0;  // number of living particles; the arrays begin with them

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
    float emitCounter_ = 0;  // seconds for which particles still have to be emitted
    float elapsed_ = 0;
    bool active_ = true;
    bool emissionsPaused_ = false;
    std::string fileName_;
    ExitCallback exitCallback_;
    ParticleStage* stage_ = nullptr;  // all running systems of this class; null outside a running scene

    RefPtr<Texture> texture_;
    ParticleFrame frame_;
    BlendFunc blend_ = BlendFunc::premultiplied;
    bool opacityModifiesColor_ = false;
    bool keyEnabled_ = false;
    std::string keyFrame_;
    std::set<std::string> keySheets_;

    // The system's colours and blend function as they were set, before the opacity of the parent nodes
    // changes them for new particles.
    struct Look {
        ColorF startColor, startColorVar, endColor, endColorVar;
        BlendFunc blend;
    };
    std::optional<Look> ownLook_;

    std::vector<Quad> quads_;  // the system's own quads; empty in a batch and before the first particle
    QuadCommand command_;
    ParticleBatchNode* batchNode_ = nullptr;
    int atlasIndex_ = 0;  // the emitter's first quad in the batch
};

}  // namespace engine
