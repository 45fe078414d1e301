#pragma once
// Starts the game: its services, the player's data and the first scene.

namespace engine {
class Scene;
}

// Makes everything that the game needs and returns an empty scene. One frame later the home page opens.
engine::Scene* startGame();
