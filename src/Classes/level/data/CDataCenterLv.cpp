/*
 * Keeps a single number in storage: the first call of _block3dLevelData makes the shared object
 * and loads it, and setBestScore writes each new value back at once.
 */
#include "Classes/level/data/CDataCenterLv.h"

using json11::Json;

namespace {

constexpr const char* storeKey = "block3dLevel_gameCfg";

}  // namespace

CDataCenterLv* _block3dLevelData() {
    static CDataCenterLv* const data = [] {
        auto* const made = new CDataCenterLv;
        made->loadData();
        return made;
    }();
    return data;
}

void CDataCenterLv::loadData() {
    const Json stored = _loadData(storeKey, false);
    // With nothing stored, bestScore keeps the value it has.
    if (!stored.is_null()) bestScore = stored["_bestScore"].int_value();
}

void CDataCenterLv::saveData() const {
    _saveData(storeKey, Json::object{{"_bestScore", bestScore}}, false);
}

void CDataCenterLv::setBestScore(int score) {
    bestScore = score;
    saveData();
}
