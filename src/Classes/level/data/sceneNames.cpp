#include "Classes/level/data/sceneNames.h"

#include "Classes/level/data/CbCfgLv.h"

std::string sceneNameOf(const std::string& goal) {
    static const std::map<std::string, std::string> names = {
        {"ball1", "红色宝石"}, {"ball2", "绿色宝石"}, {"ball3", "紫色宝石"}, {"ball4", "黄色宝石"},
        {"ball5", "蓝色宝石"}, {"bird", "能量球"},    {"mail", "闪电能量"}};
    const auto found = names.find(goal);
    return found == names.end() ? goal : found->second;
}

std::string sceneNameOf(int elementType) {
    const std::map<int, std::string>& goals = _block3dLevelConfig()->eleTypeNames;
    const auto found = goals.find(elementType);
    return found == goals.end() ? "" : sceneNameOf(found->second);
}
