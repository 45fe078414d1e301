/*
 * Checks the indices and counts of an animation model and returns the first mistake as text. The
 * slots are checked first, and their keys are collected on the way. The drawing orders are then
 * compared with these keys, and the changes of order with the list of orders.
 */
#include "bake/BakeMistakes.h"

#include <algorithm>

#include "bake/ZubAnimationBakeModel.h"

namespace {

// Slot indices must be below this number, because a node keeps a table as long as the highest index.
constexpr int maxSlots = 65536;

template <class Value>
bool has(const std::vector<Value>& values, int index) {
    // The cast turns a negative index into a huge number, so -1 counts as missing too.
    return static_cast<size_t>(index) < values.size();
}

// Returns whether the slot has all the values that the frame refers to.
bool isComplete(const ZubSlotBakeModel& slot, const BakeFrameInfo& frame,
                const std::vector<size_t>& cornersNeeded) {
    if (!has(slot.getPosArray(), frame.posIndex) || !has(slot.getUvArray(), frame.uvIndex) ||
        !has(slot.getIndicesArray(), frame.indicesIndex) || !has(slot.getColorArray(), frame.colorIndex) ||
        !has(slot.getAlphaArray(), frame.alphaIndex) || !has(slot.getBlendFuncArray(), frame.blendFuncIndex))
        return false;
    // The number of positions sets the number of corners. Texture coordinates may be longer than
    // that, but no triangle may refer to a corner beyond it.
    const size_t corners = slot.getPosArray()[static_cast<size_t>(frame.posIndex)].size();
    return slot.getUvArray()[static_cast<size_t>(frame.uvIndex)].size() >= corners &&
           cornersNeeded[static_cast<size_t>(frame.indicesIndex)] <= corners;
}

bool isComplete(const ZubSlotBakeModel& slot) {
    const auto& frames = slot.getFrameInfos();
    // A slot that is hidden in all frames has neither corners nor blendings.
    if (slot.getPosArray().empty())
        return slot.getBlendFuncArray().empty() &&
               (frames.empty() || frames.back().skipCount == slot.getFrameCount());
    // Holds one number for each list of indices, in the same order, so that frames that share a
    // list do not search it again.
    std::vector<size_t> cornersNeeded;
    for (const auto& indices : slot.getIndicesArray()) {
        if (indices.size() % 3 != 0) return false;
        const auto last = std::max_element(indices.begin(), indices.end());
        // Corners count from 0, so a highest index of 5 needs 6 corners. An empty list needs none.
        cornersNeeded.push_back(last == indices.end() ? 0 : size_t{*last} + 1);
    }
    const auto isWhole = [&](const BakeFrameInfo& frame) { return isComplete(slot, frame, cornersNeeded); };
    return !frames.empty() && std::all_of(frames.begin(), frames.end(), isWhole);
}

}  // namespace

std::string findMistake(const ZubAnimationBakeModel& animation) {
    if (animation.getTotalBakeFrame() < 0 || animation.getCurrentFrameRate() < 0) return "negative numbers";

    std::vector<int> keys;
    for (const auto& [key, slot] : animation.getSlotArr()) {
        const std::string name = "slot " + slot->getSlotName();
        if (key != slot->getSlotIndex() || key < 0 || key >= maxSlots) return name + " has a wrong index";
        if (slot->getFrameCount() < animation.getTotalBakeFrame()) return name + " lacks frames";
        if (!isComplete(*slot)) return name + " lacks values";
        // The map is walked in ascending order, so the keys are already sorted for the comparison
        // below.
        keys.push_back(key);
    }

    const auto& orders = animation.getDrawOrderArr();
    // Sorts a copy, since only the set of slots matters here. With the keys 0 and 2, the order 2,
    // 0 passes, but 2, 2, 0 does not.
    for (std::vector<int> order : orders) {
        std::sort(order.begin(), order.end());
        if (order != keys) return "a drawing order lacks slots or has too many";
    }
    const auto& changes = animation.getDrawOrderArrIndex();
    // getSlotByDrawOrder reads an entry of this list even when no change precedes the frame, so an
    // animation with slots needs at least one.
    if (!keys.empty() && changes.empty()) return "there is no drawing order";
    for (const DrawOrderMD& change : changes) {
        if (change.orderIndex < 0 || !has(orders, change.orderIndex)) return "there is no such drawing order";
    }
    return {};
}
