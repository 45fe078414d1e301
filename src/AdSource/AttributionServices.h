#pragma once
// What the search for the installation's source asks of services that are built on it.

#include <string>

#include "engine/base/Handler.h"

// Connected before `KestroSdk` starts the search. A function that is not set does nothing.
struct AttributionServices {
    // The best source names a country: prices of ads depend on it.
    engine::Handler<void(const std::string& country)> refreshOnCountryChanged;

    static AttributionServices& connected() {
        static auto& only = *new AttributionServices;
        return only;
    }
};
