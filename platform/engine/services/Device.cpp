#include "engine/services/Device.h"

#include <atomic>
#include <cstdlib>
#include <string_view>
#include <utility>

#include "jni/Java.h"

namespace engine {
namespace {

constexpr char support[] = "engine/Support";

constexpr std::pair<std::string_view, int> languageNumbers[] = {
    {"zh", 1},  {"fr", 2},  {"it", 3},  {"de", 4},  {"es", 5},  {"ru", 7},  {"ko", 8},   {"ja", 9},
    {"hu", 10}, {"pt", 11}, {"ar", 12}, {"pl", 14}, {"tr", 15}, {"uk", 16}, {"ro", 17},  {"bg", 18},
    {"th", 19}, {"hi", 20}, {"ms", 21}, {"id", 22}, {"in", 22}, {"vi", 23}, {"fil", 24}, {"tl", 24},
};

std::atomic<bool> vibrationEnabled = false;

// Returns the language of a locale such as "pt_BR.UTF-8", in lower case. Empty for "C" and "POSIX", which
// name no language.
std::string languageIn(std::string_view locale) {
    std::string code;
    for (char letter : locale) {
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
        if (letter < 'a' || letter > 'z') break;
        code += letter;
    }
    return code.size() == 2 || code.size() == 3 ? code : "";
}

// Returns the locale that the environment variables name, or an empty text if they name none.
std::string processLocale() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const value = std::getenv(variable);
        if (value && *value) return value;
    }
    return {};
}

}  // namespace

std::string Device::languageCode() {
    std::string code = languageIn(Java::call<std::string>(support, "getCurrentLanguage").value_or(""));
    if (code.empty()) code = languageIn(processLocale());
    return code.empty() ? "en" : code;
}

int Device::language() {
    const std::string code = languageCode();
    for (const auto& [known, number] : languageNumbers) {
        if (code == known) return number;
    }
    return 0;
}

void Device::vibrate(int first, int second) {
    if (vibrationEnabled) Java::call<void>(support, "vibrate", first, second);
}

void Device::setVibrationEnabled(bool enabled) {
    vibrationEnabled = enabled;
}

bool Device::openURL(const std::string& address) {
    return Java::call<bool>(support, "openURL", address).value_or(false);
}

}  // namespace engine
