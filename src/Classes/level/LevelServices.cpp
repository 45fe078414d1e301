/*
 * Passes questions about the level to play on to `mirvane`, whose class the header only
 * forward-declares.
 */
#include "Classes/level/LevelServices.h"

#include "Classes/level/flow/MirvaneDirector.h"

std::string LevelServices::getRootFile() const {
    return mirvane->getRootFile();
}

std::string LevelServices::getNowLevelFile() const {
    return mirvane->getNowLevelFile();
}

int LevelServices::getNowLevelID() const {
    return mirvane->getNowLevelID();
}
