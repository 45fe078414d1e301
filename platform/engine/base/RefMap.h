#pragma once

#include <map>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

// A map that retains its objects. An object that is removed is released only after the map has been updated,
// because the object's destructor may use the map.
template <class Key, class Pointer>
class RefMap {
public:
    using Items = std::map<Key, RefPtr<std::remove_pointer_t<Pointer>>>;

    size_t size() const { return items_.size(); }
    bool empty() const { return items_.empty(); }
    typename Items::const_iterator begin() const { return items_.begin(); }
    typename Items::const_iterator end() const { return items_.end(); }

    // Returns the object with this key, or null when there is none. Nothing is inserted.
    Pointer at(const Key& key) const {
        const auto found = items_.find(key);
        return found == items_.end() ? nullptr : found->second.get();
    }
    bool contains(const Key& key) const { return items_.count(key) > 0; }

    void insert(const Key& key, Pointer item) {
        RefPtr<std::remove_pointer_t<Pointer>> kept(item);
        std::swap(items_[key], kept);
    }
    void erase(const Key& key) {
        const auto found = items_.find(key);
        if (found == items_.end()) return;
        const auto kept = std::move(found->second);
        items_.erase(found);
    }
    void clear() {
        Items old;
        old.swap(items_);
    }

private:
    Items items_;
};

}  // namespace engine
