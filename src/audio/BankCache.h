#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "audio/Notices.h"
#include "audio/ZWMessages.h"
#include "engine/base/Handler.h"

// Counts the users of sound banks. Loads a bank for its first user and unloads it after its last one; with a
// callback, both happen in the background. While a bank is being loaded, its last user cannot release it. A
// bank that is being unloaded takes no new users.
class BankCache {
public:
    using Callback = engine::Handler<void()>;

    enum Result { Accepted = 0, NoName = 13 };

    BankCache(const Notices& notices, ZWMessages& messages) : notices_(notices), messages_(messages) {}

    // Adds a user to the bank. The first user loads the bank: at once, or in the background if `loaded` is
    // set. `loaded` is called when the bank is loaded, but never for further users.
    Result retainBank(const std::string& bank, Callback loaded);
    Result releaseBank(const std::string& bank, Callback unloaded);

    // Loads the bank at once and gives it one user. Does nothing if the bank is already loaded. Unlike
    // `cacheBank`, does not report a failure.
    void loadBank(const std::string& bank);
    void cacheBank(const std::string& bank);

    // Removes all users of all banks and unloads the banks, except those that are just being loaded.
    void clear();

private:
    struct Item {
        uint32_t bankId = 0;
        int users = 1;
        // Called when the bank has been loaded or unloaded in the background, and then removed. If the
        // unloading fails, `unloaded` stays, and the bank takes no more users.
        Callback loaded, unloaded;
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
