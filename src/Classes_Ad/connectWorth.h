#pragma once

namespace ad {

// Connects what ads are worth and the loading of ads to the services that ask for them. Before these start.
void connectWorth();

}  // namespace ad
