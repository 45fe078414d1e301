#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "soundengine/BankDescription.h"

namespace soundengine {

// A sound bank in memory.
struct Bank {
    uint32_t id = 0;
    BankDescription description;
    std::map<uint32_t, std::string> events;  // names of the events, by their ids
};

// Loads a bank from its archive. Logs the reason and returns null if the archive cannot be read, its
// "bank.json" has a mistake, or a sound is missing or damaged.
std::shared_ptr<const Bank> loadBank(const std::string& path, uint32_t id);

// Makes the files of a bank. `<bank>.bnk` gets the folder's "bank.json" and the sounds that it names.
// `<bank>.txt` lists the names that the game can use, such as those of events, with their ids. Sounds that
// are missing in `folder` are taken from the folder `sounds`. Returns what went wrong; empty after a success.
std::string makeBank(const std::string& folder, const std::string& bank, const std::string& sounds = {});

}  // namespace soundengine
