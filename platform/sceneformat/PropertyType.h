#pragma once
// What the numbers in scene files mean: types of properties, easings and targets.

namespace LumoraInfo {

// The type of a property. The comments tell which member of the message `Value` holds the property's value.
// If another member is set, or none, the value reads as 0, false or empty. `stringCache` is the scene file's
// list of names and texts.
enum class PropertyType : int {
    Position = 0,           // kept in Value.position; for keyframes in Value.vec2
    Size = 1,               // kept in Value.size
    Point = 2,              // kept in Value.vec2
    PointLock = 3,          // kept in Value.vec2
    ScaleLock = 4,          // kept in Value.vec2
    Degrees = 5,            // kept in Value.floatValue
    Integer = 6,            // kept in Value.intValue
    Float = 7,              // kept in Value.floatValue
    FloatVar = 8,           // kept in Value.vec2: a number and its variance
    Check = 9,              // kept in Value.boolValue
    SpriteFrame = 10,       // kept in Value.spriteframe
    Texture = 11,           // kept in Value.intValue: index in `stringCache` of a frame's or picture's name
    Byte = 12,              // kept in Value.intValue
    Color3 = 13,            // kept in Value.color3
    Color4FVar = 14,        // kept in Value.color4fvar
    Flip = 15,              // kept in Value.flip
    BlendFunc = 16,         // kept in Value.mode
    FntFile = 17,           // kept in Value.intValue: index in `stringCache` of a file's name
    Text = 18,              // kept in Value.intValue: index in `stringCache` of a text
    FontTTF = 19,           // kept in Value.intValue: index in `stringCache` of a font's or font file's name
    IntegerLabeled = 20,    // kept in Value.intValue
    Block = 21,             // kept in Value.block
    Animation = 22,         // kept in Value.intValue
    ZUBFile = 23,           // kept in Value.intValue: index in `stringCache` of a nested scene file's name
    String = 24,            // kept in Value.intValue: index in `stringCache` of a text
    BlockControl = 25,      // kept in Value.block_control
    FloatScale = 26,        // kept in Value.floatValue
    FloatXY = 27,           // kept in Value.vec2
    SkelFrame = 28,         // kept in Value.skelframe
    SpineSkel = 29,         // kept in Value.intValue: index in `stringCache` of a file's name
    SpineAtlas = 30,        // kept in Value.intValue: index in `stringCache` of a file's name
    FrameSet = 31,          // kept in Value.frameset
    Percent = 32,           // kept in Value.percent
    Color4 = 33,            // kept in Value.color4
    Callbacks = 34,         // kept in Value.callbacks
    Localization = 35,      // kept in Value.localization
    TableviewZubFile = 36,  // kept in Value.intValue: index in `stringCache` of the cells' scene file's name
    PbVertsFile = 37,       // kept in Value.intValue: index in `stringCache` of a file's name
    SeparatorCheck = 38,    // kept in Value.boolValue
    MinMaxGradientData = 39,  // kept in Value.minmaxgradientdata
    MinMaxCurveData = 40,     // kept in Value.minmaxcurvedata
    EmissionData = 41,        // kept in Value.emissiondata
    FloatXYZ = 42,            // kept in Value.vec3
    MaterialFile = 43,        // kept in Value.intValue: index in `stringCache` of a file's name
    MaterialBall = 44,        // kept in Value.materialball
    BakeDataFile = 45,        // kept in Value.intValue: index in `stringCache` of a file's name
    BakeAnimation = 46,       // kept in Value.bakeanimation
    PolygonFile = 47,         // kept in Value.intValue: index in `stringCache` of a file's name
    Wise = 48,                // kept in Value.wise
    KeyframeInteger = 49,     // kept in Value.intValue; only in keyframes
    SpineSkin = 50,           // kept in Value.stringValue
    PolygonVerts = 51,        // kept in Value.polygonverts
    LocalizationV2 = 52,      // kept in Value.localizationv2
};

// How a property gets from one keyframe to the next. Each name from Rate to Quintic stands for three numbers:
// its own number eases in, the next number eases out, and the one after that does both.
enum class EasingType : int {
    Instant = 0,  // jumps to the next keyframe's value as soon as this keyframe is reached
    Linear = 1,
    Rate = 2,     // has one option, the rate
    Elastic = 5,  // has one option, the period
    Bounce = 8,
    Back = 11,
    Sine = 14,
    Exponential = 17,
    Circle = 20,
    Quadratic = 23,
    Cubic = 26,
    Quartic = 29,
    Quintic = 32,
    BezierByTime = 35,  // has four options: the two control points of a curve of progress over time
};

// Tells which object gets a node as a member, or which object handles an event. Scene files hold these
// numbers.
enum class TargetType : int {
    None = 0,
    DocumentRoot = 1,  // the root node of this file
    Owner = 2,         // the object that asked for this file to be loaded
    // Dispatches a custom event with the callback's name, and calls no object; only for timelines.
    Event = 3,
};

}  // namespace LumoraInfo
