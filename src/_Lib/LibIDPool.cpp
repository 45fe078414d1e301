#include "_Lib/LibIDPool.h"

#include <algorithm>
#include <cstdio>
#include <numeric>
#include <set>

#include "engine/base/Random.h"
#include "engine/files/UserStore.h"

using engine::Random;

void LibIDPool::setIDs(const std::vector<int>& list) {
    ids = list;
    if (std::set<int>(ids.begin(), ids.end()).size() < ids.size())
        std::fputs("activeGroups中有重复值", stdout);
}

void LibIDPool::setIDs(int first, int last) {
    std::vector<int> list;
    for (int id = first; id <= last; ++id) list.push_back(id);
    setIDs(list);
}

int LibIDPool::getOneIDByPR() const {
    if (weights.empty()) return 0;
    int rest = Random::integer(1, std::accumulate(weights.begin(), weights.end(), 0));
    size_t place = 0;
    while ((rest -= weights[place]) > 0) ++place;
    return ids[place];
}

int LibIDPool::getOneID() const {
    return Random::oneOf(ids);
}

int LibIDPool::getOneID(int current, bool next, bool /*unused*/) const {
    const auto found = std::find(ids.begin(), ids.end(), current);
    if (found == ids.end()) {
        std::printf("\n 未找到当前GroupID:%d\n", current);
        return ids.front();
    }
    if (next) return found + 1 == ids.end() ? ids.front() : found[1];
    return found == ids.begin() ? ids.back() : found[-1];
}

void LibIDPool::readMe() {
    std::vector<int> groups = {2, 114};
    for (int group = 132; group <= 144; ++group) groups.push_back(group);
    LibIDPool pool;
    pool.setIDs(groups);
    pool.setPRs(std::vector<int>(groups.size(), 4));
    engine::UserStore::getInstance()->setInt("UserGroup", pool.getOneIDByPR());
    engine::UserStore::getInstance()->flush();
}
