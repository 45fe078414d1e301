/*
 * Keeps three lists of functions, filled by addAgentMeta, which load and unLoad run in the order
 * in which they were added.
 */
#include "lumora/zintra/ZubBehaviorLoader.h"

namespace behaviac {

ZubBehaviorLoader* ZubBehaviorLoader::getInstance() {
    static ZubBehaviorLoader* const instance = new ZubBehaviorLoader;
    return instance;
}

void ZubBehaviorLoader::addAgentMeta(Function create, Function publish, Function withdraw) {
    create_.push_back(create);
    publish_.push_back(publish);
    withdraw_.push_back(withdraw);
}

bool ZubBehaviorLoader::load() {
    // Two loops rather than one, so that each type is described before the first is published.
    for (const Function create : create_) create();
    for (const Function publish : publish_) publish();
    return true;
}

bool ZubBehaviorLoader::unLoad() {
    for (const Function withdraw : withdraw_) withdraw();
    return true;
}

}  // namespace behaviac
