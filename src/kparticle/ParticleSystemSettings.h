/*
 * Keeps the settings of a particle system in one public object per module, on a scene node that
 * also owns the renderer. Plain values go straight into their module, while curves and gradients
 * arrive as records, are converted by the Transfer functions, and are turned back by toData for
 * the getters. Setters don't depend on each other, so a loader may call them in any order. A few
 * do more than store: setFrames marks the sprite frames as outdated, setInherit changes one bit of
 * shared flags, and setRendererScale writes to two places.
 */
#pragma once

#include <algorithm>
#include <string>

#include "engine/scene/Node.h"
#include "kparticle/ParticleSystemRenderer.h"
#include "kparticle/RecordConversion.h"
#include "kparticle/modules/ClampVelocityModule.h"
#include "kparticle/modules/CollisionModule.h"
#include "kparticle/modules/ColorBySpeedModule.h"
#include "kparticle/modules/ColorModule.h"
#include "kparticle/modules/EmissionModule.h"
#include "kparticle/modules/ExternalForcesModule.h"
#include "kparticle/modules/ForceModule.h"
#include "kparticle/modules/InitialModule.h"
#include "kparticle/modules/RotationBySpeedModule.h"
#include "kparticle/modules/RotationModule.h"
#include "kparticle/modules/ShapeModule.h"
#include "kparticle/modules/SizeBySpeedModule.h"
#include "kparticle/modules/SizeModule.h"
#include "kparticle/modules/SubEmitterModule.h"
#include "kparticle/modules/UVModule.h"
#include "kparticle/modules/VelocityModule.h"

namespace KQV {

// Holds the settings of a particle system, module by module, and the setters by which scene files reach them.
// Setters store values unchecked, except for the length of a cycle.
class ParticleSystemSettings : public engine::Node {
public:
    // Values for the system as a whole. The renderer reads the scales, the scaling mode and
    // moveWithTransform from here each time it draws, so changes take effect with the next
    // drawing.
    ParticleSystemReadOnlyState readOnlyState;
    InitialModule initialModule;
    EmissionModule emissionModule;
    ShapeModule shapeModule;
    SizeModule sizeModule;
    RotationModule rotationModule;
    ColorModule colorModule;
    UVModule uvModule;
    VelocityModule velocityModule;
    ForceModule forceModule;
    ExternalForcesModule externalForcesModule;
    ClampVelocityModule clampVelocityModule;
    SizeBySpeedModule sizeBySpeedModule;
    RotationBySpeedModule rotationBySpeedModule;
    ColorBySpeedModule colorBySpeedModule;
    CollisionModule collisionModule;
    // The only module here without a setter in this class.
    SubModule subModule;
    SubEmitterModule subEmitterModule;
    // Held by value, so it lives as long as the node and its virtual methods are those of
    // ParticleSystemRenderer itself.
    ParticleSystemRenderer renderer;

    // ---- The emitter.

    // Sets how long a cycle lasts. It lasts longer than one step of the simulation in any case, because the
    // step in which a system ends emits nothing.
    void setLengthInSec(float value) { readOnlyState.lengthInSec = std::max(longestStep + 0.001f, value); }
    void setStartDelay(float value) { readOnlyState.startDelay = value; }
    void setSpeed(float value) { readOnlyState.speed = value; }
    // Only stores the seed; particles that exist already keep their own randomSeed.
    void setRandomSeed(uint32_t value) { readOnlyState.randomSeed = value; }
    void setLooping(bool value) { readOnlyState.looping = value; }
    // Just sets the flag; nothing is simulated at this point.
    void setPrewarm(bool value) { readOnlyState.prewarm = value; }
    // With ParticleSystemReadOnlyState::None, the renderer doesn't mirror the pictures of a node
    // with negative scale. With other numbers it does.
    void setScalingMode(int value) { readOnlyState.scalingMode = value; }
    void setPlayOnAwake(bool value) { readOnlyState.playOnAwake = value; }
    // Decides in which space the stored positions and velocities are understood: the node's if
    // true, else the world. The setter doesn't convert particles that exist already, so a change
    // while some are alive makes the renderer place them differently.
    void setUseLocalSpace(bool value) { readOnlyState.moveWithTransform = value; }

