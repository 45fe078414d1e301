#include "sdk/core/DeviceIdUtils.h"

#include "engine/files/UserStore.h"
#include "sdk/bridge/KestroPlatform.h"
#include "sdk/core/KestroFile.h"

namespace {

constexpr char settledKey[] = "diu_did_21038";
// An id of this length is a random one, made by the SDK for a device that has no id of its own.
constexpr size_t randomIdLength = 50;

}  // namespace

std::string DeviceIdUtils::getDeviceId() {
    const std::string settled = engine::UserStore::getInstance()->getText(settledKey);
    if (!settled.empty()) return settled;
    const std::string id = KestroFile::getInstance()->getDeviceId();
    if (id.size() == randomIdLength) return KestroPlatform::getInstance()->getLocalSharedDeviceId();
    if (!id.empty()) engine::UserStore::getInstance()->setText(settledKey, id);
    return id;
}
