/*
 * Keeps an entry for each bank in use, whose two callbacks also tell its state: `loaded` is set
 * while the bank is being loaded, `unloaded` from the start of unloading in the background, and
 * neither when the bank is ready. `retainBank` and `releaseBank` look at them before they change
 * the count of users. Work in the background ends in a notice that brings the bank's ID, by which
 * `finishLoading` or `finishUnloading` finds the entry again.
 */
#include "audio/BankCache.h"

#include <algorithm>
#include <utility>

#include "soundengine/SoundEngine.h"

static std::string fileOf(const std::string& bank) {
    return bank + ".bnk";
}

// ---- Users of banks

BankCache::Result BankCache::retainBank(const std::string& bank, Callback loaded) {
    if (bank.empty()) return NoName;
    if (const auto found = items_.find(bank); found != items_.end()) {
        if (!found->second.unloaded) ++found->second.users;
        return Accepted;
    }
    if (loaded) {
        // The entry must be there first: if loading fails at once, `finishLoading` looks it up by
        // this ID and removes it.
        items_[bank] = {SoundEngine::idOf(bank), 1, std::move(loaded), {}};
        loadInBackground(bank);
        return Accepted;
    }
    loadBank(bank);
    if (!items_.contains(bank)) messages_.addError(fileOf(bank) + "(Bank File Name)同步加载失败");
    return Accepted;
}

BankCache::Result BankCache::releaseBank(const std::string& bank, Callback unloaded) {
    if (bank.empty()) return NoName;
    const auto found = items_.find(bank);
    if (found == items_.end()) return Accepted;
    Item& item = found->second;
    if (item.users > 1) {
        --item.users;
        return Accepted;
    }
    if (item.loaded || item.unloaded) return Accepted;
    // If unloading at once fails, the entry stays with 0 users, and the next `retainBank` counts
    // it to 1 without loading again.
    --item.users;
    if (unloaded) {
        item.unloaded = std::move(unloaded);
        unloadInBackground(bank);
    } else if (SoundEngine::getInstance()->unloadBank(fileOf(bank)) == SoundEngine::Done) {
        items_.erase(found);
    }
    return Accepted;
}

void BankCache::loadBank(const std::string& bank) {
    if (bank.empty() || items_.contains(bank)) return;
    uint32_t id = 0;
    if (SoundEngine::getInstance()->loadBank(fileOf(bank), id) == SoundEngine::Done) items_[bank].bankId = id;
}

void BankCache::cacheBank(const std::string& bank) {
    if (!items_.contains(bank)) retainBank(bank, nullptr);
}

void BankCache::clear() {
    // A copy, because `releaseBank` removes entries and lowers counts while the loops run. A ready
    // bank with 3 users is counted down twice, and the third call unloads it.
    const Items all = items_;
    for (const auto& [bank, item] : all) {
        for (int i = 0; i < item.users; ++i) releaseBank(bank, nullptr);
    }
}

// ---- Loading and unloading banks in the background

BankCache::Items::iterator BankCache::getItemByBankID(uint32_t id) {
    return std::find_if(items_.begin(), items_.end(),
                        [id](const auto& entry) { return entry.second.bankId == id; });
}

void BankCache::loadInBackground(const std::string& bank) {
    const auto notice = [this, carry = notices_.carrier()](uint32_t id, const void*,
                                                           SoundEngine::Result result, void*) {
        carry([=, this] { finishLoading(id, result == SoundEngine::Done); });
    };
    // If the sound engine is not started, loadBank fails at once and never calls `notice`.
    if (SoundEngine::getInstance()->loadBank(fileOf(bank), notice, nullptr) != SoundEngine::Done)
        finishLoading(SoundEngine::idOf(bank), false);
}

void BankCache::unloadInBackground(const std::string& bank) {
    const auto notice = [this, carry = notices_.carrier()](uint32_t id, const void*,
                                                           SoundEngine::Result result, void*) {
        carry([=, this] { finishUnloading(id, result == SoundEngine::Done); });
    };
    SoundEngine::getInstance()->unloadBank(fileOf(bank), notice, nullptr);
}

void BankCache::finishLoading(uint32_t id, bool success) {
    const auto found = getItemByBankID(id);
    if (found == items_.end()) return;
    if (success) {
        // Emptied before the call, so that the bank counts as loaded and the callback itself may
        // release it.
        std::exchange(found->second.loaded, nullptr)();
        return;
    }
    messages_.addError(found->first + "(Bank Name)," + std::to_string(id) + "(Bank ID)异步加载失败");
    items_.erase(found);
}

// Called with the result of unloading a bank in the background. If the unloading has failed, the bank stays
// in the list, but takes no more users.
void BankCache::finishUnloading(uint32_t id, bool success) {
    const auto found = getItemByBankID(id);
    if (found == items_.end() || !success) return;
    // Moved out so that it outlives the entry. The entry goes before the call, so that the
    // callback can retain the bank anew and start a fresh load.
    const Callback unloaded = std::move(found->second.unloaded);
    items_.erase(found);
    unloaded();
}
