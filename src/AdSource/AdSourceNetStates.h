#pragma once

#include <map>

namespace adsource {

enum ADSOURCE_NET_TYPE : int {
    NET_GOOGLE_REFERRER = 0,
    NET_FACEBOOK_API = 1,
    NET_S2S = 2,
    NET_IGNORE_S2S = 3,
    NET_SEND_LOG = 4,
    NET_GOOGLE_S2S = 5,
};

enum ADSOURCE_NET_STATE : int {
    NET_STATE_IDLE = 0,
    NET_STATE_FINISHED = 1,
    NET_STATE_SENDING = 2,
    NET_STATE_FAILED = 3,
};

// Remembers which requests about the installation's source are under way, so that none is sent again before
// it is answered.
class AdSourceNetStates {
public:
    static AdSourceNetStates* getInstance() {
        static auto* const only = new AdSourceNetStates;
        return only;
    }

    bool isNetNeedSend(ADSOURCE_NET_TYPE type) const {
        const auto found = states.find(type);
        return found == states.end() || found->second != NET_STATE_SENDING;
    }
    void onNetStateChanged(ADSOURCE_NET_TYPE type, ADSOURCE_NET_STATE state) { states[type] = state; }

private:
    AdSourceNetStates() = default;

    // The state of each request. Requests that are missing here are idle.
    std::map<ADSOURCE_NET_TYPE, ADSOURCE_NET_STATE> states;
};

}  // namespace adsource
