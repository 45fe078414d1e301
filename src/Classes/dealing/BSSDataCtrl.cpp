#include "Classes/dealing/BSSDataCtrl.h"

namespace {

constexpr int digitsEach = 2;

int valueOf(const std::map<std::string, int>& values, const std::string& name) {
    const auto found = values.find(name);
    return found == values.end() ? 0 : found->second;
}

}  // namespace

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
