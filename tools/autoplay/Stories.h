#pragma once
// What is played, one story after the other. Each begins as the program starts anew, with what the one before
// has left.

#include "Session.h"

void playNewcomer(Session& game);  // the guide, a first game to its end, the pause menu
void playJourney(Session& game);   // goes on with that game, relives one, wins levels and loses one
void playWildly(Session& game);    // goes on with that level, then does anything
