#pragma once
// Builds the analytics events of game and services. None is sent: no analytics service is connected.

namespace zubAnalytics {

class ZubGoogleAnalytics {
public:
    static ZubGoogleAnalytics* getInstance() {
        static ZubGoogleAnalytics analytics;
        return &analytics;
    }
};

}  // namespace zubAnalytics

inline zubAnalytics::ZubGoogleAnalytics* g_rga = nullptr;  // set once the game has started
