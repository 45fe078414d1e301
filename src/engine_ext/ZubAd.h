#pragma once

#include <functional>
#include <memory>
#include <string>

namespace zubprotocol {

// The base class of the object that shows ads. The base class itself shows none and never calls back; the
// game installs a derived class. Callbacks come on the main thread.
class ZubAdImpl {
public:
    using Callback = std::function<void()>;

    virtual ~ZubAdImpl() = default;

    // Shows an ad. `done` is called once, when the ad has closed or could not be shown.
    virtual void show(const std::string& /*placement*/, Callback /*done*/) {}

    virtual bool hasVideo(const std::string& /*placement*/) { return false; }

    // Shows a video. Either `reward` or `noReward` is called once, when the video has closed or could not be
    // shown.
    virtual void showVideo(const std::string& /*placement*/, Callback /*reward*/, Callback /*noReward*/) {}
};

// Lets the behaviour trees of scene files show ads without knowing the game's ad code.
class ZubAd {
public:
    using Callback = ZubAdImpl::Callback;

    static ZubAd* getInstance();

    // Installs the object that shows ads. With null there are no ads: showVideo calls `noReward`, and `show`
    // calls nothing back.
    void setZubAdImpl(std::shared_ptr<ZubAdImpl> impl) { impl_ = std::move(impl); }

    void show(const std::string& placement, Callback done);
    bool hasVideo(const std::string& placement);
    void showVideo(const std::string& placement, Callback reward, Callback noReward);

private:
    ZubAd() = default;

    std::shared_ptr<ZubAdImpl> impl_ = std::make_shared<ZubAdImpl>();
};

}  // namespace zubprotocol
