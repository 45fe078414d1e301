/*
 * Keeps the properties of a class in one sorted array, with the inherited rows already merged in,
 * so that find needs just a single binary search.
 */
#include "lumora/reader/PropertyTable.h"

#include <algorithm>
#include <tuple>

namespace lumora {

namespace {

bool isBefore(const PropertyRow& a, const PropertyRow& b) {
    return std::tie(a.type, a.name) < std::tie(b.type, b.name);
}

}  // namespace

PropertyTable::PropertyTable(std::vector<PropertyRow> rows, const PropertyTable* base)
    : rows_(std::move(rows)) {
    std::sort(rows_.begin(), rows_.end(), isBefore);
    if (!base) return;
    const size_t own = rows_.size();
    for (const PropertyRow& row : base->rows_) {
        // Searches only the class's own rows, since the appended tail is not in order with them.
        if (!std::binary_search(rows_.begin(), rows_.begin() + own, row, isBefore)) rows_.push_back(row);
    }
    // Both parts are sorted, as the base table was built the same way, so merging suffices.
    std::inplace_merge(rows_.begin(), rows_.begin() + own, rows_.end(), isBefore);
}

const PropertyRow* PropertyTable::find(PropertyType type, const std::string& name) const {
    const auto found = std::partition_point(rows_.begin(), rows_.end(), [&](const PropertyRow& row) {
        return std::tie(row.type, row.name) < std::tie(type, name);
    });
    return found != rows_.end() && found->type == type && found->name == name ? &*found : nullptr;
}

}  // namespace lumora
