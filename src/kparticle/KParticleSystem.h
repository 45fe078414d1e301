#pragma once
// An emitter whose settings are grouped in modules.

#include <string>

#include "engine/drawing/SpriteFrame.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/scene/Node.h"
#include "kparticle/ParticleRecords.h"

namespace KQV {

// Setters are called by the names of scene-file properties.
class KParticleSystem : public engine::Node, public engine::TextureProtocol {
public:
    static KParticleSystem* create() { return engine::createObject<KParticleSystem>(); }

    void setLengthInSec(float value) { main.lengthInSec = value; }
    void setStartDelay(float value) { main.startDelay = value; }
    void setSpeed(float value) { main.speed = value; }
    void setRandomSeed(unsigned value) { main.randomSeed = value; }
    void setLooping(bool value) { main.looping = value; }
    void setPrewarm(bool value) { main.prewarm = value; }
    void setScalingMode(int value) { main.scalingMode = value; }
    void setPlayOnAwake(bool value) { main.playOnAwake = value; }
    void setUseLocalSpace(bool value) { main.moveWithTransform = value; }

    void setInitialModuleLifetime(const MinMaxCurveData& value) { initialModule.startLifetime = value; }
    void setInitialModuleSpeed(const MinMaxCurveData& value) { initialModule.startSpeed = value; }
    void setInitialModuleSize(const MinMaxCurveData& value) { initialModule.startSize = value; }
    void setInitialModuleRotation(const MinMaxCurveData& value) { initialModule.startRotation = value; }
    void setInitialModuleColor(const MinMaxGradientData& value) { initialModule.startColor = value; }
    void setInitialModuleGravityModifier(float value) { initialModule.gravityModifier = value; }
    void setInitialModuleInheritVelocity(float value) { initialModule.inheritVelocity = value; }
    void setInitialModuleMaxNumParticles(int value) { initialModule.maxNumParticles = value; }

    void setEmissionModuleEnabled(bool value) { emissionModule.enabled = value; }
    void setEmissionModuleType(int value) { emissionModule.type = value; }
    void setEmissionModuleRate(const MinMaxCurveData& value) { emissionModule.rate = value; }
    void setEmissionModuleBurstData(const EmissionData& value) { emissionModule.bursts = value; }

    void setShapeModuleEnabled(bool value) { shapeModule.enabled = value; }
    void setShapeModuleType(int value) { shapeModule.type = value; }
    void setShapeModuleRadius(float value) { shapeModule.radius = value; }
    void setShapeModuleRadiusThickness(float value) { shapeModule.radiusThickness = value; }
    void setShapeModuleBurstSpread(bool value) { shapeModule.burstSpread = value; }
    void setShapeModuleSpreadSpaceThickness(float value) { shapeModule.spreadSpaceThickness = value; }
    void setShapeModuleAngle(float value) { shapeModule.angle = value; }
    void setShapeModuleLength(float value) { shapeModule.length = value; }
    void setShapeModuleArc(float value) { shapeModule.arc = value; }
    void setShapeModuleBoxX(float value) { shapeModule.boxX = value; }
    void setShapeModuleBoxY(float value) { shapeModule.boxY = value; }
    void setShapeModuleBoxZ(float value) { shapeModule.boxZ = value; }
    void setShapeModuleRandomDirection(bool value) { shapeModule.randomDirection = value; }

    void setVelocityModuleEnabled(bool value) { velocityModule.enabled = value; }
    void setVelocityModuleXCurve(const MinMaxCurveData& value) { velocityModule.x = value; }
    void setVelocityModuleYCurve(const MinMaxCurveData& value) { velocityModule.y = value; }
    void setVelocityModuleZCurve(const MinMaxCurveData& value) { velocityModule.z = value; }
    void setVelocityModuleInWorldSpace(bool value) { velocityModule.inWorldSpace = value; }

    void setClampVelocityModuleEnabled(bool value) { clampVelocityModule.enabled = value; }
    void setClampVelocityModuleXCurve(const MinMaxCurveData& value) { clampVelocityModule.x = value; }
    void setClampVelocityModuleYCurve(const MinMaxCurveData& value) { clampVelocityModule.y = value; }
    void setClampVelocityModuleZCurve(const MinMaxCurveData& value) { clampVelocityModule.z = value; }
    void setClampVelocityModuleMagnitude(const MinMaxCurveData& value) {
        clampVelocityModule.magnitude = value;
    }
    void setClampVelocityModuleDrag(const MinMaxCurveData& value) { clampVelocityModule.drag = value; }
    void setClampVelocityModuleInWorldSpace(bool value) { clampVelocityModule.inWorldSpace = value; }
    void setClampVelocityModuleSeparateAxis(bool value) { clampVelocityModule.separateAxis = value; }
    void setClampVelocityModuleMultiplyDragByParticleSize(bool value) {
        clampVelocityModule.multiplyDragByParticleSize = value;
    }
    void setClampVelocityModuleMultiplyDragByParticleVelocity(bool value) {
        clampVelocityModule.multiplyDragByParticleVelocity = value;
    }
    void setClampVelocityModuleDampen(float value) { clampVelocityModule.dampen = value; }

