/*
 * Evaluates keyed curves by turning the stretch between two keys into a cubic and keeping it for
 * later calls. A time within the kept stretch needs only the polynomial. Otherwise the time is
 * held or repeated as the rules outside the keys demand, the two keys around it are found,
 * starting near the last hit, and a new cubic is stored; ping-pong is calculated without storing.
 * Normal and clamped evaluation have separate caches, since their values differ outside the keys.
 * Code that changes keys or rules must invalidate both caches, or old values would come back.
 */
#include "kparticle/curves/AnimationCurve.h"

#include <algorithm>
#include <cmath>

namespace KQV {

namespace {

// Returns which parts of the value (such as x) keep the left key's value up to the right key, instead of
// changing gradually. If one part of a rotation does so, all its parts do.
template <class T>
std::array<bool, Parts<T>().size()> steppedParts(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs) {
    // The slopes that matter are the two that face each other: out of the left key and into the
    // right key.
    const auto out = std::bit_cast<Parts<T>>(lhs.outSlope), in = std::bit_cast<Parts<T>>(rhs.inSlope);
    std::array<bool, Parts<T>().size()> stepped;
    for (size_t i = 0; i < stepped.size(); i++) stepped[i] = out[i] == infinity || in[i] == infinity;
    // The parts of a rotation only have a meaning together, so holding some while others move
    // would bend it.
    if (std::is_same_v<T, engine::Quaternion>) stepped.fill(std::ranges::count(stepped, true) > 0);
    return stepped;
}

// Copies only the stepped parts from `replacement`; the other parts of `value` stay as calculated.
template <class T>
void replaceStepped(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& value, const T& replacement) {
    const auto stepped = steppedParts(lhs, rhs);
    auto parts = std::bit_cast<Parts<T>>(value);
    const auto others = std::bit_cast<Parts<T>>(replacement);
    for (size_t i = 0; i < parts.size(); i++)
        if (stepped[i]) parts[i] = others[i];
    value = std::bit_cast<T>(parts);
}

// Returns the time since the present repetition began, for a curve that repeats after each `length`.
float withinRepetition(float time, float length) {
    // Rounding down instead of towards 0 also serves negative times: time -1 with length 4 gives
    // -1 + 4 = 3. A length of 0 would divide by zero, so it gives 0.
    return length > 0 ? time - std::floor(time / length) * length : 0;
}

template <class T>
bool isBefore(const KeyframeTpl<T>& key, float time) {
    return key.time < time;
}

template <class T>
bool isAfter(float time, const KeyframeTpl<T>& key) {
    return time < key.time;
}

}  // namespace

// Codes other than 4 and 2 all become clamping, so they come back from FromInternalInfinity as 8.
int32_t ToInternalInfinity(int32_t code) {
    return code == 4 ? InfinityPingPong : code == 2 ? InfinityLoop : InfinityClamp;
}

int32_t FromInternalInfinity(int32_t internal) {
    return internal == InfinityPingPong ? 4 : internal == InfinityLoop ? 2 : 8;
}

// The slopes count per unit of `t`, not per unit of time, so the caller multiplies them by the
// distance between the keys. Infinite slopes give useless numbers here, which HandleSteppedCurve
// has to replace afterwards.
template <class T>
T HermiteInterpolate(float t, const T& p0, const T& m0, const T& m1, const T& p1) {
    const auto from = std::bit_cast<Parts<T>>(p0), leaving = std::bit_cast<Parts<T>>(m0),
               arriving = std::bit_cast<Parts<T>>(m1), to = std::bit_cast<Parts<T>>(p1);
    const float t2 = t * t, t3 = t2 * t;
    Parts<T> result;
    for (size_t i = 0; i < result.size(); i++)
        result[i] = from[i] * (2 * t3 - 3 * t2 + 1) + leaving[i] * (t3 - 2 * t2 + t) +
                    arriving[i] * (t3 - t2) + to[i] * (3 * t2 - 2 * t3);
    return std::bit_cast<T>(result);
}

// Leaves only the constant term for stepped parts, so the polynomial gives the left value at each
// time and the infinite slopes vanish from the coefficients.
template <class T>
void SetupStepped(std::array<T, 4>& coeff, const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs) {
    for (int power = 0; power < 3; power++) replaceStepped(lhs, rhs, coeff[power], zero<T>);
    replaceStepped(lhs, rhs, coeff[3], lhs.value);
}

template <class T>
void HandleSteppedCurve(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& value) {
    replaceStepped(lhs, rhs, value, lhs.value);
}

template <class T>
void HandleSteppedTangent(const KeyframeTpl<T>& lhs, const KeyframeTpl<T>& rhs, T& value) {
    Parts<T> infinite;
    infinite.fill(infinity);
    replaceStepped(lhs, rhs, value, std::bit_cast<T>(infinite));
}

// Runs when the cache does not hold `time`. Curves with no key or one key return at once and leave
// the cache alone.
template <class T>
T AnimationCurveTpl<T>::EvaluateAnew(float time) const {
    if (m_Curve.empty()) return zero<T>;
    if (m_Curve.size() == 1) return m_Curve[0].value;

    const Keyframe &first = m_Curve.front(), &last = m_Curve.back();
    // The time of the last key already counts as after, so a looping curve shows its first value
    // there. With keys at 1 and 3, time 3 samples time 1.
    const bool after = time >= last.time, before = time < first.time;
    const int32_t rule = after ? m_PostInfinity : m_PreInfinity;
    float sample = time;
    if (after || before) {
        if (rule == InfinityClamp)
            return after ? Hold(cache, last, last.time, infinity)
                         : Hold(cache, first, time - 1000, first.time);
        // On the way back a ping-pong curve runs in reverse. The cache can only shift a cubic in
        // time, not reverse it, so nothing is stored.
        if (rule != InfinityLoop) {
            T value;
            EvaluateWithoutCache(time, value);
            return value;
        }
        // With keys at 1 and 3, time 8 lies 7 after the first key. Three lengths of 2 are taken
        // off, so the sample is 2 and the cubic is moved by 6, to be used from 7 to 9.
        sample = first.time + withinRepetition(time - first.time, last.time - first.time);
    }
    int lhs, rhs;
    FindIndexForSampling(cache, sample, lhs, rhs);
    // The cubic is moved into the repetition in which `time` lies, so that the cache can also be used for
    // later times, up to the next key.
    CalculateCacheData(cache, lhs, rhs, time - sample);
    return Cached(cache, time);
}

// Stores a constant as a cubic, so that later times in the same stretch take the fast path.
// `index` stays as it was and still serves as a hint.
template <class T>
T AnimationCurveTpl<T>::Hold(Cache& cache, const Keyframe& key, float from, float to) {
    cache.time = from, cache.timeEnd = to;
    cache.coeff = {zero<T>, zero<T>, zero<T>, key.value};
    return key.value;
}

// Ignores the rules for times outside the keys. With the cache of Evaluate it could pick up a
// value from a repetition, so it has its own.
template <class T>
T AnimationCurveTpl<T>::EvaluateClamp(float time) const {
    if (clampCache.Holds(time)) return Cached(clampCache, time);
    if (m_Curve.empty()) return zero<T>;
    const Keyframe &first = m_Curve.front(), &last = m_Curve.back();
    // The time of the last key itself passes on to the search, which returns that key twice. The
    // cubic then starts at this time and gives the key's value.
    if (time > last.time) return Hold(clampCache, last, last.time, infinity);
    if (time < first.time) return Hold(clampCache, first, time - 1000, first.time);
    int lhs, rhs;
    FindIndexForSampling(clampCache, time, lhs, rhs);
    CalculateCacheData(clampCache, lhs, rhs, 0);
    return Cached(clampCache, time);
}

// Uses the cache only as a hint for the search and does not change it.
template <class T>
void AnimationCurveTpl<T>::EvaluateWithoutCache(float time, T& value) const {
    value = zero<T>;
    if (m_Curve.empty()) return;
    time = WrapTime(time);
    int lhs, rhs;
    FindIndexForSampling(cache, time, lhs, rhs);
    const Keyframe &left = m_Curve[lhs], &right = m_Curve[rhs];
    const float length = right.time - left.time;
    // Key slopes count per unit of time, but the formula runs from 0 to 1. For keys at 2 and 6,
    // time 3 becomes 0.25 and a slope of 0.5 becomes 2. When both keys are the same, the length is
    // 0 and the slopes are dropped.
    const auto scaled = [length](const T& slope) {
        auto parts = std::bit_cast<Parts<T>>(slope);
        for (float& part : parts) part = length != 0 ? part * length : 0;
        return std::bit_cast<T>(parts);
    };
    value = HermiteInterpolate(length != 0 ? (time - left.time) / length : 0, left.value,
                               scaled(left.outSlope), scaled(right.inSlope), right.value);
    // Has to come last, because an infinite slope has spoilt the stepped parts of the result.
    HandleSteppedCurve(left, right, value);
}

// Unlike EvaluateAnew, this leaves the time of the last key unchanged, so a loop ends on its last
// value.
template <class T>
float AnimationCurveTpl<T>::WrapTime(float time) const {
    const auto [first, last] = GetRange();
    if (!(time < first) && !(time > last)) return time;
    const int32_t rule = time < first ? m_PreInfinity : m_PostInfinity;
    const float range = last - first;
    if (rule == InfinityClamp) return time < first ? first : last;
    if (rule != InfinityPingPong) return first + withinRepetition(time - first, range);
    // A full cycle is there and back, twice the range. With keys at 1 and 3, time 4 is 3 into a
    // cycle of 4; its distance from the turn is 1, so the result is 1 + (2 - 1) = 2.
    return first + (range - std::abs(withinRepetition(time - first, 2 * range) - range));
}

// Sets `lhs` and `rhs` to the keys before and after `time`. Looks near the key of `hint` before it searches
// all keys. At the time of the last key, `lhs` and `rhs` are both the last key.
template <class T>
void AnimationCurveTpl<T>::FindIndexForSampling(const Cache& hint, float time, int& lhs, int& rhs) const {
    // Needs at least one key, since `rhs` would be -1 without keys. The hint may be out of date or
    // -1; it is checked before use and only affects speed.
    const int count = static_cast<int>(m_Curve.size()), at = hint.index;
    const auto timeOf = [this](int i) { return m_Curve[i].time; };
    int next = -1;  // the first key after `time`
    if (at >= 0 && at < count) {
        if (timeOf(at) < time) {
            for (int i = at + 1; i <= at + 3 && i < count && next < 0; i++)
                if (timeOf(i) > time) next = i;
        } else if (timeOf(at) == time) {
            next = at + 1;
        } else {
            for (int i = at - 1; i >= at - 2 && i >= 0 && next < 0; i--)
                if (timeOf(i) <= time) next = i + 1;
        }
    }
    // Searches all keys when the neighbours of the hint did not settle it.
    if (next < 0) next = std::upper_bound(m_Curve.begin(), m_Curve.end(), time, isAfter<T>) - m_Curve.begin();
    // Before the first key both indices become 0, and from the last key on both become the last
    // index.
    lhs = std::max(next - 1, 0);
    rhs = std::min(next, count - 1);
}

// Stores a·u³ + b·u² + c·u + d, where u is the time since the left key. `timeOffset` moves the
// stretch but not its shape.
template <class T>
void AnimationCurveTpl<T>::CalculateCacheData(Cache& cache, int lhs, int rhs, float timeOffset) const {
    const Keyframe &left = m_Curve[lhs], &right = m_Curve[rhs];
    cache.index = lhs;
    cache.time = left.time + timeOffset;
    cache.timeEnd = right.time + timeOffset;

    // The lower limit prevents a division by zero when both indices name the same key.
    const float dx = std::max(right.time - left.time, 0.0001f);
    const auto from = std::bit_cast<Parts<T>>(left.value), to = std::bit_cast<Parts<T>>(right.value),
               m0 = std::bit_cast<Parts<T>>(left.outSlope), m1 = std::bit_cast<Parts<T>>(right.inSlope);
    Parts<T> a, b;
    for (size_t i = 0; i < a.size(); i++) {
        const float dv = to[i] - from[i];
        // For keys 2 apart with values 0 and 4 and flat slopes, a is -8 / 8 = -1 and b is 12 / 4 =
        // 3. At u = 2 this gives -8 + 12 = 4, the right value.
        a[i] = (dx * m0[i] + dx * m1[i] - dv - dv) / (dx * dx) / dx;
        b[i] = (dv + 2 * dv - dx * m0[i] - dx * m0[i] - dx * m1[i]) / (dx * dx);
    }
    cache.coeff = {std::bit_cast<T>(a), std::bit_cast<T>(b), left.outSlope, left.value};
    // Must follow the calculation, because infinite slopes leave infinities or NaN in the
    // coefficients.
    SetupStepped(cache.coeff, left, right);
}

template <class T>
int AnimationCurveTpl<T>::AddKey(const Keyframe& key) {
    InvalidateCache();
    const auto place = std::lower_bound(m_Curve.begin(), m_Curve.end(), key.time, isBefore<T>);
    // The place found is the first key not before the new one, so a key there that is not later
    // has the same time.
    if (place != m_Curve.end() && !(place->time > key.time)) return -1;
    // Taken before the insertion, which may move the keys in memory and make `place` invalid.
    const auto index = place - m_Curve.begin();
    m_Curve.insert(place, key);
    return static_cast<int>(index);
}

// Needs `first` <= `last` <= the number of keys, as erase does not check this.
template <class T>
void AnimationCurveTpl<T>::RemoveKeys(size_t first, size_t last) {
    InvalidateCache();
    m_Curve.erase(m_Curve.begin() + first, m_Curve.begin() + last);
}

// The keys must already be sorted by time, and must not lie in this curve's own array, which is
// overwritten.
template <class T>
void AnimationCurveTpl<T>::Assign(const Keyframe* first, const Keyframe* last) {
    InvalidateCache();
    m_Curve.assign(first, last);
}

template <class T>
void AnimationCurveTpl<T>::InvalidateCache() {
    cache.Invalidate();
    clampCache.Invalidate();
}

template <class T>
std::pair<float, float> AnimationCurveTpl<T>::GetRange() const {
    // This reversed range contains no time, so FindIndex returns -1 for an empty curve.
    if (m_Curve.empty()) return {infinity, -infinity};
    return {m_Curve.front().time, m_Curve.back().time};
}

template <class T>
int AnimationCurveTpl<T>::FindIndex(float time) const {
    const auto [first, last] = GetRange();
    // The index -1 means there is no hint, so all keys are searched.
    return time > first && time < last ? FindIndex({.index = -1}, time) : -1;
}

template <class T>
int AnimationCurveTpl<T>::FindIndex(const Cache& hint, float time) const {
    const int count = static_cast<int>(m_Curve.size()), at = hint.index;
    if (at >= 0 && at < count) {
        const bool later = m_Curve[at].time < time;
        // With three more keys on this side, the loop stays inside the array without further
        // checks.
        if (later && at + 3 < count) {
            for (int i = at + 1; i <= at + 3; i++)
                if (m_Curve[i].time > time) return i - 1;
        } else if (!later && at >= 3) {
            for (int i = at - 1; i >= at - 3; i--)
                if (m_Curve[i].time < time) return i;
        }
    }
    const auto next = std::lower_bound(m_Curve.begin(), m_Curve.end(), time, isBefore<T>);
    // Stops at the last key but one, so that with two or more keys the result always has a right
    // neighbour.
    return std::clamp(static_cast<int>(next - m_Curve.begin()) - 1, 0, std::max(count - 2, 0));
}

// The cache may hold a stretch outside the keys that was made under the old rule.
template <class T>
void AnimationCurveTpl<T>::SetPreInfinity(int32_t code) {
    m_PreInfinity = ToInternalInfinity(code);
    InvalidateCache();
}

template <class T>
void AnimationCurveTpl<T>::SetPostInfinity(int32_t code) {
    m_PostInfinity = ToInternalInfinity(code);
    InvalidateCache();
}

// Slopes are value per time, so they grow with the values.
void ScaleCurveValue(AnimationCurve& curve, float factor) {
    for (auto& key : curve.m_Curve) key.value *= factor, key.inSlope *= factor, key.outSlope *= factor;
    curve.InvalidateCache();
}

void OffsetCurveValue(AnimationCurve& curve, float offset) {
    for (auto& key : curve.m_Curve) key.value += offset;
    curve.InvalidateCache();
}

// Slopes shrink as time stretches: with factor 2, a key at 3 moves to 6 and a slope of 4 becomes
// 2. The factor must be above 0, or the keys lose their order.
void ScaleCurveTime(AnimationCurve& curve, float factor) {
    for (auto& key : curve.m_Curve) key.time *= factor, key.inSlope /= factor, key.outSlope /= factor;
    curve.InvalidateCache();
}

// Distances between keys stay the same, so the slopes do too.
void OffsetCurveTime(AnimationCurve& curve, float offset) {
    for (auto& key : curve.m_Curve) key.time += offset;
    curve.InvalidateCache();
}

// The templates are defined here and only declared in the header, so a further value type needs
// its own line below.
#define INSTANTIATE(T)                                                                           \
    template class AnimationCurveTpl<T>;                                                         \
    template T HermiteInterpolate(float, const T&, const T&, const T&, const T&);                \
    template void SetupStepped(std::array<T, 4>&, const KeyframeTpl<T>&, const KeyframeTpl<T>&); \
    template void HandleSteppedCurve(const KeyframeTpl<T>&, const KeyframeTpl<T>&, T&);          \
    template void HandleSteppedTangent(const KeyframeTpl<T>&, const KeyframeTpl<T>&, T&);
INSTANTIATE(float)
INSTANTIATE(engine::Vec3)
INSTANTIATE(engine::Quaternion)
#undef INSTANTIATE

}  // namespace KQV
