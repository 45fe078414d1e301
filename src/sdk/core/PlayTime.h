#pragma once
// How long the game is played.

// Begins to measure play time. Called at the launch and at each return to the game.
void startPlayTime();
// Adds the time since the last call of this function or of `startPlayTime` to the total play time.
// One call adds at most 10 hours.
void addPlayTime();
int getPlayTime();  // seconds played since the installation, up to now
