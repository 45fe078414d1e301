#pragma once
// How long the game is played.

// Play time counts from the launch and from each return to the game, and is added once: a level may end after
// the pause that has added its time.
void startPlayTime();
void addPlayTime();
int getPlayTime();  // seconds since the installation, up to now
