#pragma once
// Hands the reports of the ad networks to the units, bidders and services that they are for.

namespace ad {

// Sets the functions that take the reports of the networks. Call it once, on the main thread, before anything
// is asked of the networks.
void installAdReports();

}  // namespace ad
