/*
 * Boils the behaviour of several parts down to checksums. Each part fills a Digest of its own; the
 * numbers of all parts, digested again, make up "signature". The separate numbers then tell which
 * part has changed.
 */
#include "Signature.h"

#include "Bench.h"
#include "engine/base/Random.h"

namespace {

struct Part {
    const char* name;
    void (*add)(Digest& digest);
};
constexpr Part parts[] = {{"analysis", addAnalysis},
                          {"searches", addSearches},
                          {"deals", addDeals},
                          {"lines", addClassicLines},
                          {"levellines", addLevelLines}};

uint32_t numberOf(const Part& part) {
    // Starts the random numbers afresh, so that a part's number does not depend on how many others
    // were drawn before.
    engine::Random::seed(1);
    Digest digest;
    part.add(digest);
    return digest.number();
}

void measureBehaviour(Bench& bench) {
    bench.measure("signature", [] {
        Digest digest;
        for (const Part& part : parts) digest.add(numberOf(part));
        return Measured{.value = static_cast<double>(digest.number())};
    });
    for (const Part& part : parts)
        bench.measure(std::string("behaviour.") + part.name,
                      [&] { return Measured{.value = static_cast<double>(numberOf(part))}; });
}

const Family family(measureBehaviour);

}  // namespace
