/*
 * Both functions rest on the TileKind table: a type number first becomes its kind's name, which is
 * then looked up like a goal.
 */
#include "Classes/level/data/sceneNames.h"

#include "Classes/level/data/TileKind.h"

std::string sceneNameOf(const std::string& goal) {
    for (const TileKind& kind : tileKinds())
        if (kind.name == goal && !kind.sceneName.empty()) return std::string(kind.sceneName);
    return goal;
}

std::string sceneNameOf(int elementType) {
    const TileKind* const kind = findTileKind(elementType);
    return kind ? sceneNameOf(std::string(kind->name)) : "";
}
