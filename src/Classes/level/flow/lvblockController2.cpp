#include "Classes/level/flow/lvblockController2.h"

#include "Classes/level/Block3dLevelDirector.h"

lvblockController2* lvblockController2::createMainLayer() {
    return create();
}
void lvblockController2::startWithTwoEntry(bool privacyEnabled) {
    startWithOneEntry(privacyEnabled);
}
void lvblockController2::startWithOneEntry(bool) {
    scheduleOnce([](float) { _block3dLevelDirector()->onPlayClassic(); }, 0, "playClassic");
}
void lvblockController2::showPrivacy(bool) {}
