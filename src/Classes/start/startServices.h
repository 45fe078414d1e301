#pragma once
// Connects the game with the SDK and its services.

// Starts ads, analytics and the other services of the SDK. Call this once, when the player's group is known.
void startServices();
