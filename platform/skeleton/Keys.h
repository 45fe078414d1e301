#pragma once
// Values at points in time, and how one goes over into the next.

#include <algorithm>
#include <vector>

namespace skeleton {

// How a key goes on towards the next one.
struct Curve {
    enum class Kind { Linear, Stepped, Cubic };

    Kind kind = Kind::Linear;
    float x1 = 0, y1 = 0, x2 = 1, y2 = 1;  // control points of progress over time

    // Progress after a share of the time between the two keys.
    float at(float share) const;
};

template <class Value>
struct Key {
    float time = 0;
    Value value{};
    Curve curve;
};

// In order of time. Before the first key a property is as in the setup pose.
template <class Value>
class Keys : public std::vector<Key<Value>> {
public:
    // The last key that has come; null before the first.
    const Key<Value>* reachedAt(float time) const {
        const auto next = std::upper_bound(this->begin(), this->end(), time,
                                           [](float t, const Key<Value>& key) { return t < key.time; });
        return next == this->begin() ? nullptr : &*(next - 1);
    }
};

}  // namespace skeleton
