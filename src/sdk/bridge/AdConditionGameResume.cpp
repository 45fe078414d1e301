/*
 * Hands out one shared object, built on first use, so all callers see the same flags.
 */
#include "sdk/bridge/AdConditionGameResume.h"

namespace ad {

AdConditionGameResume* AdConditionGameResume::shared() {
    static AdConditionGameResume only;
    return &only;
}

}  // namespace ad
