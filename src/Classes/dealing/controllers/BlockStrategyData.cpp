/*
 * Keeps one sub id in storage under the given main key: construction reads it at once, and a
 * changed id stays in memory until saveData.
 */
#include "Classes/dealing/controllers/BlockStrategyData.h"

namespace SS {

namespace {

const std::string subGroupKey = "a0";

}  // namespace

BlockStrategyData::BlockStrategyData(const std::string& key) {
    setMainDataKey(key, false);
    setBackEvent("appEnterBackground");
    readData();
}

void BlockStrategyData::readData() {
    subGroupId = getIntegerForKey(subGroupKey, subGroupId);
}

void BlockStrategyData::saveData() {
    setIntegerForKey(subGroupKey, subGroupId);
    flush();
}

}  // namespace SS
