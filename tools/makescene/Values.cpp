/*
 * Turns the words of one property into the fields of a protobuf message, with the grammar chosen
 * by the property's type. Values::read is the entry point: it picks the case, and small readers
 * then take words from the shared Words cursor from left to right. The cursor moves on only past a
 * word that was accepted, so a failing reader can still quote the word that stopped it. Mistakes
 * leave as exceptions, and a message that was being filled keeps what was set before. Many names
 * are stored as numbers that the scene builder gives for strings, and names of files, frames,
 * texts and sounds are also looked up in the resources.
 */
#include "Values.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <map>

#include "kparticle/curves/Gradient.h"
#include "kparticle/modules/EmissionData.h"

namespace scenes {

using LumoraInfo::PositionUnit;
using LumoraInfo::PropertyType;
using LumoraInfo::SizeUnit;
using LumoraInfo::Value;

// ---- The class Words

namespace {

// Reads a number. Returns false unless the whole text is a number.
template <class Number>
bool parse(std::string_view text, Number& number) {
    // from_chars takes neither leading spaces nor a plus sign, and it reports numbers that do not
    // fit the type. The comparison with the end refuses leftovers: "3.0" read as an int stops at
    // ".0" and fails.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

// The second test is needed because from_chars also accepts "inf" and "nan" for floats.
bool parseFinite(std::string_view text, float& number) {
    return parse(text, number) && std::isfinite(number);
}

// Changes `text` only when it has this ending. Callers can thus try a unit and go on with the full
// text if it is absent.
bool cutEnd(std::string_view& text, std::string_view end) {
    if (!text.ends_with(end)) return false;
    text.remove_suffix(end.size());
    return true;
}

}  // namespace

bool Words::take(const char* plain) {
    if (atEnd() || !words_[next_].is(plain)) return false;
    ++next_;
    return true;
}

void Words::expect(const char* plain) {
    if (!take(plain)) fail(plain);
}

void Words::expectEnd() {
    if (!atEnd()) fail("nothing more");
}

// Quotes the word at the cursor, so readers must call this before they skip the word that they
// refuse. Since it does not return, the code after a call can rely on the condition that was
// tested.
void Words::fail(const std::string& expected) const {
    throw Mistake("expected " + expected + ", found " + (atEnd() ? "the end" : words_[next_].text));
}

std::string Words::text(const std::string& expected) {
    // Punctuation is no text. Without this test, a name missing before a comma or a bracket would
    // go unnoticed and the punctuation would be taken as the name.
    if (atEnd() || words_[next_].is(",") || words_[next_].is("(") || words_[next_].is(")")) fail(expected);
    return words_[next_++].text;
}

float Words::number(const std::string& expected) {
    float number = 0;
    if (atEnd() || !parseFinite(words_[next_].text, number)) fail(expected);
    ++next_;
    return number;
}

// Both bounds are inclusive. A number too large for an int fails in the parser, before the bounds
// are compared.
int Words::integer(int least, int most, const std::string& expected) {
    int number = 0;
    if (atEnd() || !parse(words_[next_].text, number) || number < least || number > most) fail(expected);
    ++next_;
    return number;
}

float Words::seconds() {
    float number = 0;
    std::string_view text = nextText();
    // The unit is required and is cut from a local view, so the word itself stays whole for the
    // message. "0.3s" gives 0.3, while "0.3" and "-1s" are refused.
    if (!cutEnd(text, "s") || !parseFinite(text, number) || number < 0) fail("a time such as 0.3s");
    ++next_;
    return number;
}

// ---- Lengths, sizes and colours

Length readLength(Words& words) {
    // Points are the unit unless a percent sign is cut off: "20" gives 20 points, "50%" gives 50
    // percent and not 0.5. At the end of the words the text is empty, which fails to parse, so
    // skip() is not reached.
    Length length{0, PositionUnit::Points};
    std::string_view text = words.nextText();
    if (cutEnd(text, "%")) length.unit = PositionUnit::Percent;
    if (!parseFinite(text, length.value)) words.fail("a length such as 20 or 50%");
    words.skip();
    return length;
}

namespace {

// Used with its negative as the lower bound, so the range is symmetrical and the lowest int is
// refused.
constexpr int anyInteger = std::numeric_limits<int>::max();

// Reads one side of a size: "20", "50%", or what is left of the parent's side, as in "100%-20".
float readSide(Words& words, SizeUnit& unit) {
    // The minus sign is part of the prefix. "100%-20" gives 20 with the unit ContainerLessPoints,
    // but a plain "100%" does not match and is read as an ordinary percentage.
    constexpr std::string_view whole = "100%-";
    std::string_view text = words.nextText();
    if (!text.starts_with(whole)) {
        const Length length = readLength(words);
        // The cast needs PositionUnit and SizeUnit to give the same numbers to points and to
        // percent. Keep the two enums in step.
        unit = static_cast<SizeUnit>(length.unit);
        return length.value;
    }
    text.remove_prefix(whole.size());
    float number = 0;
    unit = SizeUnit::ContainerLessPoints;
    if (!parseFinite(text, number)) words.fail("a side such as 100%-20");
    words.skip();
    return number;
}

template <class Point>
void readPoint(Words& words, Point& point) {
    point.set_x(words.number("a number for x"));
    point.set_y(words.number("a number for y"));
}

struct Color {
    int r, g, b, a;
};

// Reads a colour such as "#ff8800" or, if it may have alpha, "#ff8800c0". Without alpha it is opaque.
Color readColor(Words& words, bool withAlpha) {
    const std::string_view text = words.nextText();
    unsigned rgba = 0;
    // Starts behind the "#", or at the very start when the text is empty, so that the pointer
    // never passes the end.
    const auto [end, error] =
        std::from_chars(text.data() + !text.empty(), text.data() + text.size(), rgba, 16);
    const bool isHex = text.starts_with('#') && error == std::errc() && end == text.data() + text.size();
    // The length must be checked apart from the digits, since a short text such as "#f80" is valid
    // hexadecimal too. Six or eight digits always fit the 32 bits of `rgba`.
    if (!isHex || (text.size() != 7 && !(withAlpha && text.size() == 9))) {
        words.fail(withAlpha ? "a colour such as #ff8800 or #ff8800c0" : "a colour such as #ff8800");
    }
    words.skip();
    // Brings six digits into the layout of eight, with alpha in the lowest byte. "#ff8800" becomes
    // ff8800ff, which the shifts split into 255, 136, 0 and 255.
    if (text.size() == 7) rgba = rgba << 8 | 255;
    const auto channel = [rgba](int shift) { return static_cast<int>(rgba >> shift & 255); };
    return {channel(24), channel(16), channel(8), channel(0)};
}

template <class Message>
void write(const Color& color, Message& message) {
    message.set_r(color.r);
    message.set_g(color.g);
    message.set_b(color.b);
    // Lets one function serve messages with and without alpha: where the message has no set_a, the
    // alpha is dropped when compiling.
    if constexpr (requires { message.set_a(0); }) message.set_a(color.a);
}

void readPoints(Words& words, google::protobuf::RepeatedPtrField<LumoraInfo::Vec2>& points) {
    // Accepts no points at all, and stops at the first word that is not an opening bracket, which
    // stays for the caller.
    while (words.take("(")) {
        readPoint(words, *points.Add());
        words.expect(")");
    }
}

// ---- Words that stand for numbers

struct Code {
    std::string_view word;
    int number;
};
using Codes = std::vector<Code>;

const Codes corners = {{"bottomLeft", 0}, {"topLeft", 1}, {"topRight", 2}, {"bottomRight", 3}};
const Codes blendFactors = {{"zero", 0},       {"one", 1},          {"srcColor", 768}, {"1-srcColor", 769},
                            {"srcAlpha", 770}, {"1-srcAlpha", 771}, {"dstAlpha", 772}, {"1-dstAlpha", 773},
                            {"dstColor", 774}, {"1-dstColor", 775}};
// Each event is a separate bit, so that several can be joined in one number.
const Codes controlEvents = {{"touchDown", 1},       {"dragInside", 2},    {"dragOutside", 4},
                             {"dragEnter", 8},       {"dragExit", 16},     {"touchUpInside", 32},
                             {"touchUpOutside", 64}, {"touchCancel", 128}, {"valueChanged", 256}};
// Must equal the number of the same word in `controlEvents`. It is the choice when a source names
// no event.
constexpr int touchUpInside = 32;

// The words for the numbers that some properties hold, by the name of the property.
const std::map<std::string, Codes> labels = {
    {"horizontalAlignment", {{"left", 0}, {"center", 1}, {"right", 2}}},
    {"verticalAlignment", {{"top", 0}, {"center", 1}, {"bottom", 2}}},
    {"type", {{"radial", 0}, {"bar", 1}}},
    {"direction", {{"horizontal", 0}, {"vertical", 1}, {"both", 2}}},
    {"vordering", {{"topDown", 0}, {"bottomUp", 1}}},
    {"emitterMode", {{"gravity", 0}, {"radius", 1}}},
    {"positionType", {{"free", 0}, {"relative", 1}, {"grouped", 2}}},
};

// Makes the list for a message, such as "left, center or right". The last entry is recognised by
// its word, so the words of a table must differ from each other.
std::string listOf(const Codes& codes) {
    std::string list;
    for (const Code& code : codes)
        list += (list.empty() ? "" : code.word == codes.back().word ? " or " : ", ") + std::string(code.word);
    return list;
}

// At the end of the words nothing matches, so that case fails with the same list of choices as an
// unknown word.
int readCode(Words& words, const Codes& codes) {
    const auto found = std::ranges::find_if(
        codes, [&](const Code& code) { return !words.atEnd() && words.peek()->text == code.word; });
    if (found == codes.end()) words.fail(listOf(codes));
    words.skip();
    return found->number;
}

// ---- Values that consist of several words

void readBlend(Words& words, LumoraInfo::Blendmode& mode) {
    const bool normal = words.take("normal");
    if (normal || words.take("add")) {
        // The two short words stand for pairs from `blendFactors`: "normal" is the same as "one
        // 1-srcAlpha", and "add" the same as "srcAlpha one". Otherwise two factors are needed,
        // first the source's and then the target's.
        mode.set_src(normal ? 1 : 770);
        mode.set_dst(normal ? 771 : 1);
        return;
    }
    mode.set_src(readCode(words, blendFactors));
    mode.set_dst(readCode(words, blendFactors));
}

// Reads the settings that follow, each written as NAME=NUMBER, and calls `add` for each.
template <class Add>
void readParams(Words& words, const Add& add) {
    // Ends at the first word that is not a setting. Settings before a faulty one have already been
    // passed to `add`.
    for (; !words.atEnd() && words.peek()->isArgument(); words.skip()) {
        float number = 0;
        if (!parseFinite(words.peek()->value(), number)) words.fail("NAME=NUMBER");
        add(words.peek()->key(), number);
    }
}

void readVariedColor(Words& words, LumoraInfo::Color4FVar& varied) {
    const Color color = readColor(words, true);
    Color variance{0, 0, 0, 0};
    if (words.take("vary")) {
        // Must be found out before readColor skips the word, because its result no longer tells
        // whether alpha was written.
        const bool hasAlpha = words.nextText().size() == 9;
        variance = readColor(words, true);
        // A missing alpha reads as 255, which is right for a colour but would here vary the alpha
        // by its full range. With "#ff8800 vary #202020", red varies by 32/255 and alpha by 0.
        if (!hasAlpha) variance.a = 0;
    }
    varied.set_r(color.r / 255.f);
    varied.set_g(color.g / 255.f);
    varied.set_b(color.b / 255.f);
    varied.set_a(color.a / 255.f);
    varied.set_rvar(variance.r / 255.f);
    varied.set_gvar(variance.g / 255.f);
    varied.set_bvar(variance.b / 255.f);
    varied.set_avar(variance.a / 255.f);
}

// Reads the points of a curve and joins them by straight lines.
void readCurve(Words& words, LumoraInfo::AnimationCurveData& curve) {
    if (words.atEnd() || !words.peek()->is("(")) words.fail("a point (time value)");
    while (words.take("(")) {
        LumoraInfo::KeyframeData& key = *curve.add_keys();
        key.set_time(words.number("a time from 0 to 1"));
        key.set_value(words.number("a value"));
        words.expect(")");
        if (curve.keys_size() == 1) continue;
        LumoraInfo::KeyframeData& before = *curve.mutable_keys(curve.keys_size() - 2);
        // Times must rise strictly. Two equal times would make the slope below a division by zero.
        if (key.time() <= before.time())
            throw Mistake("expected the points of a curve in the order of their times");
        // A line has one slope, so the earlier key leaves with the slope with which the later one
        // arrives. The points (0 0) (0.5 1) (1 0) give 2 and then -2. The first key's inslope and
        // the last key's outslope stay unset.
        const float slope = (key.value() - before.value()) / (key.time() - before.time());
        before.set_outslope(slope);
        key.set_inslope(slope);
    }
}

// The numbers of these modes are written to `minmaxstate`, so their order is part of the file
// format.
enum CurveMode { Constant, OneCurve, TwoCurves, TwoConstants };

void readCurves(Words& words, LumoraInfo::MinMaxCurveData& curves) {
    // For curves this is the factor, which "times" can replace. A single number is stored here
    // instead, and leaves `minmaxstate` unset.
    curves.set_scalar(1);
    if (words.take("curve")) {
        readCurve(words, *curves.mutable_maxcurve());
        if (words.take("to")) {
            // A lone curve belongs in the maximum, and only the word "to" shows that the one just
            // read was the minimum. The swap moves it there and leaves an empty maximum for the
            // second curve, which is written without another "curve".
            curves.mutable_mincurve()->Swap(curves.mutable_maxcurve());
            readCurve(words, *curves.mutable_maxcurve());
        }
        curves.set_minmaxstate(curves.has_mincurve() ? TwoCurves : OneCurve);
        if (words.take("times")) curves.set_scalar(words.number());
        return;
    }
    const float number = words.number("a number or a curve");
    if (!words.take("to")) return curves.set_scalar(number);
    // Two constants are held as curves of one key each. "2 to 5" gives a minimum key of 2, a
    // maximum key of 5 and a scalar that stays 1.
    curves.mutable_mincurve()->add_keys()->set_value(number);
    curves.mutable_maxcurve()->add_keys()->set_value(words.number());
    curves.set_minmaxstate(TwoConstants);
}

void readGradient(Words& words, LumoraInfo::GradientNEWData& gradient) {
    if (words.atEnd() || !words.peek()->is("(")) words.fail("a point (time colour)");
    while (words.take("(")) {
        const int count = gradient.colorkeys_size();
        if (count == KQV::GradientNEW::maxKeys) throw Mistake("expected no more than 8 points");
        const float time = words.number("a time from 0 to 1");
        // Stores the time as a whole number from 0 to 65535; 0.5 becomes 32768. Times outside 0 to
        // 1 are moved to the nearer end.
        const auto ticks = static_cast<uint32_t>(std::lround(std::clamp(time, 0.f, 1.f) * 65535));
        // Equal times are allowed here, unlike in curves, as nothing is divided by their
        // difference. The rounded times are compared, so points closer than one tick count as
        // equal.
        if (count > 0 && ticks < gradient.colorkeys(count - 1).time())
            throw Mistake("expected the points of a gradient in the order of their times");
        const Color color = readColor(words, true);
        LumoraInfo::Color3BData& colorKey = *gradient.add_colorkeys();
        colorKey.set_time(ticks);
        write(color, *colorKey.mutable_color());
        // Each point adds one key to both lists, so colour and alpha keys stay equal in number and
        // times.
        LumoraInfo::AlphaData& alphaKey = *gradient.add_alphakeys();
        alphaKey.set_time(ticks);
        alphaKey.set_alpha(static_cast<uint32_t>(color.a));
        words.expect(")");
    }
}

// Written to `minmaxstate` like the modes of curves, so the order must stay.
enum GradientMode { OneColor, OneGradient, TwoColors, TwoGradients };

void readGradients(Words& words, LumoraInfo::MinMaxGradientData& gradients) {
    if (words.take("gradient")) {
        readGradient(words, *gradients.mutable_maxgradient());
        if (words.take("to")) {
            gradients.mutable_mingradient()->Swap(gradients.mutable_maxgradient());
            readGradient(words, *gradients.mutable_maxgradient());
        }
        return gradients.set_minmaxstate(gradients.has_mingradient() ? TwoGradients : OneGradient);
    }
    write(readColor(words, true), *gradients.mutable_maxcolor());
    if (!words.take("to")) return gradients.set_minmaxstate(OneColor);
    // As with curves, a lone colour is the maximum. "#ff0000 to #00ff00" ends with red as the
    // minimum and green as the maximum.
    gradients.mutable_mincolor()->Swap(gradients.mutable_maxcolor());
    write(readColor(words, true), *gradients.mutable_maxcolor());
    gradients.set_minmaxstate(TwoColors);
}

void readBursts(Words& words, LumoraInfo::EmissionData& emission) {
    while (words.take("(")) {
        // Tested before adding, so the message never holds more than `maxBursts`. No bursts at all
        // are accepted.
        if (emission.bursts_size() == KQV::ParticleSystemEmissionData::maxBursts)
            throw Mistake("expected no more than 4 bursts");
        LumoraInfo::BurstData& burst = *emission.add_bursts();
        burst.set_time(words.number("a time in seconds"));
        burst.set_count(static_cast<uint32_t>(words.integer(0, 65535, "a count of particles")));
        words.expect(")");
    }
}

bool readFlag(Words& words) {
    const bool isTrue = words.take("true");
    if (!isTrue && !words.take("false")) words.fail("true or false");
    return isTrue;
}

}  // namespace

void readSound(Words& words, LumoraInfo::Wise& sound) {
    sound.set_eventname(words.text("a sound event"));
    words.expect("in");
    sound.set_bnkfile(words.text("a sound bank"));
    // "flag" counts only directly after the bank; the settings come behind it.
    sound.set_playflag(words.take("flag"));
    readParams(words, [&](const std::string& name, float number) {
        // Adds an entry for every setting, so a name that is written twice is stored twice.
        LumoraInfo::WiseParam& param = *sound.add_params();
        param.set_key(name);
        param.set_value(number);
    });
}

// ---- Reading a value by its type

Binding Values::readBinding(const std::string& text) {
    constexpr std::string_view owner = "owner.";
    // "owner.close" gives the name "close" and the target 2. It skips checkBinding_, which knows
    // only what the root can have; a plain "close" is checked and gets the target 1.
    if (text.starts_with(owner)) return {text.substr(owner.size()), 2};
    checkBinding_(text);
    return {text, 1};
}

int Values::readString(Words& words, const std::string& expected) {
    return scene_.string(words.text(expected));
}

int Values::readFile(Words& words) {
    const std::string name = words.text("a file");
    // An empty name is stored without a lookup, so a source can leave a file property empty.
    if (!name.empty()) resources_.findFile(name);
    return scene_.string(name);
}

void Values::readFrame(Words& words, LumoraInfo::SpriteFrame& message) {
    const Frame frame = resources_.findFrame(words.text("a sprite frame or a picture"));
    message.set_spritesheet(scene_.string(frame.sheet));
    message.set_spritefile(scene_.string(frame.file));
}

// Takes only the words that the type needs and does not check that none are left. There is no
// default case: a type added to the enum needs one here, or its value stays untouched.
void Values::read(Words& words, PropertyType type, const std::string& name, Value& value) {
    switch (type) {
        case PropertyType::Position: {
            LumoraInfo::Position& position = *value.mutable_position();
            // Declarators in one statement are evaluated in order, so x is read first. As
            // arguments of one call, the two reads could happen in either order.
            const Length x = readLength(words), y = readLength(words);
            position.set_x(x.value);
            position.set_y(y.value);
            position.set_xunit(static_cast<int>(x.unit));
            position.set_yunit(static_cast<int>(y.unit));
            if (!words.atEnd()) position.set_referencecorner(readCode(words, corners));
            return;
        }
        case PropertyType::Size: {
            LumoraInfo::Size& size = *value.mutable_size();
            SizeUnit unit{};
            size.set_width(readSide(words, unit));
            size.set_widthunit(static_cast<int>(unit));
            size.set_height(readSide(words, unit));
            size.set_heightunit(static_cast<int>(unit));
            return;
        }
        case PropertyType::ScaleLock: {
            LumoraInfo::Vec2& scale = *value.mutable_vec2();
            scale.set_x(words.number());
            float y = 0;
            // Only looks at the next word, so a word that is no number stays for the caller. "2"
            // scales both sides by 2, and "2 3" gives each its own.
            const bool isPair = !words.atEnd() && parseFinite(words.peek()->text, y);
            scale.set_y(isPair ? words.number() : scale.x());
            return;
        }
        case PropertyType::Point:
        case PropertyType::PointLock:
        case PropertyType::FloatXY:
            return readPoint(words, *value.mutable_vec2());
        case PropertyType::FloatVar:
            value.mutable_vec2()->set_x(words.number());
            // The message's y holds the variance here, and stays unset without "vary".
            if (words.take("vary")) value.mutable_vec2()->set_y(words.number());
            return;
        case PropertyType::FloatXYZ:
            readPoint(words, *value.mutable_vec3());
            return value.mutable_vec3()->set_z(words.number("a number for z"));
        case PropertyType::Degrees:
        case PropertyType::Float:
        case PropertyType::FloatScale:
            return value.set_floatvalue(words.number());
        case PropertyType::Integer:
        case PropertyType::Animation:
        case PropertyType::KeyframeInteger:
            return value.set_intvalue(words.integer(-anyInteger, anyInteger));
        case PropertyType::IntegerLabeled: {
            // A property with a table accepts only its words, not their numbers. All others take a
            // whole number.
            const auto codes = labels.find(name);
            return value.set_intvalue(codes != labels.end() ? readCode(words, codes->second)
                                                            : words.integer(-anyInteger, anyInteger));
        }
        case PropertyType::Byte:
            return value.set_intvalue(words.integer(0, 255, "a whole number from 0 to 255"));
        case PropertyType::Percent:
            return value.mutable_percent()->set_value(words.integer(0, 100, "a whole number from 0 to 100"));
        case PropertyType::Check:
        case PropertyType::SeparatorCheck:
            return value.set_boolvalue(readFlag(words));

        case PropertyType::String:
        case PropertyType::Text:
            // This property has the type of a text but names a file, so it is told apart by name
            // and looked up.
            if (name == "MaterialFile") return value.set_intvalue(readFile(words));
            return value.set_intvalue(readString(words, "a text"));
        case PropertyType::SpineSkin:
            return value.set_stringvalue(words.text("a skin"));
        case PropertyType::FontTTF: {
            const Word* const font = words.peek();
            // The ending decides whether the font must exist as a file. Any other name is stored
            // without a lookup.
            const bool isFile = font && (font->text.ends_with(".ttf") || font->text.ends_with(".otf"));
            return value.set_intvalue(isFile ? readFile(words) : readString(words, "a font's name or file"));
        }
        case PropertyType::FntFile:
        case PropertyType::SpineSkel:
        case PropertyType::SpineAtlas:
        case PropertyType::PbVertsFile:
        case PropertyType::MaterialFile:
        case PropertyType::BakeDataFile:
        case PropertyType::PolygonFile:
            return value.set_intvalue(readFile(words));
        case PropertyType::ZUBFile:
        case PropertyType::TableviewZubFile: {
            const std::string file = words.text("a scene file");
            checkNested_(file);
            return value.set_intvalue(scene_.string(file));
        }
        case PropertyType::Localization: {
            LumoraInfo::LocalizationModel& text = *value.mutable_localization();
            text.set_enabled(true);
            text.set_key(words.text("the key of a text"));
            // Without a file, the key itself is looked up. With "in", only the file is looked up
            // and the key is not.
            if (!words.take("in")) return resources_.findText(text.key());
            text.set_usecustomfile(true);
            text.set_customfilepath(words.text("a file of texts"));
            return resources_.findFile(text.customfilepath());
        }
        case PropertyType::LocalizationV2: {
            LumoraInfo::LocalizationModelV2& text = *value.mutable_localizationv2();
            text.set_enabled(true);
            text.set_lankey(words.text("the key of a text"));
            words.expect("in");
            text.set_lanfile(words.text("a file of texts"));
            return resources_.findFile(text.lanfile());
        }

        case PropertyType::Color3:
            return write(readColor(words, false), *value.mutable_color3());
        case PropertyType::Color4:
            return write(readColor(words, true), *value.mutable_color4());
        case PropertyType::Color4FVar:
            return readVariedColor(words, *value.mutable_color4fvar());
        case PropertyType::Flip:
            // The order is fixed: "x y" flips both ways, but "y x" takes just the y and leaves the
            // x unread.
            value.mutable_flip()->set_flipx(words.take("x"));
            value.mutable_flip()->set_flipy(words.take("y"));
            return;
        case PropertyType::BlendFunc:
            return readBlend(words, *value.mutable_mode());
        case PropertyType::SpriteFrame:
            return readFrame(words, *value.mutable_spriteframe());
        case PropertyType::Texture:  // sources name a sprite frame instead
            throw Mistake("expected displayFrame, found " + name);
        case PropertyType::FrameSet:
            // Needs at least one frame. A comma must be followed by another, since text() refuses
            // both a second comma and the end.
            do readFrame(words, *value.mutable_frameset()->add_frames());
            while (words.take(","));
            return;
        case PropertyType::MaterialBall: {
            LumoraInfo::MaterialBall& ball = *value.mutable_materialball();
            ball.set_materialballpath(words.text("a material file"));
            resources_.findFile(ball.materialballpath());
            // The parameters form a map, so the last of two settings with the same name wins.
            return readParams(words, [&](const std::string& param, float number) {
                (*ball.mutable_params())[param] = number;
            });
        }
        case PropertyType::PolygonVerts:
            return readPoints(words, *value.mutable_polygonverts()->mutable_verts());

        case PropertyType::Block: {
            const Binding handler = readBinding(words.text("a handler"));
            value.mutable_block()->set_selectorname(scene_.string(handler.name));
            return value.mutable_block()->set_selectortarget(handler.target);
        }
        case PropertyType::BlockControl: {
            const Binding handler = readBinding(words.text("a handler"));
            LumoraInfo::BlockControl& control = *value.mutable_block_control();
            control.set_selectorname(scene_.string(handler.name));
            control.set_selectortarget(handler.target);
            int events = 0;
            while (!words.atEnd()) events |= readCode(words, controlEvents);
            // The loop above uses up all remaining words and joins their bits: "touchDown
            // touchUpInside" gives 1 | 32 = 33.
            return control.set_controlevents(events ? events : touchUpInside);
        }
        case PropertyType::Callbacks: {
            const Binding handler = readBinding(words.text("a handler"));
            value.mutable_callbacks()->set_selectorname(scene_.string(handler.name));
            return value.mutable_callbacks()->set_selectortarget(handler.target);
        }
        case PropertyType::Wise:
            readSound(words, *value.mutable_wise());
            // Must come after readSound, because the lookup uses the filled message.
            return resources_.findSound(value.wise());

        case PropertyType::SkelFrame:
            // Stored as the number of a string, whereas BakeAnimation below keeps the name itself
            // in its message.
            value.mutable_skelframe()->set_animation(readString(words, "an animation"));
            return value.mutable_skelframe()->set_loop(words.take("loop"));
        case PropertyType::BakeAnimation:
            value.mutable_bakeanimation()->set_animationname(words.text("an animation"));
            return value.mutable_bakeanimation()->set_loop(words.take("loop"));
        case PropertyType::MinMaxCurveData:
            return readCurves(words, *value.mutable_minmaxcurvedata());
        case PropertyType::MinMaxGradientData:
            return readGradients(words, *value.mutable_minmaxgradientdata());
        case PropertyType::EmissionData:
            return readBursts(words, *value.mutable_emissiondata());
    }
}

}  // namespace scenes
