/*
 * Takes the ads of one network's pool out of use: sets each unit's adapter to unavailable and logs
 * this, skipping keys that have no adapter.
 */
#include "sdk/ads/units/AdPool.h"

#include "sdk/ads/units/AdAdapterFactory.h"

namespace ad {

void AdPool::resestAdapterState() const {
    for (const std::string& adKey : _adKeys) {
        AdAdapter* const unit = AdAdapterFactory::getInstance()->getAdapter(adKey);
        if (!unit) continue;
        unit->_state = AdAdapterState::Unavailable;
        AdFlowLogHandle::share(_showType)->addAdStateInfo(unit->_adId, unit->_adType,
                                                          AdFlowLogState::Unavailable);
    }
}

}  // namespace ad
