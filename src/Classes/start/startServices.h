#pragma once
// Joins the game to the company's services and to the phone.

// Once at the launch, when the player's group is known.
void startServices();
