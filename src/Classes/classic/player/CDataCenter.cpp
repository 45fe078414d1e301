/*
 * Keeps the classic mode's settings, coins and game numbers in memory and stores them as one JSON
 * record under `_dataKey`. `init` first gives each mode its starting number, then lets the stored
 * record overwrite it, and last turns the mode index into the pointer that `getLevel` and
 * `setLevel` rely on. The setters here rewrite the whole record, so public fields changed earlier
 * are stored along with them.
 */
#include "Classes/classic/player/CDataCenter.h"

#include <algorithm>
#include <cmath>

#include "Classes/classic/settings/CbCfg.h"
#include "_Lib/StoredNumbers.h"

using json11::Json;

namespace {

constexpr const char* version = "1.1";  // version of stored records; records of other versions are not read
// The names become part of the level keys in the stored record, so renaming or reordering them
// would cut players off from their saved numbers.
constexpr const char* boardTypeNames[] = {"othr", "othl", "hexr", "othl8", "othr8"};
constexpr const char* playModeNames[] = {"normal", "small", "bomb", "time", "flash"};

template <size_t N>
std::string nameAt(const char* const (&names)[N], int index) {
    return index >= 0 && index < static_cast<int>(N) ? names[index] : "";
}

// Touches only the keys found in the record; a mode missing there keeps the number it had before.
void merge(std::map<std::string, int>& numbers, const Json& stored) {
    for (const auto& [key, value] : stored.object_items()) numbers[key] = storedCount(value.int_value());
}

// Returns the factor in percent. It is rounded, so that reading and storing it over and over changes nothing.
int percentOf(float factor) {
    return static_cast<int>(std::lround(factor * 100));
}

}  // namespace

void CDataCenter::init() {
    _colorStyle = 0;
    for (const ModeCfg& mode : _modeCfgs) _lvlsPlaying[getLevelKey(&mode)] = mode.level;
    loadData();
    loadPlayingModeInfo();
}

void CDataCenter::loadData() {
    const Json stored = _loadData(_dataKey, false);
    if (stored["ver"].string_value() != version) return;

    // Colour style and mode are indices of tables. If the file is damaged, or was written by another version
    // of the program, the stored numbers may be too large for the tables.
    _colorStyle = std::clamp(stored["colorStyle"].int_value(), 0, 1);
    const int modeCount = static_cast<int>(_modeCfgs.size());
    const int mode = stored["_playModeIdx"].int_value();
    // An index out of range falls back to the first mode, not the nearest: with two modes, 5 gives
    // 0.
    _playModeIdx = mode >= 0 && mode < modeCount ? mode : 0;

    merge(_openModeIdxDic, stored["_openModeIdxDic"]);
    merge(_lvlsPlaying, stored["_lvlsPlaying"]);
    if (stored["_coins"].is_number()) _coins = stored["_coins"].int_value();
    _clickHomeTask = stored["_clickHomeTask"].bool_value();
    _googlePrivacy = stored["_googlePrivacy"].bool_value();
    // `saveData` writes both factors together, so `_js` answers for both. Without this test,
    // factors missing from the record would read as 0 instead of 1.
    const bool hasFactors = !stored["_js"].is_null();
    _js = hasFactors ? stored["_js"].int_value() / 100.0f : 1;
    _ss = hasFactors ? stored["_ss"].int_value() / 100.0f : 1;
}

void CDataCenter::saveData() {
    _saveData(_dataKey,
              Json::object{{"ver", version},
                           {"colorStyle", _colorStyle},
                           {"_playModeIdx", _playModeIdx},
                           {"_openModeIdxDic", _openModeIdxDic},
                           {"_lvlsPlaying", _lvlsPlaying},
                           {"_coins", _coins},
                           {"_clickHomeTask", _clickHomeTask},
                           {"_googlePrivacy", _googlePrivacy},
                           {"_js", percentOf(_js)},
                           {"_ss", percentOf(_ss)}},
              false);
}

void CDataCenter::loadPlayingModeInfo() {
    // The pointer leads into `_modeCfgs`, so adding or removing modes later can leave it dangling
    // until this runs again.
    if (_playModeIdx >= 0) _curModeCfg = &_modeCfgs.at(_playModeIdx);
}

std::string CDataCenter::getBoardTypeName(int boardType) const {
    return nameAt(boardTypeNames, boardType);
}

std::string CDataCenter::getPlayModeName(int playMode) const {
    return nameAt(playModeNames, playMode);
}

std::string CDataCenter::getLevelKey(const ModeCfg* mode) const {
    return "level_" + getBoardTypeName(mode->boardType) + "_" + getPlayModeName(mode->playMode);
}

int CDataCenter::getLevel(const ModeCfg* mode) {
    if (!mode) mode = _curModeCfg;
    const int level = _lvlsPlaying[getLevelKey(mode)];
    // With three guide levels switched off, a stored 1 is reported as 4, while the stored number
    // stays 1.
    const bool skipsGuide = level == 1 && mode->playMode == eGameModeNormal && !_playGuideLevels;
    return skipsGuide ? _guideLevelCount + 1 : level;
}

void CDataCenter::setLevel(int level) {
    _lvlsPlaying[getLevelKey(_curModeCfg)] = level;
    saveData();
}

void CDataCenter::enableClickHomeTask() {
    _clickHomeTask = true;
    saveData();
}

void CDataCenter::finishClickHomeTask() {
    _clickHomeTask = false;
    saveData();
}

void CDataCenter::changeGooglePrivacy() {
    _googlePrivacy = !_googlePrivacy;
    saveData();
}

bool beAdCanShould() {
    // The limit itself is excluded: if it is 4, game 4 gives false and game 5 true.
    return g_data->getLevel() > g_bCfg.adMinLevel;
}
