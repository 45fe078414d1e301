#pragma once
// Keys, which are values at points in time, and the curves from one key to the next.

#include <algorithm>
#include <vector>

namespace skeleton {

// How a value changes between one key and the next.
struct Curve {
    enum class Kind { Linear, Stepped, Cubic };

    Kind kind = Kind::Linear;
    // For Cubic: the two inner control points of the curve. From key to key, x goes from 0 to 1 with the
    // time, and y with the value.
    float x1 = 0, y1 = 0, x2 = 1, y2 = 1;

    // Returns the progress of the value, from 0 at the first key to 1 at the second, after this share of the
    // time between the two keys.
    float at(float share) const;
};

template <class Value>
struct Key {
    float time = 0;
    Value value{};
    Curve curve;
};

// The keys of one property, in order of time. Before the first key, the animation does not change the
// property.
template <class Value>
class Keys : public std::vector<Key<Value>> {
public:
    // Returns the last key that is not later than `time`; null before the first key.
    const Key<Value>* reachedAt(float time) const {
        const auto next = std::upper_bound(this->begin(), this->end(), time,
                                           [](float t, const Key<Value>& key) { return t < key.time; });
        return next == this->begin() ? nullptr : &*(next - 1);
    }
};

}  // namespace skeleton