    // ---- Start of particles.

    void setInitialModuleLifetime(const MinMaxCurveData& value) {
        // The module keeps its own form of the curve, a MinMaxCurve, and the record is converted
        // once, here. The other curve setters work in the same way.
        TransferMinMaxCurveFromData(initialModule.startLifetime, value);
    }
    void setInitialModuleSpeed(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(initialModule.startSpeed, value);
    }
    void setInitialModuleSize(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(initialModule.startSize, value);
    }
    void setInitialModuleRotation(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(initialModule.startRotation, value);
    }
    void setInitialModuleColor(const MinMaxGradientData& value) {
        // Gradients have a conversion of their own, which corresponds to the one for curves.
        TransferMinMaxGradientFromData(initialModule.startColor, value);
    }
    void setInitialModuleGravityModifier(float value) { initialModule.gravityModifier = value; }
    void setInitialModuleInheritVelocity(float value) { initialModule.inheritVelocity = value; }
    // Removes no particles, even if more than `value` exist at the moment.
    void setInitialModuleMaxNumParticles(int value) { initialModule.maxNumParticles = value; }

    // The flag is separate from the module's other values. Switching a module off and on again
    // therefore loses none of them, and values can be set while it is off. This holds for the
    // enabled flags of all modules below.
    void setEmissionModuleEnabled(bool value) { emissionModule.enabled = value; }
    // The type and the rate lie in the module's nested `data`, unlike the enabled flag.
    void setEmissionModuleType(int value) { emissionModule.data.type = value; }
    void setEmissionModuleRate(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(emissionModule.data.rate, value);
    }

    void setShapeModuleEnabled(bool value) { shapeModule.enabled = value; }
    // Changes the type only. The radius, angle, arc, box and other measures are separate fields
    // and keep their values when the type changes.
    void setShapeModuleType(int value) { shapeModule.type = value; }
    void setShapeModuleRadius(float value) { shapeModule.radius = value; }
    void setShapeModuleRadiusThickness(float value) { shapeModule.radiusThickness = value; }
    void setShapeModuleBurstSpread(bool value) { shapeModule.burstSpread = value; }
    void setShapeModuleSpreadSpaceThickness(float value) { shapeModule.spreadSpaceThickness = value; }
    void setShapeModuleAngle(float value) { shapeModule.angle = value; }
    void setShapeModuleLength(float value) { shapeModule.length = value; }
    void setShapeModuleArc(float value) { shapeModule.arc = value; }
    // The three box measures are set one by one, so a box that changes in all directions needs
    // three calls.
    void setShapeModuleBoxX(float value) { shapeModule.boxX = value; }
    void setShapeModuleBoxY(float value) { shapeModule.boxY = value; }
    void setShapeModuleBoxZ(float value) { shapeModule.boxZ = value; }
    void setShapeModuleRandomDirection(bool value) { shapeModule.randomDirection = value; }

    // ---- Motion.