    void setForceModuleEnabled(bool value) { forceModule.enabled = value; }
    void setForceModuleXCurve(const MinMaxCurveData& value) { forceModule.x = value; }
    void setForceModuleYCurve(const MinMaxCurveData& value) { forceModule.y = value; }
    void setForceModuleZCurve(const MinMaxCurveData& value) { forceModule.z = value; }
    void setForceModuleInWorldSpace(bool value) { forceModule.inWorldSpace = value; }
    void setForceModuleRandomizePerFrame(bool value) { forceModule.randomizePerFrame = value; }

    void setColorModuleEnabled(bool value) { colorModule.enabled = value; }
    void setColorModuleGradient(const MinMaxGradientData& value) { colorModule.gradient = value; }

    void setColorBySpeedModuleEnabled(bool value) { colorBySpeedModule.enabled = value; }
    void setColorBySpeedModuleGradient(const MinMaxGradientData& value) {
        colorBySpeedModule.gradient = value;
    }
    void setColorBySpeedModuleRange(engine::Vec2 value) { colorBySpeedModule.range = value; }

    void setSizeModuleEnabled(bool value) { sizeModule.enabled = value; }
    void setSizeModuleCurve(const MinMaxCurveData& value) { sizeModule.curve = value; }

    void setSizeBySpeedModuleEnabled(bool value) { sizeBySpeedModule.enabled = value; }
    void setSizeBySpeedModuleCurve(const MinMaxCurveData& value) { sizeBySpeedModule.curve = value; }
    void setSizeBySpeedModuleRange(engine::Vec2 value) { sizeBySpeedModule.range = value; }

    void setRotationModuleEnabled(bool value) { rotationModule.enabled = value; }
    void setRotationModuleRate(const MinMaxCurveData& value) { rotationModule.curve = value; }

    void setRotationBySpeedModuleEnabled(bool value) { rotationBySpeedModule.enabled = value; }
    void setRotationBySpeedModuleCurve(const MinMaxCurveData& value) { rotationBySpeedModule.curve = value; }
    void setRotationBySpeedModuleRange(engine::Vec2 value) { rotationBySpeedModule.range = value; }

    void setExternalForcesModuleEnabled(bool value) { externalForcesModule.enabled = value; }
    void setExternalForcesModuleMultiplier(float value) { externalForcesModule.multiplier = value; }

    void setSubEmitterModuleEnabled(bool value) { subEmitterModule.enabled = value; }
    void setSubEmitterModuleSubEmitterType(int value) { subEmitterModule.subEmitterType = value; }

    void setUVModuleEnabled(bool value) { uvModule.enabled = value; }
    void setUVModuleCurve(const MinMaxCurveData& value) { uvModule.frameOverTime = value; }
    void setUVModuleTilesX(int value) { uvModule.tilesX = value; }
    void setUVModuleTilesY(int value) { uvModule.tilesY = value; }
    void setUVModuleAnimationType(int value) { uvModule.animationType = value; }
    void setUVModuleRowIndex(int value) { uvModule.rowIndex = value; }
    void setUVModuleCycles(float value) { uvModule.cycles = value; }
    void setUVModuleRandomRow(bool value) { uvModule.randomRow = value; }
    void setUVModuleMode(int value) { uvModule.mode = value; }
    void setUVModuleFrameNamePrefix(const std::string& value) { uvModule.frameNamePrefix = value; }
    void setUVModuleFrameStartIndex(int value) { uvModule.frameStartIndex = value; }
    void setUVModuleFrameEndIndex(int value) { uvModule.frameEndIndex = value; }

    void setRendererOrthographic(bool value) { renderer.orthographic = value; }
    void setRendererScale(float value) { renderer.scale = value; }
    void setRendererRenderMode(int value) { renderer.renderMode = value; }
    void setRendererSortMode(int value) { renderer.sortMode = value; }
    void setRendererMaxParticleSize(float value) { renderer.maxParticleSize = value; }
    void setRendererCameraVelocityScale(float value) { renderer.cameraVelocityScale = value; }
    void setRendererVelocityScale(float value) { renderer.velocityScale = value; }
    void setRendererLengthScale(float value) { renderer.lengthScale = value; }
    void setRendererSortingFudge(float value) { renderer.sortingFudge = value; }
    void setRendererNormalDirection(float value) { renderer.normalDirection = value; }

