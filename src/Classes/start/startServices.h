#pragma once
// Joins the game to the company's services and to the phone.

// Call it once at the launch, when the player's group is known.
void startServices();
