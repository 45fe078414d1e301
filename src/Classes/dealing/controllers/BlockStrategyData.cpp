#include "Classes/dealing/controllers/BlockStrategyData.h"

namespace SS {

namespace {

const std::string subGroupKey = "a0";

}  // namespace

BlockStrategyData::BlockStrategyData(const std::string& key) {
    setMainDataKey(key, false);
    setBackEvent("appEnterBackground");
    subGroupId = getIntegerForKey(subGroupKey, 0);
}

void BlockStrategyData::toBackground() {
    setIntegerForKey(subGroupKey, subGroupId);
    flush();
}

}  // namespace SS
