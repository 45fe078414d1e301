/*
 * Turns each part of the behaviour into a measure whose value is the checksum of a fresh digest.
 */
#include "Behaviour.h"

#include <functional>

#include "Bench.h"
#include "engine/base/Random.h"
#include "players/Player.h"

namespace {

void measureBehaviour(Bench& bench) {
    const auto measure = [&bench](const std::string& part, const std::function<void(Digest&)>& add) {
        bench.measure("behaviour." + part, [&add] {
            // Each part starts from the same seed, so its checksum does not depend on which parts
            // ran before it.
            engine::Random::seed(1);
            Digest digest;
            add(digest);
            // A double holds each 32-bit number exactly.
            return Measured{.value = static_cast<double>(digest.number())};
        });
    };
    measure("analysis", addAnalysis);
    measure("searches", addSearches);
    measure("lines", addClassicLines);
    measure("levellines", addLevelLines);
    for (const int group : strategyGroups)
        measure("deals." + std::to_string(group), [group](Digest& digest) { addDeals(group, digest); });
}

const Family family(measureBehaviour);

}  // namespace
