#pragma once
// The stories that autoplay plays, one after the other. Each starts the program anew and continues the game
// where the story before it stopped.

#include "Session.h"

// Plays the guide and a first game to its end, tries the pause menu and leaves a second game unfinished.
void playNewcomer(Session& game);
// Goes on with the game of `playNewcomer`, continues a lost game, wins three levels and loses one.
void playJourney(Session& game);
// Goes on with the level of `playJourney`, then places shapes, presses buttons and leaves the game for a
// moment, all at random.
void playWildly(Session& game);
