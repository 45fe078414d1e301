#pragma once
// Makes ads known to the rest of the SDK and to the app's Java side.

namespace ad {

// On the main thread, once, before the SDK starts its parts.
void connectAds();

}  // namespace ad
