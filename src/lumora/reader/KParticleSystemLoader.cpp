/*
 * Connects the property names of scene files with the setters of KParticleSystem. The list from
 * settings holds one row for each name; getProperties extends it with copies for alternative
 * storage types and with three rows for drawing, then builds a table on top of NodeLoader's. This
 * happens once, on the first call, and later calls return the same table. Nothing is read from a
 * file here: a row only says which setter receives a value when it is applied.
 */
#include <algorithm>

#include "engine/drawing/TrianglesCommand.h"
#include "lumora/reader/ParticleLoader.h"

using namespace engine;

namespace lumora {

namespace {

using System = KQV::KParticleSystem;

// Makes a row for a whole number that is limited to a range. A damaged file might otherwise ask for no tiles,
// or for far too many.
PropertyRow limited(const std::string& name, void (System::*set)(int), int least, int most) {
    // Copies the setter and both bounds into the lambda, since the row is used long after this
    // call has returned. With the bounds 1 and 1000, a value of 0 becomes 1, 5000 becomes 1000 and
    // 40 stays 40. The caller must pass bounds with least not above most, as std::clamp requires.
    return {kinds::integer, name,
            [=](System& system, int value) { (system.*set)(std::clamp(value, least, most)); }};
}

// Lists the rows that go straight from a file property to the particle system. Only the tile
// counts and the particle limit are adjusted on the way; the other values reach their setters as
// they were read. UVModuleRowIndex, for example, has no fixed range here because its highest valid
// value depends on the number of tile rows, and UVModule::CheckConsistency limits it by that
// number.
std::vector<PropertyRow> settings() {
    using namespace kinds;
    // The kind at the start of a row has to fit the parameter of its setter. A row of kind
    // integer, check or string is written once, since getProperties adds the row for its second
    // storage type. The names are what files refer to, so renaming a setter must not change the
    // text beside it.
    return {
        {number, "PositionZ", &System::setPositionZ},
        {number, "LengthInSec", &System::setLengthInSec},
        {number, "StartDelay", &System::setStartDelay},
        {number, "Speed", &System::setSpeed},
        {number, "InitialModuleGravityModifier", &System::setInitialModuleGravityModifier},
        {number, "InitialModuleInheritVelocity", &System::setInitialModuleInheritVelocity},
        {number, "ShapeModuleRadius", &System::setShapeModuleRadius},
        {number, "ShapeModuleRadiusThickness", &System::setShapeModuleRadiusThickness},
        {number, "ShapeModuleSpreadSpaceThickness", &System::setShapeModuleSpreadSpaceThickness},
        {number, "ShapeModuleAngle", &System::setShapeModuleAngle},
        {number, "ShapeModuleLength", &System::setShapeModuleLength},
        {number, "ShapeModuleArc", &System::setShapeModuleArc},
        {number, "ShapeModuleBoxX", &System::setShapeModuleBoxX},
        {number, "ShapeModuleBoxY", &System::setShapeModuleBoxY},
        {number, "ShapeModuleBoxZ", &System::setShapeModuleBoxZ},
        {number, "ClampVelocityModuleDampen", &System::setClampVelocityModuleDampen},
        {number, "ExternalForcesModuleMultiplier", &System::setExternalForcesModuleMultiplier},
        {number, "UVModuleCycles", &System::setUVModuleCycles},
        {number, "RendererScale", &System::setRendererScale},
        {number, "RendererMaxParticleSize", &System::setRendererMaxParticleSize},
        {number, "RendererCameraVelocityScale", &System::setRendererCameraVelocityScale},
        {number, "RendererVelocityScale", &System::setRendererVelocityScale},
        {number, "RendererLengthScale", &System::setRendererLengthScale},
        {number, "RendererSortingFudge", &System::setRendererSortingFudge},
        {number, "RendererNormalDirection", &System::setRendererNormalDirection},
        {integer, "ScalingMode", &System::setScalingMode},
        // Limits the number of particles to what one drawing command can take. A negative number means that
        // the file itself sets no limit.
        {integer, "InitialModuleMaxNumParticles",
         [](System& system, int count) {
             // Zero does not count as "no limit": -1 becomes maxQuadsInCommand, 0 stays 0, and a
             // count above maxQuadsInCommand is lowered to it.
             system.setInitialModuleMaxNumParticles(count < 0 ? maxQuadsInCommand
                                                              : std::min(count, maxQuadsInCommand));
         }},
        {integer, "EmissionModuleType", &System::setEmissionModuleType},
        {integer, "ShapeModuleType", &System::setShapeModuleType},
        {integer, "SubEmitterModuleSubEmitterType", &System::setSubEmitterModuleSubEmitterType},
        limited("UVModuleTilesX", &System::setUVModuleTilesX, 1, 1000),
        limited("UVModuleTilesY", &System::setUVModuleTilesY, 1, 1000),
        {integer, "UVModuleAnimationType", &System::setUVModuleAnimationType},
        {integer, "UVModuleRowIndex", &System::setUVModuleRowIndex},
        {integer, "UVModuleMode", &System::setUVModuleMode},
        {integer, "UVModuleFrameStartIndex", &System::setUVModuleFrameStartIndex},
        {integer, "UVModuleFrameEndIndex", &System::setUVModuleFrameEndIndex},
        {integer, "UVModuleFrameCount", &System::setUVModuleFrameCount},
        {integer, "RendererRenderMode", &System::setRendererRenderMode},
        {integer, "RendererSortMode", &System::setRendererSortMode},
        {integer, "RandomSeed", &System::setRandomSeed},
        {check, "Looping", &System::setLooping},
        {check, "Prewarm", &System::setPrewarm},
        {check, "PlayOnAwake", &System::setPlayOnAwake},
        {check, "UseLocalSpace", &System::setUseLocalSpace},
        {check, "EmissionModuleEnabled", &System::setEmissionModuleEnabled},
        {check, "ShapeModuleEnabled", &System::setShapeModuleEnabled},
        {check, "ShapeModuleBurstSpread", &System::setShapeModuleBurstSpread},
        {check, "ShapeModuleRandomDirection", &System::setShapeModuleRandomDirection},
        {check, "VelocityModuleEnabled", &System::setVelocityModuleEnabled},
        {check, "VelocityModuleInWorldSpace", &System::setVelocityModuleInWorldSpace},
        {check, "ClampVelocityModuleEnabled", &System::setClampVelocityModuleEnabled},
        {check, "ClampVelocityModuleInWorldSpace", &System::setClampVelocityModuleInWorldSpace},
        {check, "ClampVelocityModuleSeparateAxis", &System::setClampVelocityModuleSeparateAxis},
        {check, "ClampVelocityModuleMultiplyDragByParticleSize",
         &System::setClampVelocityModuleMultiplyDragByParticleSize},
        {check, "ClampVelocityModuleMultiplyDragByParticleVelocity",
         &System::setClampVelocityModuleMultiplyDragByParticleVelocity},
        {check, "ForceModuleEnabled", &System::setForceModuleEnabled},
        {check, "ForceModuleInWorldSpace", &System::setForceModuleInWorldSpace},
        {check, "ForceModuleRandomizePerFrame", &System::setForceModuleRandomizePerFrame},
        {check, "ColorModuleEnabled", &System::setColorModuleEnabled},
        {check, "ColorBySpeedModuleEnabled", &System::setColorBySpeedModuleEnabled},
        {check, "SizeModuleEnabled", &System::setSizeModuleEnabled},
        {check, "SizeBySpeedModuleEnabled", &System::setSizeBySpeedModuleEnabled},
        {check, "RotationModuleEnabled", &System::setRotationModuleEnabled},
        {check, "RotationBySpeedModuleEnabled", &System::setRotationBySpeedModuleEnabled},
        {check, "ExternalForcesModuleEnabled", &System::setExternalForcesModuleEnabled},
        {check, "SubEmitterModuleEnabled", &System::setSubEmitterModuleEnabled},
        {check, "SubEmitterModuleInheritColor", &System::setSubEmitterModuleInheritColor},
        {check, "SubEmitterModuleInheritSize", &System::setSubEmitterModuleInheritSize},
        {check, "SubEmitterModuleInheritRotation", &System::setSubEmitterModuleInheritRotation},
        {check, "SubEmitterModuleInheritLifetime", &System::setSubEmitterModuleInheritLifetime},
        {check, "SubEmitterModuleInheritDuration", &System::setSubEmitterModuleInheritDuration},
        {check, "UVModuleEnabled", &System::setUVModuleEnabled},
        {check, "UVModuleRandomRow", &System::setUVModuleRandomRow},
        {check, "RendererOrthographic", &System::setRendererOrthographic},
        {check, "useMaterialFile", &System::setUseMaterialFile},
        {floatXY, "ColorBySpeedModuleRange", &System::setColorBySpeedModuleRange},
        {floatXY, "SizeBySpeedModuleRange", &System::setSizeBySpeedModuleRange},
        {floatXY, "RotationBySpeedModuleRange", &System::setRotationBySpeedModuleRange},
        {floatXYZ, "Rotation3D", &System::setRotation3D},
        {string, "UVModuleFrameNamePrefix", &System::setUVModuleFrameNamePrefix},
        {string, "MaterialFile", &System::setMaterialFile},
        {minMaxCurveData, "InitialModuleLifetime", &System::setInitialModuleLifetime},
        {minMaxCurveData, "InitialModuleSpeed", &System::setInitialModuleSpeed},
        {minMaxCurveData, "InitialModuleSize", &System::setInitialModuleSize},
        {minMaxCurveData, "InitialModuleRotation", &System::setInitialModuleRotation},
        {minMaxCurveData, "EmissionModuleRate", &System::setEmissionModuleRate},
        {minMaxCurveData, "VelocityModuleXCurve", &System::setVelocityModuleXCurve},
        {minMaxCurveData, "VelocityModuleYCurve", &System::setVelocityModuleYCurve},
        {minMaxCurveData, "VelocityModuleZCurve", &System::setVelocityModuleZCurve},
        {minMaxCurveData, "ClampVelocityModuleXCurve", &System::setClampVelocityModuleXCurve},
        {minMaxCurveData, "ClampVelocityModuleYCurve", &System::setClampVelocityModuleYCurve},
        {minMaxCurveData, "ClampVelocityModuleZCurve", &System::setClampVelocityModuleZCurve},
        {minMaxCurveData, "ClampVelocityModuleMagnitude", &System::setClampVelocityModuleMagnitude},
        {minMaxCurveData, "ClampVelocityModuleDrag", &System::setClampVelocityModuleDrag},
        {minMaxCurveData, "ForceModuleXCurve", &System::setForceModuleXCurve},
        {minMaxCurveData, "ForceModuleYCurve", &System::setForceModuleYCurve},
        {minMaxCurveData, "ForceModuleZCurve", &System::setForceModuleZCurve},
        {minMaxCurveData, "SizeModuleCurve", &System::setSizeModuleCurve},
        {minMaxCurveData, "SizeBySpeedModuleCurve", &System::setSizeBySpeedModuleCurve},
        {minMaxCurveData, "RotationModuleRate", &System::setRotationModuleRate},
        {minMaxCurveData, "RotationBySpeedModuleCurve", &System::setRotationBySpeedModuleCurve},
        {minMaxCurveData, "UVModuleCurve", &System::setUVModuleCurve},
        {minMaxGradientData, "InitialModuleColor", &System::setInitialModuleColor},
        {minMaxGradientData, "ColorModuleGradient", &System::setColorModuleGradient},
        {minMaxGradientData, "ColorBySpeedModuleGradient", &System::setColorBySpeedModuleGradient},
        {emissionData, "EmissionModuleBurst", &System::setEmissionModuleBurstData},
    };
}

}  // namespace

// Builds the complete table in three steps: the plain rows, their copies for second storage types,
// and the drawing rows. A new setting normally needs just a row in settings, as the copying step
// finds it by its type.
const PropertyTable& KParticleSystemLoader::getProperties() const {
    // The lambda runs once, when the static table is initialized, and the language makes other
    // threads wait for that. NodeLoader's table is fetched in the capture, before the body runs,
    // and the class name in front prevents a virtual call that would lead back into this method.
    static const PropertyTable table = [base = &NodeLoader::getProperties()] {
        std::vector<PropertyRow> rows = settings();
        // Files may store a whole number, a flag or a text under either of two types. The rows above use the
        // first type of each pair; properties of the second type get rows of their own here.
        const std::map<PropertyType, PropertyType> twins = {
            {PropertyType::Integer, PropertyType::IntegerLabeled},
            {PropertyType::Check, PropertyType::SeparatorCheck},
            {PropertyType::String, PropertyType::MaterialFile},
        };
        // The count is taken before the list grows, so only the original rows are visited and not
        // the copies added at the end. An index is used because push_back may move the elements,
        // which would invalidate iterators and references into the vector.
        for (size_t i = 0, count = rows.size(); i < count; ++i) {
            // Looks for a second type by the row's own type, so rows made by limited are found as
            // well: they are of kind integer and get a copy with the same bounds.
            const auto twin = twins.find(rows[i].type);
            // Rows of other types, such as curves and gradients, keep their single row.
            if (twin == twins.end()) continue;
            // The standard library allows push_back to take an element of the same vector, even if
            // it has to move the storage to make room.
            rows.push_back(rows[i]);
            // Only the type changes; the name and the setter stay those of the copied row.
            // "Looping" thus ends up with a Check row and a SeparatorCheck row, both leading to
            // setLooping. Because the setter is shared, both types of a pair must deliver the same
            // C++ type of value.
            rows.back().type = twin->second;
        }
        // The drawing rows are added after the loop, so they are not considered for a second type.
        rows.emplace_back(kinds::spriteFrame, "displayFrame", &System::setDisplayFrame);
        rows.emplace_back(kinds::texture, "texture", &System::setTexture);
        rows.emplace_back(kinds::blendFunc, "blendFunc", &System::setBlendFunc);
        // Moves the finished rows into the table, as the local list is not needed again. The base
        // is passed along so that the general node properties need not be repeated here.
        return PropertyTable(std::move(rows), base);
    }();
    // The reference stays valid for later calls, and all loaders of this class share the one
    // table, so it must not depend on a single loader or particle system.
    return table;
}

}  // namespace lumora
