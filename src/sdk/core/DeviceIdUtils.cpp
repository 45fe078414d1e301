#include "sdk/core/DeviceIdUtils.h"

#include "sdk/core/Parts.h"

namespace {

constexpr char settledKey[] = "diu_did_21038";
// An id of this length is a random one, made by the SDK for a device that has no id of its own.
constexpr size_t randomIdLength = 50;

}  // namespace

std::string DeviceIdUtils::getDeviceId() {
    const std::string settled = store().getText(settledKey);
    if (!settled.empty()) return settled;
    const std::string id = kept().getDeviceId();
    if (id.size() == randomIdLength) return platform().getLocalSharedDeviceId();
    if (!id.empty()) store().setText(settledKey, id);
    return id;
}
