/*
 * Provides the single shared condition object, built at the first call; callers must not delete
 * the pointer.
 */
#include "sdk/ads/units/AdConditionGameResume.h"

namespace ad {

AdConditionGameResume* AdConditionGameResume::shared() {
    static AdConditionGameResume only;
    return &only;
}

}  // namespace ad
