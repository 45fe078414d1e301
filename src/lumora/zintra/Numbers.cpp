/*
 * Converts texts and doubles to numbers and gives a fixed result where the target type can't hold
 * the value.
 */
#include "lumora/zintra/Numbers.h"

#include <cerrno>
#include <cstdlib>
#include <limits>

#include "engine/drawing/LogOnce.h"
#include "lumora/timelines/ZUBAnimationManager.h"

namespace lumora {

// strtof sets errno on a range error but doesn't clear it on success, hence the reset. "1e50"
// gives 0, not infinity.
float readFloat(const std::string& text) {
    errno = 0;
    const float number = std::strtof(text.c_str(), nullptr);
    return errno == ERANGE ? 0 : number;
}

// "7_intro" gives 7 without asking the player; "intro" is looked up as a name.
int readTimelineId(const std::string& text, const ZUBAnimationManager* player) {
    char* end = nullptr;
    errno = 0;
    const long id = std::strtol(text.c_str(), &end, 10);
    if (end == text.c_str()) {
        const int named = player ? player->getSequenceId(text) : -1;
        if (player && named == -1 && !text.empty())
            engine::logOnce("Scene " + player->getZUBFileName() + " has no timeline " + text);
        return named;
    }
    const bool isInt =
        errno == 0 && id >= std::numeric_limits<int>::min() && id <= std::numeric_limits<int>::max();
    return isInt ? static_cast<int>(id) : -1;
}

// 2.9 gives 2 and -2.9 gives -2. NaN fails both comparisons and gives the least int.
int toInt(double number) {
    constexpr int least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    if (number >= most) return most;
    return number > least ? static_cast<int>(number) : least;
}

}  // namespace lumora
