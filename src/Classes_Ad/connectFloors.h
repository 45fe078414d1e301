#pragma once

namespace ad {

// Connects the choice of the lowest prices to the services that ask for it. Before these start.
void connectFloors();

}  // namespace ad
