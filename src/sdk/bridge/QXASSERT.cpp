/*
 * Shows a failed check of a setting in a dialog whose button ends the game, or only logs it once
 * the flag says that the settings were updated.
 */
#include "sdk/bridge/QXASSERT.h"

#include <atomic>

#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "sdk/bridge/KestroPlatform.h"

namespace {
const std::string kDialogTitle = "Assertion failed!";
std::atomic<bool> areSettingsUpdated = false;
}  // namespace

void setSettingsUpdated() {
    areSettingsUpdated = true;
}

void QXASSERT(bool condition, const std::string& message, AssertLevel level) {
    if (condition || level != AssertLevel::Stop) return;
    if (areSettingsUpdated) return engine::log("Settings cannot be used: %s", message.c_str());
    // The lambda copies `message`, because the button may be pressed long after this function has
    // returned.
    KestroPlatform::getInstance()->showDialog(kDialogTitle, message, {"退出"}, [message](int button) {
        if (button != 0) return;
        engine::androidLog(engine::LogPriority::Fatal, "QXASSERT", "%s", message.c_str());
        engine::Director::getInstance()->end();
    });
}
