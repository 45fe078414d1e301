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

    // Returns how far the value has got from the first key (0) to the second (1) once `share` of the time
    // between them has passed.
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
