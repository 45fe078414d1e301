/*
 * Answers what a baked animation shows at a frame: the slot at a place in the drawing order, and
 * the position of an attach point. It also turns the events into timers on the node that plays.
 * dropEvents finds these timers again because both functions build the same key from the frame of
 * the event.
 */
#include "bake/ZubAnimationBakeModel.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/services/Log.h"

using engine::Vec2;

const std::vector<int>& ZubAnimationBakeModel::getAllSlotKey() const {
    // The function returns a reference, so the empty list must outlive the call.
    static const std::vector<int> none;
    return drawOrderArr_.empty() ? none : drawOrderArr_.front();
}

ZubSlotBakeModel* ZubAnimationBakeModel::findSlotFromKey(int key) const {
    const auto found = slotArr_.find(key);
    return found == slotArr_.end() ? nullptr : found->second.get();
}

ZubSlotBakeModel* ZubAnimationBakeModel::getSlotByDrawOrder(int position, int frame) const {
    // Finds the first change at or after the frame, and the change before it is the one in force.
    // With changes at frames 1 and 5, frame 5 still uses the first and frame 6 the second. Frame 1
    // has no earlier change and takes the first. The list must be sorted and not empty.
    const auto next =
        std::lower_bound(drawOrderArrIndex_.begin(), drawOrderArrIndex_.end(), frame,
                         [](const DrawOrderMD& change, int wanted) { return change.frame < wanted; });
    const auto present = next == drawOrderArrIndex_.begin() ? next : next - 1;
    return findSlotFromKey(
        drawOrderArr_[static_cast<size_t>(present->orderIndex)][static_cast<size_t>(position)]);
}

// ---- Attach points

int ZubAnimationBakeModel::getBoneAttachsSearchIndex(const std::string& name) const {
    const auto found = boneAttachs_.find(name);
    return found == boneAttachs_.end() ? -1 : static_cast<int>(std::distance(boneAttachs_.begin(), found));
}

std::vector<std::string> ZubAnimationBakeModel::getAllgetBoneAttachs() const {
    std::vector<std::string> names;
    for (const auto& [name, points] : boneAttachs_) names.push_back(name);
    return names;
}

Vec2 ZubAnimationBakeModel::getABakeModePoint(const std::string& name, int frame) const {
    return getABakeModePoint(getBoneAttachsSearchIndex(name), frame);
}

Vec2 ZubAnimationBakeModel::getABakeModePoint(int index, int frame) const {
    // The -1 of a failed search by name also ends here and gives (0, 0).
    if (index < 0 || index >= static_cast<int>(boneAttachs_.size())) return {};
    const std::vector<Vec2>& points = std::next(boneAttachs_.begin(), index)->second;
    return frame < 0 || frame >= static_cast<int>(points.size()) ? Vec2()
                                                                 : points[static_cast<size_t>(frame)];
}

// ---- Events

static std::string keyOf(const EventMD& event) {
    return engine::format("spine-wwise:%d", event.frame);
}

void ZubAnimationBakeModel::handleEventByFrame(
    engine::Node* node, const engine::Handler<void(const std::string&)>& callback) const {
    for (const EventMD& event : eventArr_) {
        // At 15 frames per second, an event at frame 30 is due after 2 seconds. The rate is read
        // now, so a later change of it does not move the timer.
        const float delay = static_cast<float>(event.frame) / static_cast<float>(currentFrameRate_);
        node->scheduleOnce(
            [names = event.eventName, callback](float) {
                for (const std::string& name : names) callback(name);
            },
            delay, keyOf(event));
    }
}

void ZubAnimationBakeModel::dropEvents(engine::Node* node) const {
    for (const EventMD& event : eventArr_) node->unschedule(keyOf(event));
}
