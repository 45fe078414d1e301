#pragma once

// Returns the value under a key, or 0, null or an empty value if the table lacks the key.
template <class Table>
auto valueOf(const Table& table, const typename Table::key_type& key) {
    const auto found = table.find(key);
    return found == table.end() ? typename Table::mapped_type() : found->second;
}
