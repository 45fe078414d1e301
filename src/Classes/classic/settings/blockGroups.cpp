#include "Classes/classic/settings/blockGroups.h"

#include "_Lib/LibIDPool.h"
#include "engine/files/UserStore.h"

using engine::UserStore;

namespace {
constexpr char groupKey[] = "UserGroup";
}

blockGroups* _blockGroups() {
    static blockGroups groups;
    return &groups;
}

int blockGroups::getGroupID() const {
    return UserStore::getInstance()->getInt(groupKey);
}

void blockGroups::setGroupID(int group) {
    UserStore::getInstance()->setInt(groupKey, group);
    UserStore::getInstance()->flush();
}

void blockGroups::clearDataAndSetGroup(int group) {
    for (const char* key : {"block_gamesave_blockothl8_modenormal", "block_gameCfg",
                            "block_gamehighscore_blockothl8_modenormal", "2023_09_07_DataForSolution"}) {
        UserStore::getInstance()->remove(key);
    }
    setGroupID(group);
}

int blockGroups::assignGroup() {
    if (const int known = getGroupID(); known >= 1) return known;
    LibIDPool pool;
    pool.setIDs({29, 30});
    pool.setPRs({1, 1});
    const int drawn = pool.getOneIDByPR();
    setGroupID(drawn);
    return drawn;
}
