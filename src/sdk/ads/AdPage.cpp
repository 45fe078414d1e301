/*
 * A page without a check chain does not pass.
 */
#include "sdk/ads/AdPage.h"

namespace ad {

bool AdPage::isCheckChainOK() const {
    return _checkChain && _checkChain->check();
}

}  // namespace ad
