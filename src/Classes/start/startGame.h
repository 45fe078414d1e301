#pragma once
// Makes what lives as long as the program, and the first scene.

namespace engine {
class Scene;
}

// Makes everything that the game needs and returns an empty scene. One frame later it leads on to the home
// page.
engine::Scene* startGame();
