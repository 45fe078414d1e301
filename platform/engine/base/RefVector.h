#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

// A list that retains its objects. An object that is removed is released only after the list has been
// updated, because the object's destructor may use the list.
template <class Pointer>
class RefVector {
public:
    using Item = std::remove_pointer_t<Pointer>;
    using const_iterator = typename std::vector<Pointer>::const_iterator;

    RefVector() = default;
    RefVector(std::initializer_list<Pointer> items) : items_(items) { retainAll(); }
    explicit RefVector(std::vector<Pointer> items) : items_(std::move(items)) { retainAll(); }
    RefVector(const RefVector& other) : items_(other.items_) { retainAll(); }
    RefVector(RefVector&& other) noexcept : items_(std::exchange(other.items_, {})) {}
    ~RefVector() { clear(); }

    RefVector& operator=(RefVector other) noexcept {
        items_.swap(other.items_);
        return *this;
    }

    size_t size() const { return items_.size(); }
    bool empty() const { return items_.empty(); }
    Pointer at(size_t index) const { return items_.at(index); }
    Pointer operator[](size_t index) const { return items_[index]; }
    Pointer front() const { return items_.front(); }
    Pointer back() const { return items_.back(); }
    const_iterator begin() const { return items_.begin(); }
    const_iterator end() const { return items_.end(); }
    const std::vector<Pointer>& items() const { return items_; }

    // Returns the index of the object, or -1 when it is not in the list.
    int indexOf(const Item* item) const {
        const auto found = std::find(items_.begin(), items_.end(), item);
        return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
    }
    bool contains(const Item* item) const { return indexOf(item) >= 0; }

    void pushBack(Pointer item) {
        item->retain();
        items_.push_back(item);
    }
    void insert(size_t index, Pointer item) {
        item->retain();
        items_.insert(items_.begin() + static_cast<std::ptrdiff_t>(index), item);
    }
    void replace(size_t index, Pointer item) {
        item->retain();
        std::exchange(items_[index], item)->release();
    }
    void erase(size_t index) {
        Pointer item = items_[index];
        items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(index));
        item->release();
    }

    // Removes the first entry with this object. Does nothing when there is none.
    void eraseObject(const Item* item) {
        const int index = indexOf(item);
        if (index >= 0) erase(static_cast<size_t>(index));
    }
    void clear() {
        std::vector<Pointer> old;
        old.swap(items_);
        for (Pointer item : old) item->release();
    }

    template <class Less>
    void stableSort(Less less) {
        std::stable_sort(items_.begin(), items_.end(), less);
    }

private:
    void retainAll() {
        for (Pointer item : items_) item->retain();
    }

    std::vector<Pointer> items_;
};

}  // namespace engine
