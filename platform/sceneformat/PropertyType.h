#pragma once
// The coded numbers of scene files that are more than a flag.

namespace LumoraInfo {

// What kind of value a property has. Behind each stands the member of `Value` that holds it; a value with
// another member, or none, reads as 0, false or empty.
enum class PropertyType : int {
    Position = 0,             // position; in keyframes vec2
    Size = 1,                 // size
    Point = 2,                // vec2
    PointLock = 3,            // vec2
    ScaleLock = 4,            // vec2
    Degrees = 5,              // floatValue
    Integer = 6,              // intValue
    Float = 7,                // floatValue
    FloatVar = 8,             // vec2: a number and its variance
    Check = 9,                // boolValue
    SpriteFrame = 10,         // spriteframe
    Texture = 11,             // intValue: string, a frame name or a picture file
    Byte = 12,                // intValue
    Color3 = 13,              // color3
    Color4FVar = 14,          // color4fvar
    Flip = 15,                // flip
    BlendFunc = 16,           // mode
    FntFile = 17,             // intValue: string
    Text = 18,                // intValue: string
    FontTTF = 19,             // intValue: string, a font's name or file
    IntegerLabeled = 20,      // intValue
    Block = 21,               // block
    Animation = 22,           // intValue
    ZUBFile = 23,             // intValue: string, a nested scene file
    String = 24,              // intValue: string
    BlockControl = 25,        // block_control
    FloatScale = 26,          // floatValue
    FloatXY = 27,             // vec2
    SkelFrame = 28,           // skelframe
    SpineSkel = 29,           // intValue: string
    SpineAtlas = 30,          // intValue: string
    FrameSet = 31,            // frameset
    Percent = 32,             // percent
    Color4 = 33,              // color4
    Callbacks = 34,           // callbacks
    Localization = 35,        // localization
    TableviewZubFile = 36,    // intValue: string, a scene file for each cell
    PbVertsFile = 37,         // intValue: string
    SeparatorCheck = 38,      // boolValue
    MinMaxGradientData = 39,  // minmaxgradientdata
    MinMaxCurveData = 40,     // minmaxcurvedata
    EmissionData = 41,        // emissiondata
    FloatXYZ = 42,            // vec3
    MaterialFile = 43,        // intValue: string
    MaterialBall = 44,        // materialball
    BakeDataFile = 45,        // intValue: string
    BakeAnimation = 46,       // bakeanimation
    PolygonFile = 47,         // intValue: string
    Wise = 48,                // wise
    KeyframeInteger = 49,     // intValue; keyframes only
    SpineSkin = 50,           // stringValue
    PolygonVerts = 51,        // polygonverts
    LocalizationV2 = 52,      // localizationv2
};

// How a property gets from one keyframe to the next. Families come as in, out and in-out.
enum class EasingType : int {
    Instant = 0,  // takes the next value at once
    Linear = 1,
    Rate = 2,     // one option: the rate
    Elastic = 5,  // one option: the period
    Bounce = 8,
    Back = 11,
    Sine = 14,
    Exponential = 17,
    Circle = 20,
    Quadratic = 23,
    Cubic = 26,
    Quartic = 29,
    Quintic = 32,
    BezierByTime = 35,  // four options
};

// Whom the file means: as owner of a named node or as who handles something.
enum class TargetType : int {
    None = 0,
    DocumentRoot = 1,  // of this file
    Owner = 2,         // who had the file loaded
    Event = 3,         // whoever listens; callbacks of timelines only
};

}  // namespace LumoraInfo
