#pragma once
// Makes the first scene and all objects that live as long as the program.

namespace engine {
class Scene;
}

// Makes everything that the game needs and returns an empty scene. One frame later the home page opens.
engine::Scene* startGame();
