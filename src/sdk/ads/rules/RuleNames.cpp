/*
 * Turns names from rule configuration into enum values by exact, case-sensitive spelling; a name
 * that matches nothing gives an empty result. The list reader sends each entry through the
 * single-name lookup, so both accept the same names.
 */
#include "sdk/ads/rules/RuleNames.h"

#include <map>

#include "sdk/bridge/QXASSERT.h"

namespace ad {

std::optional<AdType> findAdType(const std::string& name) {
    static const auto types = [] {
        // The loop stops before AdType_Unknown, so that name is entered by hand. Codes for which
        // getAdTypeName gives an empty text are skipped; otherwise an empty name would match one
        // of them.
        std::map<std::string, AdType> byName = {{"AdType_Unknown", AdType_Unknown}};
        for (int code = AdType_Interstitial_Admob; code < AdType_Unknown; ++code) {
            const std::string known = getAdTypeName(static_cast<AdType>(code));
            if (!known.empty()) byName[known] = static_cast<AdType>(code);
        }
        return byName;
    }();
    const auto found = types.find(name);
    return found == types.end() ? std::nullopt : std::optional(found->second);
}

std::optional<AdShowType> findAdShowType(const std::string& name) {
    if (name == "BANNER") return AdShowType::BANNER;
    if (name == "INTERSTITIAL") return AdShowType::INTERSTITIAL;
    if (name == "VIDEO") return AdShowType::VIDEO;
    if (name == "Unknown") return AdShowType::UNKNOWN;
    return std::nullopt;
}

std::set<AdShowType> readShowTypes(const json11::Json& names, const char* owner) {
    std::set<AdShowType> types;
    for (const json11::Json& name : names.array_items()) {
        const auto type = findAdShowType(name.string_value());
        // The check does not skip a bad name; the test after it does.
        checkConfig(type.has_value(), owner, "invalid ad show type");
        if (type) types.insert(*type);
    }
    return types;
}

void checkConfig(bool isRight, const char* owner, const char* problem) {
    QXASSERT(isRight, std::string(owner) + " config error, " + problem);
}

}  // namespace ad
