#pragma once
// Opens the full-screen ads for the company's other games. There are none: no ad data is ever fetched.

#include <string>

class ZubAdLayerController {
public:
    static ZubAdLayerController* getInstance() {
        static ZubAdLayerController controller;
        return &controller;
    }

    // Nothing opens for a position without an ad.
    void openCallbackAdLayer(const std::string& /*position*/) {}
};
