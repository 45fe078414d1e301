#pragma once
// Curves of values over time. Between two keys a curve is a cubic, or it keeps the value of the left key.

#include <array>
#include <bit>
#include <cstdint>
#include <limits>
#include <utility>
#include <vector>

#include "engine/base/Geometry.h"

namespace KQV {

inline constexpr float infinity = std::numeric_limits<float>::infinity();

// The floats that make up a value, so that one formula serves numbers, vectors and rotations.
template <class T>
using Parts = std::array<float, sizeof(T) / sizeof(float)>;
template <class T>
inline constexpr T zero = std::bit_cast<T>(Parts<T>{});

// A key of a curve. If a slope between two keys is infinite, the curve keeps the left key's value until the
// right key.
template <class T>
struct KeyframeTpl {
    float time = 0;
    T value = zero<T>;
    T inSlope = zero<T>, outSlope = zero<T>;
    int32_t tag = 0;

    KeyframeTpl() = default;
    KeyframeTpl(float time, const T& value) : time(time), value(value) {}

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.Transfer(time, "time");
        transfer.Transfer(value, "value");
        transfer.Transfer(inSlope, "inSlope");
        transfer.Transfer(outSlope, "outSlope");
    }
};

// What a curve does before its first and after its last key. Scene files have other codes for this, see
// ToInternalInfinity.
enum CurveInfinity : int32_t { InfinityPingPong, InfinityLoop, InfinityClamp };
int32_t ToInternalInfinity(int32_t code);
int32_t FromInternalInfinity(int32_t internal);

// A curve through keys, which are sorted by time. Evaluating a curve changes its caches, so only one thread
// at a time may use it.
template <class T>
class AnimationCurveTpl {
public:
    using Keyframe = KeyframeTpl<T>;

    // The cubic between two keys, and the times between which it can be used.
    struct Cache {
        int32_t index = 0;  // index of the left key
        float time = infinity;
        float timeEnd = 0;
        std::array<T, 4> coeff{};

        void Invalidate() {
            index = 0;
            time = infinity;
        }
        bool Holds(float at) const { return time <= at && at < timeEnd; }
    };

    T Evaluate(float time) const { return cache.Holds(time) ? Cached(cache, time) : EvaluateAnew(time); }
    // Returns the value at `time`. Before the first key this is the first key's value, after the last key the
    // last key's value.
    T EvaluateClamp(float time) const;
    void EvaluateWithoutCache(float time, T& result) const;

    float WrapTime(float time) const;
    void FindIndexForSampling(const Cache& cache, float time, int& left, int& right) const;
    void CalculateCacheData(Cache& cache, int left, int right, float timeOffset) const;

    // Adds a key and returns its index, or -1 if there is already a key at this time.
    int AddKey(const Keyframe& key);
    void RemoveKeys(size_t first, size_t last);  // removes the keys from `first` to `last` - 1
    void Assign(const Keyframe* first, const Keyframe* last);
    void InvalidateCache();

    std::pair<float, float> GetRange() const;
    // Returns the index of the last key at or before `time`, or -1 when the time is not between the first and
    // the last key.
    int FindIndex(float time) const;
    int FindIndex(const Cache& cache, float time) const;

    // SetPreInfinity, SetPostInfinity and their getters use the codes of scene files, not those of
    // CurveInfinity.
    void SetPreInfinity(int32_t code);
    void SetPostInfinity(int32_t code);
    int32_t GetPreInfinity() const { return FromInternalInfinity(m_PreInfinity); }
    int32_t GetPostInfinity() const { return FromInternalInfinity(m_PostInfinity); }

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        transfer.TransferSTLStyleArray(m_Curve, "m_Curve");
        transfer.Transfer(m_PreInfinity, "m_PreInfinity");
        transfer.Transfer(m_PostInfinity, "m_PostInfinity");
        if constexpr (TransferFunction::isReading) InvalidateCache();
    }

    mutable Cache cache, clampCache;
    std::vector<Keyframe> m_Curve;  // the keys; after changing them directly, call InvalidateCache
    int32_t m_PreInfinity = InfinityClamp;
    int32_t m_PostInfinity = InfinityClamp;

private:
    static T Cached(const Cache& cache, float time);
    static T Hold(Cache& cache, const Keyframe& key, float from, float to);
    T EvaluateAnew(float time) const;
};

using AnimationCurve = AnimationCurveTpl<float>;
using AnimationCurveVec3 = AnimationCurveTpl<engine::Vec3>;
using AnimationCurveQuaternion = AnimationCurveTpl<engine::Quaternion>;

template <class T>
void EvaluateCache(const typename AnimationCurveTpl<T>::Cache& cache, float time, T& result) {
    const float u = time - cache.time;
    const auto a = std::bit_cast<Parts<T>>(cache.coeff[0]), b = std::bit_cast<Parts<T>>(cache.coeff[1]),
               c = std::bit_cast<Parts<T>>(cache.coeff[2]), d = std::bit_cast<Parts<T>>(cache.coeff[3]);
    Parts<T> parts;
    for (size_t i = 0; i < parts.size(); i++) parts[i] = ((a[i] * u + b[i]) * u + c[i]) * u + d[i];
    result = std::bit_cast<T>(parts);
}

template <class T>
T AnimationCurveTpl<T>::Cached(const Cache& cache, float time) {
    T value;
    EvaluateCache<T>(cache, time, value);
    return value;
}

// Returns the value at `t` on the way from p0 (t = 0, slope m0) to p1 (t = 1, slope m1).
template <class T>
T HermiteInterpolate(float t, const T& p0, const T& m0, const T& m1, const T& p1);

// A part of a value, such as x, is stepped if it keeps the left key's value up to the right key. For such
// parts, SetupStepped makes the cubic constant. HandleSteppedCurve sets `value` to the left key's value.
// HandleSteppedTangent sets `value`, which is a slope there, to infinity.
template <class T>
void SetupStepped(std::array<T, 4>& coeff, const KeyframeTpl<T>& left, const KeyframeTpl<T>& right);
template <class T>
void HandleSteppedCurve(const KeyframeTpl<T>& left, const KeyframeTpl<T>& right, T& value);
template <class T>
void HandleSteppedTangent(const KeyframeTpl<T>& left, const KeyframeTpl<T>& right, T& value);

void ScaleCurveValue(AnimationCurve& curve, float factor);
void OffsetCurveValue(AnimationCurve& curve, float offset);
void ScaleCurveTime(AnimationCurve& curve, float factor);
void OffsetCurveTime(AnimationCurve& curve, float offset);

extern template class AnimationCurveTpl<float>;
extern template class AnimationCurveTpl<engine::Vec3>;
extern template class AnimationCurveTpl<engine::Quaternion>;

}  // namespace KQV
