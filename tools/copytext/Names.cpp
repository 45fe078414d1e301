#include "Names.h"

#include <rapidjson/pointer.h>

#include <algorithm>
#include <cctype>
#include <set>
#include <string_view>
#include <vector>

#include "Mistake.h"

using rapidjson::Value;

namespace {

std::string_view textOf(const Value& name) {
    return {name.GetString(), name.GetStringLength()};
}

// Returns whether `name` looks like a mistyped `known`: one letter is wrong, missing or too much, two
// neighbouring letters are swapped, or only capitals differ. Names that are shorter than four letters, or
// that differ in a digit, never count as mistyped.
bool isSlipOf(std::string_view known, std::string_view name) {
    constexpr size_t shortest = 4;
    if (known.size() < shortest || name.size() < shortest) return false;
    const auto isSameLetter = [](unsigned char a, unsigned char b) {
        return std::tolower(a) == std::tolower(b);
    };
    if (std::ranges::equal(known, name, isSameLetter)) return true;
    while (!known.empty() && !name.empty() && known.front() == name.front()) {
        known.remove_prefix(1);
        name.remove_prefix(1);
    }
    while (!known.empty() && !name.empty() && known.back() == name.back()) {
        known.remove_suffix(1);
        name.remove_suffix(1);
    }
    const auto hasDigit = [](std::string_view rest) {
        return std::ranges::any_of(rest, [](unsigned char letter) { return std::isdigit(letter) != 0; });
    };
    if (hasDigit(known) || hasDigit(name)) return false;
    const bool isSwapped =
        known.size() == 2 && name.size() == 2 && known[0] == name[1] && known[1] == name[0];
    return isSwapped || std::max(known.size(), name.size()) == 1;
}

// Our schemas have three keywords of their own:
// - "among" lists groups of the settings. The text must be a name in one of them. If several groups have the
//   same name, the one nearest to the text counts.
// - "once": the text must differ from all other texts whose rule has "once".
// - "othersBegin": the names that the schema does not list must begin with this text.
class NameCheck {
public:
    NameCheck(const Value& schema, const char* json) : schema(schema), json(json) {}

    void check(const Value& value, const Value& ruleOrReference) {
        const Value& rule = follow(ruleOrReference);
        if (value.IsString() && rule.HasMember("among")) checkReference(value, rule["among"]);
        if (value.IsString() && rule.HasMember("once") && !once.emplace(textOf(value)).second)
            fail(value, " stands here twice");
        if (value.IsArray() && rule.HasMember("items"))
            for (const Value& item : value.GetArray()) check(item, rule["items"]);
        if (value.IsObject()) checkGroup(value, rule);
    }

private:
    const Value& follow(const Value& rule) const {
        const auto reference = rule.FindMember("$ref");
        return reference == rule.MemberEnd() ? rule
                                             : *rapidjson::Pointer(reference->value.GetString()).Get(schema);
    }

    void checkGroup(const Value& group, const Value& rule) {
        static const Value none(rapidjson::kObjectType);
        const Value& known = rule.HasMember("properties") ? rule["properties"] : none;
        const Value& others = rule.HasMember("additionalProperties") ? rule["additionalProperties"] : none;
        around.push_back(&group);
        for (const auto& [name, value] : group.GetObject()) {
            const auto own = known.FindMember(name);
            if (own == known.MemberEnd()) checkUnknown(name, group, known);
            if (own == known.MemberEnd() && (others.IsFalse() || !beginsLike(name, rule)))
                fail(name, " is none of the names that the schema has for this place");
            check(value, own == known.MemberEnd() ? others : own->value);
        }
        around.pop_back();
    }

    static bool beginsLike(const Value& name, const Value& rule) {
        const auto start = rule.FindMember("othersBegin");
        return start == rule.MemberEnd() || textOf(name).starts_with(textOf(start->value));
    }

    void checkUnknown(const Value& name, const Value& group, const Value& known) const {
        for (const auto& [right, rule] : known.GetObject())
            if (!group.HasMember(right) && isSlipOf(textOf(right), textOf(name)))
                fail(name, " is not known here, but \"" + std::string(textOf(right)) +
                               "\" is; a name of your own goes into the schema");
    }

    void checkReference(const Value& name, const Value& groupNames) const {
        std::string places;
        for (const Value& groupName : groupNames.GetArray()) {
            const auto holder = std::find_if(around.rbegin(), around.rend(), [&](const Value* group) {
                return group->HasMember(groupName) && (*group)[groupName].IsObject();
            });
            if (holder != around.rend() && (**holder)[groupName].HasMember(name)) return;
            places += (places.empty() ? "" : " or ") + std::string(textOf(groupName));
        }
        fail(name, " is not among the names in " + places);
    }

    [[noreturn]] void fail(const Value& name, const std::string& problem) const {
        throw Mistake{'"' + std::string(textOf(name)) + '"' + problem,
                      static_cast<size_t>(name.GetString() - json)};
    }

    const Value& schema;
    const char* const json;
    std::vector<const Value*> around;  // the groups around the value that is checked, the outermost first
    std::set<std::string_view> once;
};

}  // namespace

void checkNames(const Value& settings, const Value& schema, const char* json) {
    NameCheck(schema, json).check(settings, schema);
}
