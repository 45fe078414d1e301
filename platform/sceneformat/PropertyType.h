#pragma once
// What the numbers in scene files mean: types of properties, easings and targets.

namespace LumoraInfo {

// The type of a property. The comments tell which member of the message `Value` holds the property's value.
// If another member is set, or none, the value reads as 0, false or empty. `stringCache` is the scene file's
// list of names and texts.
enum class PropertyType : int {
    Position = 0,         // stored as Value.position, but in keyframes as Value.vec2
    Size = 1,             // stored as Value.size
    Point = 2,            // stored as Value.vec2
    PointLock = 3,        // stored as Value.vec2
    ScaleLock = 4,        // stored as Value.vec2
    Degrees = 5,          // stored as Value.floatValue
    Integer = 6,          // stored as Value.intValue
    Float = 7,            // stored as Value.floatValue
    FloatVar = 8,         // stored as Value.vec2: a number and its variance
    Check = 9,            // stored as Value.boolValue
    SpriteFrame = 10,     // stored as Value.spriteframe
    Texture = 11,         // stored as Value.intValue: index of a frame's or picture's name in `stringCache`
    Byte = 12,            // stored as Value.intValue
    Color3 = 13,          // stored as Value.color3
    Color4FVar = 14,      // stored as Value.color4fvar
    Flip = 15,            // stored as Value.flip
    BlendFunc = 16,       // stored as Value.mode
    FntFile = 17,         // stored as Value.intValue: index of a file's name in `stringCache`
    Text = 18,            // stored as Value.intValue: index of a text in `stringCache`
    FontTTF = 19,         // stored as Value.intValue: index of a font's or font file's name in `stringCache`
    IntegerLabeled = 20,  // stored as Value.intValue
    Block = 21,           // stored as Value.block
    Animation = 22,       // stored as Value.intValue
    ZUBFile = 23,         // stored as Value.intValue: index of a nested scene file's name in `stringCache`
    String = 24,          // stored as Value.intValue: index of a text in `stringCache`
    BlockControl = 25,    // stored as Value.block_control
    FloatScale = 26,      // stored as Value.floatValue
    FloatXY = 27,         // stored as Value.vec2
    SkelFrame = 28,       // stored as Value.skelframe
    SpineSkel = 29,       // stored as Value.intValue: index of a file's name in `stringCache`
    SpineAtlas = 30,      // stored as Value.intValue: index of a file's name in `stringCache`
    FrameSet = 31,        // stored as Value.frameset
    Percent = 32,         // stored as Value.percent
    Color4 = 33,          // stored as Value.color4
    Callbacks = 34,       // stored as Value.callbacks
    Localization = 35,    // stored as Value.localization
    TableviewZubFile = 36,    // stored as Value.intValue: index of the cells' file's name in `stringCache`
    PbVertsFile = 37,         // stored as Value.intValue: index of a file's name in `stringCache`
    SeparatorCheck = 38,      // stored as Value.boolValue
    MinMaxGradientData = 39,  // stored as Value.minmaxgradientdata
    MinMaxCurveData = 40,     // stored as Value.minmaxcurvedata
    EmissionData = 41,        // stored as Value.emissiondata
    FloatXYZ = 42,            // stored as Value.vec3
    MaterialFile = 43,        // stored as Value.intValue: index of a file's name in `stringCache`
    MaterialBall = 44,        // stored as Value.materialball
    BakeDataFile = 45,        // stored as Value.intValue: index of a file's name in `stringCache`
    BakeAnimation = 46,       // stored as Value.bakeanimation
    PolygonFile = 47,         // stored as Value.intValue: index of a file's name in `stringCache`
    Wise = 48,                // stored as Value.wise
    KeyframeInteger = 49,     // stored as Value.intValue; only in keyframes
    SpineSkin = 50,           // stored as Value.stringValue
    PolygonVerts = 51,        // stored as Value.polygonverts
    LocalizationV2 = 52,      // stored as Value.localizationv2
};

// How a property gets from one keyframe to the next. Each name from Rate to Quintic stands for three numbers:
// its own number eases in, the next number eases out, and the one after that does both.
enum class EasingType : int {
    Instant = 0,  // jumps to the next keyframe's value as soon as this keyframe is reached
    Linear = 1,
    Rate = 2,     // a power of the time; has one option, the exponent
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
