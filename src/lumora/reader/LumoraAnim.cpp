/*
 * Loads one recorded movement from a scene file and builds actions that replay it between two
 * freely chosen points. Loading copies the keyframes of each animated property into a track and
 * completes the track so that it spans the whole timeline. Replaying turns each track into a
 * sequence and runs the sequences side by side. Only the position is fitted to the chosen points;
 * other properties replay as recorded. The points are read when an action is built, so they must
 * be set before that, and later changes do not reach an action that already exists.
 */
#include "lumora/reader/LumoraAnim.h"

#include <cmath>

#include "engine/actions/Moves.h"
#include "engine/actions/Sequence.h"
#include "engine/services/Log.h"
#include "lumora/reader/ZUBReader.h"
#include "lumora/timelines/BezierEqualPointsAction.h"
#include "lumora/timelines/Easing.h"
#include "lumora/timelines/ZUBAnimationManager.h"
#include "lumora/timelines/ZUBNodePropertyHelper.h"

using namespace engine;

namespace lumora {

namespace {

// Times that differ by no more than this count as equal, because the times are floats.
constexpr float shortestTime = 0.000001f;

// Returns false in every case, so that a check can log its reason and leave `init` in one
// statement.
bool fail(const std::string& file, const char* reason, int line) {
    logAssert(file + " " + reason, "LumoraAnim::init", line);
    return false;
}

// Returns the position of a keyframe without its decimals.
Vec2 placeOf(const ZUBKeyframe* keyframe) {
    const Vec2 point = toPoint(keyframe->getValue());
    return {std::trunc(point.x), std::trunc(point.y)};
}

// The easing is linear, so the stretches added at the ends of a track get no curve of their own.
ZUBKeyframe* createKeyframe(const Value& value, float time) {
    ZUBKeyframe* const keyframe = ZUBKeyframe::create();
    keyframe->setValue(value);
    keyframe->setTime(time);
    keyframe->setEasingType(ZUBKeyframe::EasingType::Linear);
    return keyframe;
}

}  // namespace

bool LumoraAnim::init(const std::string& name) {
    const std::string file = ZUBReader::deletePathExtension(name) + ".zubanim";
    ZUBReader reader(NodeLoaderLibrary::getInstance());
    if (!reader.readNodeGraphFromFile(file)) return fail(file, "cannot be read", __LINE__);
    ZUBAnimationManager& manager = *reader.getAnimationManager();
    if (manager.getSequences().size() != 1) return fail(file, "has not one timeline", __LINE__);
    const std::vector<Node*> nodes = manager.getAnimatedNodes();
    if (nodes.size() != 1) return fail(file, "animates not one node", __LINE__);
    const ZUBAnimationManager::Timelines& timelines = manager.getTimelines(nodes.front());
    if (timelines.size() != 1) return fail(file, "animates its node in several timelines", __LINE__);

    const float duration = manager.getSequences().front()->getDuration();
    for (const auto& [property, recorded] : timelines.begin()->second) {
        // Picture changes are not replayed, so a file may contain them without further checks.
        if (property == "displayFrame") continue;
        const Track& keyframes = recorded->getKeyframes();
        if (keyframes.empty()) return fail(file, "has a property without keyframes", __LINE__);
        Track& track = tracks_[property];
        track = keyframes;
        const Value& loaded = manager.getBaseValue(nodes.front(), property);
        // Puts a keyframe in front even if the first recorded one is also at time 0; `getMove`
        // relies on this extra step. With recorded times 0.5 and 1 and a duration of 2, the track
        // gets the times 0, 0.5, 1 and 2.
        track.insert(0, createKeyframe(loaded.isNull() ? keyframes.front()->getValue() : loaded, 0));
        const ZUBKeyframe* const last = track.back();
        // Holds the last value until the timeline ends, so that all tracks last equally long. A
        // keyframe that is already at the end is not doubled.
        if (std::abs(last->getTime() - duration) > shortestTime) {
            track.pushBack(createKeyframe(last->getValue(), duration));
        }
    }
    if (!tracks_.contains("position")) return fail(file, "moves nothing", __LINE__);
    // The file's points stay fixed as the reference for scaling, while the public ones may be
    // changed by the caller.
    startPosition = fileStart_ = placeOf(tracks_["position"].front());
    endPosition = fileEnd_ = placeOf(tracks_["position"].back());
    return true;
}

FiniteAction* LumoraAnim::getAction() const {
    std::vector<FiniteAction*> parts;
    for (const auto& [property, track] : tracks_) {
        std::vector<FiniteAction*> steps;
        // Only the position needs the chosen points. The other steps are built without a node, as
        // the action is not yet tied to one.
        addSteps(steps, track, [&, &name = property](ZUBKeyframe* from, ZUBKeyframe* to) {
            return name == "position" ? getMove(from, to)
                                      : ZUBNodePropertyHelper::getAction(nullptr, from, to, name, nullptr);
        });
        parts.push_back(Sequence::create(steps));
    }
    return Spawn::create(parts);
}

FiniteAction* LumoraAnim::getMove(const ZUBKeyframe* from, const ZUBKeyframe* to) const {
    const float seconds = to->getTime() - from->getTime();
    // The step from the added front keyframe leads to `startPosition`, whatever the recorded
    // target is. If the first recorded keyframe is at time 0, this step takes 0 seconds and places
    // the node there at once.
    if (from == tracks_.at("position").front()) return MoveTo::create(seconds, startPosition);
    // Uses the place without decimals, as `fileEnd_` does, so that the last keyframe lands on
    // `endPosition`.
    if (from->getEqualPoints().empty()) return MoveTo::create(seconds, _getControlPoint(placeOf(to)));
    std::vector<Vec2> path;
    for (const Vec2 point : from->getEqualPoints()) path.push_back(_getControlPoint(point));
    return BezierEqualPointsAction::create(seconds, path);
}

// Turns and scales the recorded movement so that it leads from `startPosition` to `endPosition`, and returns
// where `point` then lies. If the recorded movement ends where it began, returns `startPosition`.
Vec2 LumoraAnim::_getControlPoint(Vec2 point) const {
    // Without this check, a recorded movement of length 0 would lead to a division by zero below.
    const Vec2 recorded = fileEnd_ - fileStart_, wanted = endPosition - startPosition;
    if (recorded == Vec2()) return startPosition;
    // Take a recorded movement from (0, 0) to (100, 0) and a wanted one from (10, 10) to (10,
    // 210). The turn is 90 degrees and the scale is 2, so the recorded point (50, 0) becomes (100,
    // 0), then (0, 100), and ends up at (10, 110).
    const float turn = std::atan2(wanted.y, wanted.x) - std::atan2(recorded.y, recorded.x);
    const Vec2 way = (point - fileStart_) * (wanted.length() / recorded.length());
    return startPosition + way.rotated({}, turn);
}

}  // namespace lumora
