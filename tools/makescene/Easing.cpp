/*
 * Turns the easing words of a scene source into the protobuf message. `readEasing` tries the
 * single names first, then each family with each direction, and fails with a hint if nothing fits.
 */
#include "Easing.h"

namespace scenes {

using LumoraInfo::EasingType;

namespace {

struct Family {
    std::string_view name;
    EasingType first;  // the type for "In"; the types for "Out" and "InOut" have the next two numbers
    float usual = 0;   // the number in parentheses when the source gives none; 0: the easing takes none
};

// A new family needs its "In", "Out" and "InOut" types numbered one after the other.
constexpr Family families[] = {
    {"rate", EasingType::Rate, 2},    {"elastic", EasingType::Elastic, 0.3f},
    {"bounce", EasingType::Bounce},   {"back", EasingType::Back},
    {"sine", EasingType::Sine},       {"exponential", EasingType::Exponential},
    {"circle", EasingType::Circle},   {"quadratic", EasingType::Quadratic},
    {"cubic", EasingType::Cubic},     {"quartic", EasingType::Quartic},
    {"quintic", EasingType::Quintic},
};

// The index is added to the family's first type, so the order must match the enum: "backInOut"
// becomes Back + 2.
constexpr std::string_view directions[] = {"In", "Out", "InOut"};

void readCurve(Words& words, LumoraInfo::Easing4fOpt& curve) {
    words.expect("(");
    curve.set_x1(words.number());
    curve.set_y1(words.number());
    curve.set_x2(words.number());
    curve.set_y2(words.number());
    words.expect(")");
}

}  // namespace

void readEasing(Words& words, LumoraInfo::Easing& easing) {
    // Sets the type only; options are filled in separately.
    const auto is = [&easing](EasingType type, int direction = 0) {
        easing.set_type(static_cast<int>(type) + direction);
    };
    if (words.take("linear")) return is(EasingType::Linear);
    if (words.take("instant")) return is(EasingType::Instant);
    if (words.take("bezier")) {
        is(EasingType::BezierByTime);
        return readCurve(words, *easing.mutable_opt()->mutable_easing4fopt());
    }
    for (const Family& family : families) {
        for (int direction = 0; direction < 3; ++direction) {
            if (!words.take((std::string(family.name) + std::string(directions[direction])).c_str()))
                continue;
            is(family.first, direction);
            // Such a family leaves the options untouched, and does not read a parenthesis that
            // follows.
            if (family.usual == 0) return;
            // "rateIn" alone gets 2 from the table, "rateIn(3)" gets 3. The option is written in
            // both cases.
            float option = family.usual;
            if (words.take("(")) {
                option = words.number();
                words.expect(")");
            }
            return easing.mutable_opt()->mutable_easing1fopt()->set_param(option);
        }
    }
    words.fail("an easing such as linear, instant, sineOut or backInOut");
}

}  // namespace scenes
