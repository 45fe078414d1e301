/*
 * Holds the per-deal list in one instance that is created on first use, loads its stored state at
 * once and is never deleted.
 */
#include "Classes/dealing/BSSDataCtrl.h"

#include "_Lib/ValueOf.h"

// Reading and writing must use the same width, or the stored list would be split at the wrong
// places.
static constexpr int digitsEach = 2;

BSSDataCtrl* BSSDataCtrl::getInstance() {
    static auto* const instance = new BSSDataCtrl;
    return instance;
}

BSSDataCtrl::BSSDataCtrl() {
    setMainDataKey("bss_system_data_20231128", false);
    setBackEvent("appEnterBackground");
    readData();
}

void BSSDataCtrl::readData() {
    lastWave = getIntegerForKey("a0", lastWave);
    chaosPerWave.clear();
    getInt64ListForKey("a1", chaosPerWave, digitsEach);
}

void BSSDataCtrl::saveData() {
    setIntegerForKey("a0", lastWave);
    setInt64ListForKey("a1", chaosPerWave, digitsEach);
    flush();
}

void BSSDataCtrl::updateEveryWave(const std::map<std::string, int>& values) {
    const int wave = valueOf(values, "波数");
    if (wave == 0) chaosPerWave.clear();
    if (wave == lastWave) return;
    lastWave = wave;
    chaosPerWave.push_back(valueOf(values, "混乱度"));
}
