#pragma once
// What the numbers in scene files stand for: types of properties, easings and targets.

namespace LumoraInfo {

// The type of a property. The comment behind each type names the member of the message `Value` that holds the
// property's value; if another member is set, or none, the value reads as 0, false or empty. "Text" behind
// `intValue` means the index of a text in the file's `stringCache`.
enum class PropertyType : int {
    Position = 0,             // Value.position; in keyframes Value.vec2
    Size = 1,                 // Value.size
    Point = 2,                // Value.vec2
    PointLock = 3,            // Value.vec2
    ScaleLock = 4,            // Value.vec2
    Degrees = 5,              // Value.floatValue
    Integer = 6,              // Value.intValue
    Float = 7,                // Value.floatValue
    FloatVar = 8,             // Value.vec2: a number and its variance
    Check = 9,                // Value.boolValue
    SpriteFrame = 10,         // Value.spriteframe
    Texture = 11,             // Value.intValue: text, the name of a frame or of a picture file
    Byte = 12,                // Value.intValue
    Color3 = 13,              // Value.color3
    Color4FVar = 14,          // Value.color4fvar
    Flip = 15,                // Value.flip
    BlendFunc = 16,           // Value.mode
    FntFile = 17,             // Value.intValue: text, the name of a file
    Text = 18,                // Value.intValue: text
    FontTTF = 19,             // Value.intValue: text, the name of a font or of its file
    IntegerLabeled = 20,      // Value.intValue
    Block = 21,               // Value.block
    Animation = 22,           // Value.intValue
    ZUBFile = 23,             // Value.intValue: text, the name of a nested scene file
    String = 24,              // Value.intValue: text
    BlockControl = 25,        // Value.block_control
    FloatScale = 26,          // Value.floatValue
    FloatXY = 27,             // Value.vec2
    SkelFrame = 28,           // Value.skelframe
    SpineSkel = 29,           // Value.intValue: text, the name of a file
    SpineAtlas = 30,          // Value.intValue: text, the name of a file
    FrameSet = 31,            // Value.frameset
    Percent = 32,             // Value.percent
    Color4 = 33,              // Value.color4
    Callbacks = 34,           // Value.callbacks
    Localization = 35,        // Value.localization
    TableviewZubFile = 36,    // Value.intValue: text, the name of the scene file for each cell
    PbVertsFile = 37,         // Value.intValue: text, the name of a file
    SeparatorCheck = 38,      // Value.boolValue
    MinMaxGradientData = 39,  // Value.minmaxgradientdata
    MinMaxCurveData = 40,     // Value.minmaxcurvedata
    EmissionData = 41,        // Value.emissiondata
    FloatXYZ = 42,            // Value.vec3
    MaterialFile = 43,        // Value.intValue: text, the name of a file
    MaterialBall = 44,        // Value.materialball
    BakeDataFile = 45,        // Value.intValue: text, the name of a file
    BakeAnimation = 46,       // Value.bakeanimation
    PolygonFile = 47,         // Value.intValue: text, the name of a file
    Wise = 48,                // Value.wise
    KeyframeInteger = 49,     // Value.intValue; only in keyframes
    SpineSkin = 50,           // Value.stringValue
    PolygonVerts = 51,        // Value.polygonverts
    LocalizationV2 = 52,      // Value.localizationv2
};

// How a property gets from one keyframe to the next. Each name from Rate to Quintic stands for three numbers:
// its own eases in, the next one eases out, the one after that does both.
enum class EasingType : int {
    Instant = 0,  // takes the next keyframe's value at once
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
    BezierByTime = 35,  // has four options, the control points of a curve of progress over time
};

// Which object a scene file means when it says who gets a named node as a member, or who handles an event.
enum class TargetType : int {
    None = 0,
    DocumentRoot = 1,  // the root node of this file
    Owner = 2,         // the object that had the file loaded
    Event = 3,         // no object: a custom event tells the name; only for callbacks of timelines
};

}  // namespace LumoraInfo