    // Which of its parent's particle values a sub-emitter takes over, one bit each.
    void setSubEmitterModuleInheritColor(bool on) { setInherit(1, on); }
    void setSubEmitterModuleInheritSize(bool on) { setInherit(2, on); }
    void setSubEmitterModuleInheritRotation(bool on) { setInherit(4, on); }
    void setSubEmitterModuleInheritLifetime(bool on) { setInherit(8, on); }
    void setSubEmitterModuleInheritDuration(bool on) { setInherit(16, on); }

    void setUVModuleFrameCount(int /*count*/) {}  // follows from the indexes

    void setUseMaterialFile(bool use) { useMaterialFile = use; }
    void setMaterialFile(const std::string& path) { materialFile = path; }

    // A null frame or texture leaves the system without one.
    void setDisplayFrame(engine::SpriteFrame* frame) { setTexture(frame ? frame->getTexture() : nullptr); }
    void setTexture(engine::Texture* texture) override { texture_ = texture; }
    engine::Texture* getTexture() const override { return texture_; }
    void setBlendFunc(engine::BlendFunc blend) override { blend_ = blend; }
    engine::BlendFunc getBlendFunc() const override { return blend_; }

    struct {
        float lengthInSec = 0, startDelay = 0, speed = 0;
        unsigned randomSeed = 0;
        bool looping = false, prewarm = false, playOnAwake = false, moveWithTransform = false;
        int scalingMode = 0;
    } main;
    struct {
        MinMaxCurveData startLifetime, startSpeed, startSize, startRotation;
        MinMaxGradientData startColor;
        float gravityModifier = 0, inheritVelocity = 0;
        int maxNumParticles = 0;
    } initialModule;
    struct {
        bool enabled = false;
        int type = 0;
        MinMaxCurveData rate;
        EmissionData bursts;
    } emissionModule;
    struct {
        bool enabled = false, burstSpread = false, randomDirection = false;
        int type = 0;
        float radius = 0, radiusThickness = 0, spreadSpaceThickness = 0, angle = 0, length = 0, arc = 0,
              boxX = 0, boxY = 0, boxZ = 0;
    } shapeModule;
    struct {
        bool enabled = false, inWorldSpace = false;
        MinMaxCurveData x, y, z;
    } velocityModule;
    struct {
        bool enabled = false, inWorldSpace = false, separateAxis = false, multiplyDragByParticleSize = false,
             multiplyDragByParticleVelocity = false;
        MinMaxCurveData x, y, z, magnitude, drag;
        float dampen = 0;
    } clampVelocityModule;
    struct {
        bool enabled = false, inWorldSpace = false, randomizePerFrame = false;
        MinMaxCurveData x, y, z;
    } forceModule;
    struct {
        bool enabled = false;
        MinMaxGradientData gradient;
    } colorModule;
    struct {
        bool enabled = false;
        MinMaxGradientData gradient;
        engine::Vec2 range;
    } colorBySpeedModule;
    struct {
        bool enabled = false;
        MinMaxCurveData curve;
    } sizeModule;
    struct {
        bool enabled = false;
        MinMaxCurveData curve;
        engine::Vec2 range;
    } sizeBySpeedModule;
    struct {
        bool enabled = false;
        MinMaxCurveData curve;
    } rotationModule;
    struct {
        bool enabled = false;
        MinMaxCurveData curve;
        engine::Vec2 range;
    } rotationBySpeedModule;
    struct {
        bool enabled = false;
        float multiplier = 0;
    } externalForcesModule;
    struct {
        bool enabled = false;
        int subEmitterType = 0;
    } subEmitterModule;
    struct {
        bool enabled = false, randomRow = false;
        MinMaxCurveData frameOverTime;
        int tilesX = 0, tilesY = 0, animationType = 0, rowIndex = 0, mode = 0, frameStartIndex = 0,
            frameEndIndex = 0;
        float cycles = 0;
        std::string frameNamePrefix;
    } uvModule;
    struct {
        bool orthographic = false;
        float scale = 0, maxParticleSize = 0, cameraVelocityScale = 0, velocityScale = 0, lengthScale = 0,
              sortingFudge = 0, normalDirection = 0;
        int renderMode = 0, sortMode = 0;
    } renderer;
    int inheritFlags = 0;
    bool useMaterialFile = false;
    std::string materialFile;

private:
    void setInherit(int bit, bool on) { inheritFlags = on ? inheritFlags | bit : inheritFlags & ~bit; }

    engine::RefPtr<engine::Texture> texture_;
    engine::BlendFunc blend_ = engine::BlendFunc::premultiplied;
};

}  // namespace KQV
