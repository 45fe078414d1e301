/*
 * Drives the clock that the trees read from TreeWorkspace, and keeps the global variables. The
 * constructor sets up loading, startGame resets the clock and registers for updates, and each
 * update then counts a frame before it sets the time.
 */
#include "lumora/zintra/BTManger.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "engine/services/Log.h"
#include "engine/time/Scheduler.h"
#include "lumora/zintra/zintraBtLoader.h"
#include "trees/TreeWorkspace.h"

using namespace engine;

BTManger* BTManger::getInstance() {
    static BTManger* const instance = new BTManger;
    return instance;
}

BTManger::BTManger() {
    behaviac::zintraBtLoader::addMetaToZubLader();
    TreeWorkspace::getInstance()->setFilePath("");
    TreeWorkspace::getInstance()->setFileFormat(TreeWorkspace::xml);
}

void BTManger::startGame() {
    frame_ = 0;
    start_ = Clock::seconds();
    // Has to be zeroed along with start_, because updateTime moves start_ back to preserve the
    // workspace's time.
    TreeWorkspace::getInstance()->setTime(0);
    Director::getInstance()->getScheduler()->scheduleUpdate(this, 0, false);
}

void BTManger::update(float seconds) {
    TreeWorkspace::getInstance()->setFrame(++frame_);
    updateTime(seconds);
}

// Sets the trees' clock. The trees' clock never goes back, even if the device's clock does. Otherwise trees
// would wait too long.
void BTManger::updateTime(float /*seconds*/) {
    TreeWorkspace& workspace = *TreeWorkspace::getInstance();
    const double now = Clock::seconds();
    // With start_ 100 and time 50, a clock that falls from 150 to 120 moves start_ to 70, so the
    // time stays 50.
    start_ = std::min(start_, now - workspace.time());
    workspace.setTime(now - start_);
}

std::string BTManger::getGlobalDataVar(const std::string& name, ZintraErrorInfo& error) const {
    const auto found = variables_.find(name);
    if (found != variables_.end()) return found->second;
    error = {ZintraErrorInfo::Manager, format("没有找到全局变量[%s]", name.c_str()), true};
    return {};
}
