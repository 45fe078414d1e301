/*
 * Passes if no checker refuses, and stops at the first that does. An empty chain passes.
 */
#include "sdk/ads/AdCheckChain.h"

namespace ad {

bool AdCheckChain::check() const {
    for (const AdChecker* checker : _checkers) {
        if (!checker->check()) return false;
    }
    return true;
}

}  // namespace ad
