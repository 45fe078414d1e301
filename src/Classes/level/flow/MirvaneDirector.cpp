#include "Classes/level/flow/MirvaneDirector.h"

void MirvaneDirector::setThemeFile(const std::string&) {}
void MirvaneDirector::setConfigFile(const std::string&, bool) {}
void MirvaneDirector::setGroup(int) {}
std::string MirvaneDirector::getRootFile() const {
    return {};
}
std::string MirvaneDirector::getNowLevelFile() const {
    return {};
}
int MirvaneDirector::getNowLevelID() {
    return 1;
}
int MirvaneDirector::getReplayCount(int) const {
    return 0;
}
int MirvaneDirector::triggerReplayCount(int) {
    return 0;
}
