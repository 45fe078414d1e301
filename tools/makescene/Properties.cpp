/*
 * Answers which row of a class's property table a name means, and how early a property is written.
 * Both lookups share one search, which takes the first row of that name whose type passes a
 * filter. For a name that is not found, an edit distance gives the closest one to suggest.
 */
#include "Properties.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "lumora/timelines/ZUBNodePropertyHelper.h"
#include "sceneformat/SceneFile.pb.h"

using lumora::PropertyRow;
using lumora::PropertyTable;

namespace scenes {

namespace {

// Answers every index with the same empty string, so that a type can be tested without a scene
// file. The string is a member because the method returns a reference.
struct NoTexts : lumora::CachedStrings {
    const std::string& readCachedString(int /*index*/) const override { return none; }
    std::string none;
};

// Returns whether keyframes can hold values of this type: whether the game reads any from them.
bool hasKeyframes(PropertyType type) {
    // Converts an empty value of the type as a trial: a null result means that keyframes of this
    // type are not read.
    return !lumora::ZUBNodePropertyHelper::assignProtobufToCCValue(NoTexts(), type, LumoraInfo::Value(),
                                                                   false)
                .isNull();
}

template <class Accept>
const PropertyRow* find(const PropertyTable& table, const std::string& name, const Accept& accept) {
    const auto found = std::ranges::find_if(
        table.getRows(), [&](const PropertyRow& row) { return row.name == name && accept(row.type); });
    // The pointer leads into the table's own rows, so it must not outlive them.
    return found == table.getRows().end() ? nullptr : &*found;
}

// Counts the single-letter insertions, deletions and replacements that turn one text into the
// other, ignoring case: "Tag" and "tags" differ by 1. One row of the usual table is enough.
size_t differences(const std::string& a, const std::string& b) {
    std::vector<size_t> row(b.size() + 1);
    for (size_t j = 0; j <= b.size(); ++j) row[j] = j;
    for (size_t i = 0; i < a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i + 1);
        for (size_t j = 0; j < b.size(); ++j) {
            const size_t changed = diagonal + (std::tolower(a[i]) != std::tolower(b[j]));
            // While the minimum is taken, row[j] is already new and row[j + 1] still old. The
            // exchange then keeps that old number as the diagonal for the next letter.
            diagonal = std::exchange(row[j + 1], std::min({changed, row[j] + 1, row[j + 1] + 1}));
        }
    }
    return row.back();
}

}  // namespace

const PropertyRow* findRow(const PropertyTable& table, const std::string& name) {
    return find(table, name, [](PropertyType) { return true; });
}

const PropertyRow* findAnimatedRow(const PropertyTable& table, const std::string& name) {
    const bool isSprite = findRow(table, "useMaterial");
    if (name == "displayFrame" && !isSprite) return nullptr;  // only sprites can change their picture
    // The name must pass first. Then rows whose type has no keyframes are skipped, so the result
    // can be a later row than the one from findRow.
    return lumora::ZUBNodePropertyHelper::canAnimate(name) ? find(table, name, hasKeyframes) : nullptr;
}

std::string nearestName(const PropertyTable& table, const std::string& name) {
    // The table needs at least one row, since the minimum of an empty range is undefined. Among
    // equally close names the first wins.
    return std::ranges::min(table.getRows(), {},
                            [&](const PropertyRow& row) { return differences(row.name, name); })
        .name;
}

int getOrder(PropertyType type, const std::string& name) {
    // These two names are checked before the type, which alone would not give them their places.
    if (name == "frameNamePrefix") return 0;
    if (name == "emitFirstFrameEnabled") return 2;
    switch (type) {
        case PropertyType::SpriteFrame:
        case PropertyType::Texture:
        case PropertyType::FntFile:
        case PropertyType::FontTTF:
        case PropertyType::ZUBFile:
        case PropertyType::SpineSkel:
        case PropertyType::SpineAtlas:
        case PropertyType::FrameSet:
        case PropertyType::BakeDataFile:
            return 0;
        default:
            return 1;
    }
}

}  // namespace scenes
