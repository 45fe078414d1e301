#pragma once
// A sound bank in memory, and how it gets there and into its files.

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "soundengine/BankDescription.h"

namespace soundengine {

struct Bank {
    uint32_t id = 0;
    BankDescription description;
    std::map<uint32_t, std::string> events;  // names by id
};

// Null when the archive cannot be read, its "bank.json" has a mistake or a sound is missing or damaged. One
// log line tells why.
std::shared_ptr<const Bank> loadBank(const std::string& path, uint32_t id);

// Packs "bank.json" and the sounds that it names into `<bank>.bnk`, and writes the list of its names and ids
// to `<bank>.txt`. Sounds that the folder lacks come from `sounds`. Gives what went wrong, or the empty text.
std::string makeBank(const std::string& folder, const std::string& bank, const std::string& sounds = {});

}  // namespace soundengine
