#pragma once

namespace ad::event {

// Connects the worth events to ads, tracking and analytics. Before these start.
void connectWorthEvents(int userGroup);

}  // namespace ad::event
