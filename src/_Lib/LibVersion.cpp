#include "_Lib/LibVersion.h"

#include "engine/files/UserStore.h"

using engine::UserStore;

int LibVersion::getVersion() {
    return UserStore::getInstance()->getInt(_key(), 0);
}

void LibVersion::isLessThan(int version, const std::function<void()>& step) {
    if (getVersion() < version) step();
}

void LibVersion::upgrade(int version) {
    UserStore::getInstance()->setInt(_key(), version);
    UserStore::getInstance()->flush();
}
