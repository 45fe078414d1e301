#pragma once

namespace engine {
class Scene;
}

// Starts the game: makes its services, reads the player's data, and returns an empty scene. One frame later
// the home page opens.
engine::Scene* startGame();
