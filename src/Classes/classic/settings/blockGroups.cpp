/*
 * Keeps the group number in the user store, where a value below 1 counts as not assigned. Nothing
 * here changes g_group, so the running game keeps its group.
 */
#include "Classes/classic/settings/blockGroups.h"

#include "Classes/classic/settings/PlayerGroups.h"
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
    // The keys are written out in full, so they must be kept equal to those under which the data
    // is stored.
    for (const char* key : {"block_gamesave_blockothl8_modenormal", "block_gameCfg",
                            "block_gamehighscore_blockothl8_modenormal", "2023_09_07_DataForSolution"}) {
        UserStore::getInstance()->remove(key);
    }
    // Comes last so that the flush in setGroupID follows the removals.
    setGroupID(group);
}

int blockGroups::assignGroup() {
    if (const int known = getGroupID(); known >= 1) return known;
    std::vector<int> ids, shares;
    // Both lists are filled in step, since a share belongs to the id at the same position.
    for (const DealtGroup& group : dealtGroups) {
        ids.push_back(group.id);
        shares.push_back(group.share);
    }
    LibIDPool pool;
    pool.setIDs(ids);
    pool.setPRs(shares);
    const int drawn = pool.getOneIDByPR();
    setGroupID(drawn);
    return drawn;
}
