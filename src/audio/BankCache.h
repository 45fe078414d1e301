#pragma once
// Which sound banks are loaded, and how many use each.

#include <cstdint>
#include <map>
#include <string>

#include "audio/Notices.h"
#include "audio/ZWMessages.h"
#include "engine/base/Handler.h"

// A bank is loaded for its first user and unloaded after its last. With a callback either happens in the
// background; until then the bank takes more users but lets none go, and while it is being unloaded it takes
// none.
class BankCache {
public:
    using Callback = engine::Handler<void()>;

    enum Result { Accepted = 0, NoName = 13 };

    BankCache(const Notices& notices, ZWMessages& messages) : notices_(notices), messages_(messages) {}

    // The callback comes when this call has loaded the bank.
    Result retainBank(const std::string& bank, Callback loaded);
    Result releaseBank(const std::string& bank, Callback unloaded);

    // Both leave a bank that is there as it is.
    void loadBank(const std::string& bank);
    void cacheBank(const std::string& bank);

    // Takes all its users from each bank.
    void clear();

private:
    struct Item {
        uint32_t bankId = 0;
        int users = 1;
        Callback loaded, unloaded;  // set while the bank is on its way
    };
    using Items = std::map<std::string, Item>;

    Items::iterator getItemByBankID(uint32_t id);
    void loadInBackground(const std::string& bank);
    void unloadInBackground(const std::string& bank);
    void finishLoading(uint32_t id, bool success);
    void finishUnloading(uint32_t id, bool success);

    const Notices& notices_;
    ZWMessages& messages_;
    Items items_;
};
