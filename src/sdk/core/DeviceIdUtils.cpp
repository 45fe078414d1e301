#include "sdk/core/DeviceIdUtils.h"

#include "engine/files/UserStore.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroFile.h"

namespace {

constexpr char settledKey[] = "diu_did_21038";
constexpr size_t randomIdLength = 50;  // the SDK's random id stands for a device that has none of its own

}  // namespace

std::string DeviceIdUtils::getDeviceId() {
    const std::string settled = engine::UserStore::getInstance()->getText(settledKey);
    if (!settled.empty()) return settled;
    const std::string id = KestroFile::getInstance()->getDeviceId();
    if (id.size() == randomIdLength) return KestroPlatform::getInstance()->getLocalSharedDeviceId();
    if (!id.empty()) engine::UserStore::getInstance()->setText(settledKey, id);
    return id;
}
