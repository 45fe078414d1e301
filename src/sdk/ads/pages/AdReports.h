#pragma once

namespace ad {

// Sets the functions that hand the reports of the ad networks to the units, bidders and services that they
// are for. Call it once, on the main thread, before anything is asked of the networks.
void installAdReports();

}  // namespace ad
