#pragma once

// Connects the game with the SDK: starts its ads, analytics and other services. Call this once, when the
// player's group is known.
void startServices();