    void setVelocityModuleEnabled(bool value) { velocityModule.enabled = value; }
    bool getVelocityModuleEnabled() const { return velocityModule.enabled; }
    // Each axis has its own curve, and setting one leaves the other two as they are.
    void setVelocityModuleXCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(velocityModule.x, value);
    }
    // Builds a new record at each call. Changing the result has no effect on the module until it
    // is passed to the setter, and callers that need it often should keep it.
    MinMaxCurveData getVelocityModuleXCurve() const { return toData(velocityModule.x); }
    void setVelocityModuleYCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(velocityModule.y, value);
    }
    MinMaxCurveData getVelocityModuleYCurve() const { return toData(velocityModule.y); }
    void setVelocityModuleZCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(velocityModule.z, value);
    }
    MinMaxCurveData getVelocityModuleZCurve() const { return toData(velocityModule.z); }
    // One flag serves all three axes. The curves are not converted when it changes, so the same
    // numbers then count in the other space.
    void setVelocityModuleInWorldSpace(bool value) { velocityModule.inWorldSpace = value; }
    bool getVelocityModuleInWorldSpace() const { return velocityModule.inWorldSpace; }

    void setClampVelocityModuleEnabled(bool value) { clampVelocityModule.enabled = value; }
    bool getClampVelocityModuleEnabled() const { return clampVelocityModule.enabled; }
    // The curves for the single axes and the one for the magnitude are stored side by side;
    // setting one doesn't replace the others or change separateAxis.
    void setClampVelocityModuleXCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(clampVelocityModule.x, value);
    }
    MinMaxCurveData getClampVelocityModuleXCurve() const { return toData(clampVelocityModule.x); }
    void setClampVelocityModuleYCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(clampVelocityModule.y, value);
    }
    MinMaxCurveData getClampVelocityModuleYCurve() const { return toData(clampVelocityModule.y); }
    void setClampVelocityModuleZCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(clampVelocityModule.z, value);
    }
    MinMaxCurveData getClampVelocityModuleZCurve() const { return toData(clampVelocityModule.z); }
    void setClampVelocityModuleMagnitude(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(clampVelocityModule.magnitude, value);
    }
    MinMaxCurveData getClampVelocityModuleMagnitude() const { return toData(clampVelocityModule.magnitude); }
    void setClampVelocityModuleDrag(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(clampVelocityModule.drag, value);
    }
    MinMaxCurveData getClampVelocityModuleDrag() const { return toData(clampVelocityModule.drag); }
    void setClampVelocityModuleInWorldSpace(bool value) { clampVelocityModule.inWorldSpace = value; }
    bool getClampVelocityModuleInWorldSpace() const { return clampVelocityModule.inWorldSpace; }
    // Touches none of the curves, so both kinds of limit can be prepared in advance and the flag
    // changed later.
    void setClampVelocityModuleSeparateAxis(bool value) { clampVelocityModule.separateAxis = value; }
    bool getClampVelocityModuleSeparateAxis() const { return clampVelocityModule.separateAxis; }
    // Independent of the flag for the velocity below: none, one or both can be set.
    void setClampVelocityModuleMultiplyDragByParticleSize(bool value) {
        clampVelocityModule.multiplyDragByParticleSize = value;
    }
    bool getClampVelocityModuleMultiplyDragByParticleSize() const {
        return clampVelocityModule.multiplyDragByParticleSize;
    }
    void setClampVelocityModuleMultiplyDragByParticleVelocity(bool value) {
        clampVelocityModule.multiplyDragByParticleVelocity = value;
    }
    bool getClampVelocityModuleMultiplyDragByParticleVelocity() const {
        return clampVelocityModule.multiplyDragByParticleVelocity;
    }
    // A plain number, not a curve. It is stored as given, with no limit to a range such as 0 to 1.
    void setClampVelocityModuleDampen(float value) { clampVelocityModule.dampen = value; }
    float getClampVelocityModuleDampen() const { return clampVelocityModule.dampen; }

    void setForceModuleEnabled(bool value) { forceModule.enabled = value; }
    bool getForceModuleEnabled() const { return forceModule.enabled; }
    // Same arrangement as in the velocity module: one curve per axis and one flag for the space,
    // but in an object of its own, so the two modules never overwrite each other.
    void setForceModuleXCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(forceModule.x, value);
    }
    MinMaxCurveData getForceModuleXCurve() const { return toData(forceModule.x); }
    void setForceModuleYCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(forceModule.y, value);
    }
    MinMaxCurveData getForceModuleYCurve() const { return toData(forceModule.y); }
    void setForceModuleZCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(forceModule.z, value);
    }
    MinMaxCurveData getForceModuleZCurve() const { return toData(forceModule.z); }
    void setForceModuleInWorldSpace(bool value) { forceModule.inWorldSpace = value; }
    bool getForceModuleInWorldSpace() const { return forceModule.inWorldSpace; }
    // Independent of the curves; the setter draws no random numbers itself.
    void setForceModuleRandomizePerFrame(bool value) { forceModule.randomizePerFrame = value; }
    bool getForceModuleRandomizePerFrame() const { return forceModule.randomizePerFrame; }

    void setRotationModuleEnabled(bool value) { rotationModule.enabled = value; }
    bool getRotationModuleEnabled() const { return rotationModule.enabled; }
    // The rate is kept in the field named `curve`, which getRotationModuleRate reads back.
    void setRotationModuleRate(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(rotationModule.curve, value);
    }
    MinMaxCurveData getRotationModuleRate() const { return toData(rotationModule.curve); }
    void setRotationBySpeedModuleEnabled(bool value) { rotationBySpeedModule.enabled = value; }
    bool getRotationBySpeedModuleEnabled() const { return rotationBySpeedModule.enabled; }
    void setRotationBySpeedModuleCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(rotationBySpeedModule.curve, value);
    }
    MinMaxCurveData getRotationBySpeedModuleCurve() const { return toData(rotationBySpeedModule.curve); }
    // Both ends of the range come in one vector and are replaced together. They are not put in
    // order, so (5, 1) is kept as (5, 1).
    void setRotationBySpeedModuleRange(engine::Vec2 value) { rotationBySpeedModule.range = value; }
    engine::Vec2 getRotationBySpeedModuleRange() const { return rotationBySpeedModule.range; }
    void setExternalForcesModuleEnabled(bool value) { externalForcesModule.enabled = value; }
    bool getExternalForcesModuleEnabled() const { return externalForcesModule.enabled; }
    // Kept even while the module is off.
    void setExternalForcesModuleMultiplier(float value) { externalForcesModule.multiplier = value; }
    float getExternalForcesModuleMultiplier() const { return externalForcesModule.multiplier; }

    // ---- Look.

    void setColorModuleEnabled(bool value) { colorModule.enabled = value; }
    bool getColorModuleEnabled() const { return colorModule.enabled; }
    // Separate from the gradient by speed below; each of the two modules has its own gradient and
    // its own flag.
    void setColorModuleGradient(const MinMaxGradientData& value) {
        TransferMinMaxGradientFromData(colorModule.gradient, value);
    }
    // Like the curve getters, returns a new record that is independent of the module.
    MinMaxGradientData getColorModuleGradient() const { return toData(colorModule.gradient); }
    void setColorBySpeedModuleEnabled(bool value) { colorBySpeedModule.enabled = value; }
    bool getColorBySpeedModuleEnabled() const { return colorBySpeedModule.enabled; }
    void setColorBySpeedModuleGradient(const MinMaxGradientData& value) {
        TransferMinMaxGradientFromData(colorBySpeedModule.gradient, value);
    }
    MinMaxGradientData getColorBySpeedModuleGradient() const { return toData(colorBySpeedModule.gradient); }
    // Belongs to the gradient by speed only. The modules for size and rotation by speed have
    // ranges of their own, so a common range must be set three times.
    void setColorBySpeedModuleRange(engine::Vec2 value) { colorBySpeedModule.range = value; }
    engine::Vec2 getColorBySpeedModuleRange() const { return colorBySpeedModule.range; }
    void setSizeModuleEnabled(bool value) { sizeModule.enabled = value; }
    bool getSizeModuleEnabled() const { return sizeModule.enabled; }
    // Doesn't affect the curve of the module for size by speed, which is stored separately.
    void setSizeModuleCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(sizeModule.curve, value);
    }
    MinMaxCurveData getSizeModuleCurve() const { return toData(sizeModule.curve); }
    void setSizeBySpeedModuleEnabled(bool value) { sizeBySpeedModule.enabled = value; }
    bool getSizeBySpeedModuleEnabled() const { return sizeBySpeedModule.enabled; }
    void setSizeBySpeedModuleCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(sizeBySpeedModule.curve, value);
    }
    MinMaxCurveData getSizeBySpeedModuleCurve() const { return toData(sizeBySpeedModule.curve); }
    void setSizeBySpeedModuleRange(engine::Vec2 value) { sizeBySpeedModule.range = value; }
    engine::Vec2 getSizeBySpeedModuleRange() const { return sizeBySpeedModule.range; }

    void setUVModuleEnabled(bool value) { uvModule.enabled = value; }
    bool getUVModuleEnabled() const { return uvModule.enabled; }
    // Stored as frameOverTime, and doesn't mark the sprite frames as outdated, because it changes
    // none of the values that name them.
    void setUVModuleCurve(const MinMaxCurveData& value) {
        TransferMinMaxCurveFromData(uvModule.frameOverTime, value);
    }
    MinMaxCurveData getUVModuleCurve() const { return toData(uvModule.frameOverTime); }
    // Tile counts don't set framesDirty either; only the name prefix and the two indexes do.
    void setUVModuleTilesX(int value) { uvModule.tilesX = value; }
    int getUVModuleTilesX() const { return uvModule.tilesX; }
    void setUVModuleTilesY(int value) { uvModule.tilesY = value; }
    int getUVModuleTilesY() const { return uvModule.tilesY; }
    void setUVModuleAnimationType(int value) { uvModule.animationType = value; }
    int getUVModuleAnimationType() const { return uvModule.animationType; }
    // Kept when randomRow is switched on, so the chosen row is still there after it is switched
    // off.
    void setUVModuleRowIndex(int value) { uvModule.rowIndex = value; }
    int getUVModuleRowIndex() const { return uvModule.rowIndex; }
    void setUVModuleCycles(float value) { uvModule.cycles = value; }
    float getUVModuleCycles() const { return uvModule.cycles; }
    void setUVModuleRandomRow(bool value) { uvModule.randomRow = value; }
    bool getUVModuleRandomRow() const { return uvModule.randomRow; }
    // The renderer hands this number on to the geometry as uvMode each time it draws.
    void setUVModuleMode(int value) { uvModule.mode = value; }
    int getUVModuleMode() const { return uvModule.mode; }
    // The prefix and the two indexes go through setFrames, so that a real change sets framesDirty.
    // Code that writes these fields directly must set the flag itself.
    void setUVModuleFrameNamePrefix(const std::string& value) { setFrames(uvModule.frameNamePrefix, value); }
    // Returns a reference into the module: it shows later changes and is valid only as long as the
    // node exists. Copy the string to keep it.
    const std::string& getUVModuleFrameNamePrefix() const { return uvModule.frameNamePrefix; }
    // The start and the end are set separately, so between two calls the pair can be mixed, such
    // as a new start of 10 with an old end of 5. Neither setter compares them.
    void setUVModuleFrameStartIndex(int value) { setFrames(uvModule.frameStartIndex, value); }
    int getUVModuleFrameStartIndex() const { return uvModule.frameStartIndex; }
    void setUVModuleFrameEndIndex(int value) { setFrames(uvModule.frameEndIndex, value); }
    int getUVModuleFrameEndIndex() const { return uvModule.frameEndIndex; }
    void setUVModuleFrameCount(int /*count*/) {}  // ignored: the indexes give the count
    // Gives 0 even after setUVModuleFrameCount(8), since no count is stored. Use the start and end
    // indexes instead.
    int getUVModuleFrameCount() const { return 0; }

    // The scale is kept twice, in the renderer's data and in the state of the system. Set it here
    // rather than in one of the fields, so that both stay equal; the getter reads only the
    // renderer's.
    void setRendererScale(float value) { renderer.data.m_Scale = readOnlyState.renderScale = value; }
    float getRendererScale() const { return renderer.data.m_Scale; }
    // If true, quads that are drawn immediately lose their depth, as drawNow then passes only x
    // and y to OpenGL.
    void setRendererOrthographic(bool value) { renderer.data.m_Orthographic = value; }
    bool getRendererOrthographic() const { return renderer.data.m_Orthographic; }
    // Takes any number, but only those from Billboard to VerticalBillboard, 0 to 3, give quads.
    // NoGeometry also makes the renderer switch on the axes of rotation.
    void setRendererRenderMode(int value) { renderer.data.m_RenderMode = value; }
    int getRendererRenderMode() const { return renderer.data.m_RenderMode; }
    // Takes effect at the next drawing, when the renderer passes it to Sort; nothing is reordered
    // here.
    void setRendererSortMode(int value) { renderer.data.m_SortMode = value; }
    int getRendererSortMode() const { return renderer.data.m_SortMode; }
    void setRendererMaxParticleSize(float value) { renderer.data.m_MaxParticleSize = value; }
    float getRendererMaxParticleSize() const { return renderer.data.m_MaxParticleSize; }
    void setRendererCameraVelocityScale(float value) { renderer.data.m_CameraVelocityScale = value; }
    float getRendererCameraVelocityScale() const { return renderer.data.m_CameraVelocityScale; }
    void setRendererVelocityScale(float value) { renderer.data.m_VelocityScale = value; }
    float getRendererVelocityScale() const { return renderer.data.m_VelocityScale; }
    void setRendererLengthScale(float value) { renderer.data.m_LengthScale = value; }
    float getRendererLengthScale() const { return renderer.data.m_LengthScale; }
    void setRendererNormalDirection(float value) { renderer.data.m_NormalDirection = value; }
    float getRendererNormalDirection() const { return renderer.data.m_NormalDirection; }
    void setRendererSortingFudge(float value) { renderer.data.m_SortingFudge = value; }
    float getRendererSortingFudge() const { return renderer.GetSortingFudge(); }

    // ---- What the system does as a sub-emitter of its parent.

    void setSubEmitterModuleEnabled(bool value) { subEmitterModule.enabled = value; }
    bool getSubEmitterModuleEnabled() const { return subEmitterModule.enabled; }
    // Stored as a plain number, separate from the inherit flags, which stay the same when the type
    // changes.
    void setSubEmitterModuleSubEmitterType(int value) { subEmitterModule.subEmitterType = value; }
    int getSubEmitterModuleSubEmitterType() const { return subEmitterModule.subEmitterType; }
    // This and the next four setters share one field, inheritFlags, in which each property has its
    // own bits. They go through setInherit so that one doesn't disturb the others.
    void setSubEmitterModuleInheritColor(bool on) { setInherit(InheritColor, on); }
    // The masked bits become a bool: zero gives false, any other number true.
    bool getSubEmitterModuleInheritColor() const { return subEmitterModule.inheritFlags & InheritColor; }
    void setSubEmitterModuleInheritSize(bool on) { setInherit(InheritSize, on); }
    bool getSubEmitterModuleInheritSize() const { return subEmitterModule.inheritFlags & InheritSize; }
    void setSubEmitterModuleInheritRotation(bool on) { setInherit(InheritRotation, on); }
    bool getSubEmitterModuleInheritRotation() const {
        return subEmitterModule.inheritFlags & InheritRotation;
    }
    void setSubEmitterModuleInheritLifetime(bool on) { setInherit(InheritLifetime, on); }
    bool getSubEmitterModuleInheritLifetime() const {
        return subEmitterModule.inheritFlags & InheritLifetime;
    }
    void setSubEmitterModuleInheritDuration(bool on) { setInherit(InheritDuration, on); }
    bool getSubEmitterModuleInheritDuration() const {
        return subEmitterModule.inheritFlags & InheritDuration;
    }

