#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <type_traits>

namespace KQV {

// An array for one attribute of many particles. It has memory of its own, or uses a block that belongs to
// somebody else. It grows to exactly the size asked for and never gives memory back. New elements are not
// initialised.
template <class T>
class ParticleArray {
    static_assert(std::is_trivially_copyable_v<T>);

public:
    ParticleArray() = default;
    ParticleArray(const ParticleArray& other) { *this = other; }
    ParticleArray& operator=(const ParticleArray& other) {
        if (this == &other) return *this;
        resize(other.size_);
        std::copy_n(other.data_, size_, data_);
        return *this;
    }

    size_t size() const { return size_; }
    size_t capacity() const { return capacity_; }
    bool empty() const { return size_ == 0; }

    T* data() { return data_; }
    const T* data() const { return data_; }
    T& operator[](size_t index) { return data_[index]; }
    const T& operator[](size_t index) const { return data_[index]; }
    T* begin() { return data_; }
    T* end() { return data_ + size_; }
    const T* begin() const { return data_; }
    const T* end() const { return data_ + size_; }

    void resize(size_t size) {
        if (size > capacity_) {
            auto grown = std::make_unique_for_overwrite<T[]>(size);
            std::copy_n(data_, size_, grown.get());
            owned_ = std::move(grown);
            data_ = owned_.get();
            capacity_ = size;
        }
        size_ = size;
    }

    // Changes the size and sets all elements to `value`, the old ones included.
    void resize(size_t size, const T& value) {
        resize(size);
        std::fill(begin(), end(), value);
    }

    // Replaces the elements by those of a block, which still belongs to the caller. When the array outgrows
    // the block, it moves into memory of its own.
    void assignExternal(T* block, size_t size) {
        owned_.reset();
        data_ = block;
        size_ = capacity_ = size;
    }

private:
    std::unique_ptr<T[]> owned_;
    T* data_ = nullptr;
    size_t size_ = 0;
    size_t capacity_ = 0;
};

}  // namespace KQV
