#pragma once
// How long the game is played.

// Play time counts from the launch, from each return to the game and from each end of a level.
void startPlayTime();
void addPlayTime();
int getPlayTime();  // seconds since the installation, up to now
