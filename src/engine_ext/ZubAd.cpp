#include "engine_ext/ZubAd.h"

#include <utility>

namespace zubprotocol {

ZubAd* ZubAd::getInstance() {
    static ZubAd* const instance = new ZubAd;
    return instance;
}

// ---- These functions call the installed ZubAdImpl. They keep this object alive during the call, because the
// call may install another one.

void ZubAd::show(const std::string& placement, Callback done) {
    if (const std::shared_ptr<ZubAdImpl> impl = impl_) impl->show(placement, std::move(done));
}

bool ZubAd::hasVideo(const std::string& placement) {
    const std::shared_ptr<ZubAdImpl> impl = impl_;
    return impl && impl->hasVideo(placement);
}

void ZubAd::showVideo(const std::string& placement, Callback reward, Callback noReward) {
    if (const std::shared_ptr<ZubAdImpl> impl = impl_) {
        impl->showVideo(placement, std::move(reward), std::move(noReward));
    } else if (noReward) {
        noReward();
    }
}

}  // namespace zubprotocol
