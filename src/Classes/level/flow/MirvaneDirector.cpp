#include "Classes/level/flow/MirvaneDirector.h"

void MirvaneDirector::setThemeFile(const std::string&) {}
void MirvaneDirector::setConfigFile(const std::string&, bool) {}
void MirvaneDirector::setGroup(int) {}
std::string MirvaneDirector::getRootFile() const {
    return "block3dLevelList1.json";
}
std::string MirvaneDirector::getNowLevelFile() const {
    return "journey1_01.json";
}
int MirvaneDirector::getNowLevelID() {
    return level;
}
int MirvaneDirector::getLevelCount() const {
    return 12;
}
bool MirvaneDirector::isAllFinish() const {
    return level > 12;
}
bool MirvaneDirector::isFirstFinish() const {
    return false;
}
void MirvaneDirector::setFirstFinish() {}
LibTime MirvaneDirector::getDeltaBy7() {
    LibTime left;
    left.day = 6;
    left.hour = 23;
    return left;
}
int MirvaneDirector::getReplayCount(int) const {
    return 0;
}
int MirvaneDirector::triggerReplayCount(int) {
    return 0;
}
void MirvaneDirector::onEvent_blockFinish(int finished, int, int) {
    level = finished + 1;
}
