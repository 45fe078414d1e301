#pragma once
// How visual logic shows ads without knowing the game's ad code.

#include <functional>
#include <memory>
#include <string>

namespace zubprotocol {

// Shows the ads. This class shows none and never calls back; the game installs a derived class. Callbacks
// come on the main thread.
class ZubAdImpl {
public:
    using Callback = std::function<void()>;

    virtual ~ZubAdImpl() = default;

    // `done` is called once, when the ad has closed or was not shown.
    virtual void show(const std::string& /*placement*/, Callback /*done*/) {}

    virtual bool hasVideo(const std::string& /*placement*/) { return false; }

    // One of the two is called once, when the video has closed or was not shown.
    virtual void showVideo(const std::string& /*placement*/, Callback /*reward*/, Callback /*noReward*/) {}

    // To be asked inside `noReward`. Returns false when there was no video to see.
    virtual bool wasVideoSeen() { return true; }
};

class ZubAd {
public:
    using Callback = ZubAdImpl::Callback;

    static ZubAd* getInstance();

    // With null there are no ads: showVideo calls `noReward`, and `show` calls nothing back.
    void setZubAdImpl(std::shared_ptr<ZubAdImpl> impl) { impl_ = std::move(impl); }

    void show(const std::string& placement, Callback done);
    bool hasVideo(const std::string& placement);
    void showVideo(const std::string& placement, Callback reward, Callback noReward);
    bool wasVideoSeen();

private:
    ZubAd() = default;

    std::shared_ptr<ZubAdImpl> impl_ = std::make_shared<ZubAdImpl>();
};

}  // namespace zubprotocol
