/*
 * Small helpers for things that fly from the board to a goal. A flight is either a plain move
 * action between two points of a layer, or a scene that is loaded, told its target in world
 * coordinates, listened to and at last dismissed.
 */
#include "Classes/level/tiles/flights.h"

#include "_Lib/LibThen.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Moves.h"
#include "ui/qj/node.h"

using namespace engine;

namespace flights {

Vec2 placeIn(const Node* layer, const Node* node) {
    return layer->convertToNodeSpace(qj::node::nodePos2WorldPos(node));
}

FiniteAction* flyTo(Vec2 from, Vec2 to) {
    constexpr float speed = 1000, rate = 1.7f;
    // The duration grows with the distance: 500 points take 0.5 seconds, 2000 take 2.
    return EaseOut::create(MoveTo::create(from.distance(to) / speed, to), rate);
}

Node* addScene(const std::string& file, Node* parent) {
    Node* const scene = CompoZintra::loadWithOneNotify(file);
    if (!scene) return nullptr;
    scene->setScale(0.5f);
    parent->addChild(scene);
    return scene;
}

CompoZintra::Texts target(Vec2 worldPoint) {
    return {{"终点X", std::to_string(worldPoint.x)}, {"终点Y", std::to_string(worldPoint.y)}};
}

void whenNotified(Node* scene, const std::string& notification, std::function<void()> heard) {
    CompoZintra::GetOrCreateFrom(scene)->addOnNotify(
        [notification, heard = std::move(heard)](lumora::ZintraZubManager*, lumora::NotifyDevelopmentWaiter*,
                                                 const std::string& key, const std::string&, bool,
                                                 const Node*) {
            // The listener is also called for other notifications of the scene, so the key
            // decides.
            if (key == notification) heard();
        });
}

void dismiss(Node* scene) {
    scene->setVisible(false);
    // The scene stays in the tree for another 0.01 seconds, because its own code may still be
    // running when it asks for its removal.
    LibThen(scene, "")
        .then(0.01f)
        .then([scene] {
            scene->removeFromParent();
            return 0.0f;
        })
        .exe();
}

}  // namespace flights
