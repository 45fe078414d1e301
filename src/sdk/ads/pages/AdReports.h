#pragma once
// Hands what the ad networks report to the unit, bidder or service that it is for.

namespace ad {

// On the main thread, once, before networks are asked for anything.
void installAdReports();

}  // namespace ad