private:
    // Lets the getters return a record in a single expression. The overload for gradients below
    // has the same name, so the type of the field selects the conversion.
    static MinMaxCurveData toData(const MinMaxCurve& curve) {
        MinMaxCurveData data;
        TransferMinMaxCurveToData(curve, data);
        return data;
    }
    static MinMaxGradientData toData(const MinMaxGradient& gradient) {
        MinMaxGradientData data;
        TransferMinMaxGradientToData(gradient, data);
        return data;
    }

    // `setting` must be one of the values that determine the sprite frames. Both parameters share
    // the type T, so the value must have exactly the type of the field: a string for the prefix,
    // an int for the indexes.
    template <class T>
    void setFrames(T& setting, const T& value) {
        // Setting the same value again must not mark the frames as outdated. If the end index is
        // 7, another 7 changes nothing, while 8 is stored and sets the flag.
        if (setting == value) return;
        setting = value;
        // Only ever set here, never cleared, so several changes in a row add up to one mark.
        uvModule.framesDirty = true;
    }

    // Switches `bit` on or off and keeps all others. With flags of 5, switching on bit 2 gives 7;
    // switching off bit 4 then gives 3. Repeating a call changes nothing more.
    void setInherit(uint32_t bit, bool on) {
        // Must be a reference, or the result would go into a local copy and not into the module.
        uint32_t& flags = subEmitterModule.inheritFlags;
        flags = on ? flags | bit : flags & ~bit;
    }
};

}  // namespace KQV
