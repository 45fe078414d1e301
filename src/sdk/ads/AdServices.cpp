/*
 * Holds the shared handler table, made on first use and never deleted.
 */
#include "sdk/ads/AdServices.h"

namespace ad {

AdServices& AdServices::connected() {
    static auto& only = *new AdServices;
    return only;
}

}  // namespace ad
