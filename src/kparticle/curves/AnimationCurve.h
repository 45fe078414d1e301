#pragma once
// Values over time between keys: cubic from key to key, or in steps.

#include <array>
#include <cstdint>
#include <limits>
#include <vector>

#include "engine/base/Geometry.h"

namespace KQV {

// An infinite slope holds the left key's value up to the next key.
template <class T>
struct KeyframeTpl {
    float time = 0;
    T value{};
    T inSlope{}, outSlope{};
    int32_t tag = 0;

    KeyframeTpl() = default;
    KeyframeTpl(float time, const T& value) : time(time), value(value) {}

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer);
};

// What happens outside the keys. Curves keep these codes; scene files use others.
enum CurveInfinity : int32_t { InfinityPingPong, InfinityLoop, InfinityClamp };
int32_t ToInternalInfinity(int32_t code);
int32_t FromInternalInfinity(int32_t internal);

// Keys stand in order of time. Evaluating writes the caches, so a curve belongs to one thread.
template <class T>
class AnimationCurveTpl {
public:
    using Keyframe = KeyframeTpl<T>;

    // The cubic of one segment.
    struct Cache {
        int32_t index = 0;  // of the segment's left key
        float time = std::numeric_limits<float>::infinity();
        float timeEnd = 0;
        std::array<T, 4> coeff{};

        void Invalidate() {
            index = 0;
            time = std::numeric_limits<float>::infinity();
        }
        bool Holds(float at) const { return time <= at && at < timeEnd; }
    };

    T Evaluate(float time) const;
    T EvaluateClamp(float time) const;  // the ends hold, whatever the codes say
    void EvaluateWithoutCache(float time, T& result) const;

    float WrapTime(float time) const;
    void FindIndexForSampling(const Cache& cache, float time, int& left, int& right) const;
    void CalculateCacheData(Cache& cache, int left, int right, float timeOffset) const;

    int AddKey(const Keyframe& key);  // its index; -1 when the time is taken
    void RemoveKeys(size_t first, size_t last);
    void Assign(const Keyframe* first, const Keyframe* last);
    void InvalidateCache();

    std::pair<float, float> GetRange() const;
    int FindIndex(float time) const;  // -1 unless the time lies between the first and the last key
    int FindIndex(const Cache& cache, float time) const;

    // Codes of scene files.
    void SetPreInfinity(int32_t code);
    void SetPostInfinity(int32_t code);
    int32_t GetPreInfinity() const { return FromInternalInfinity(m_PreInfinity); }
    int32_t GetPostInfinity() const { return FromInternalInfinity(m_PostInfinity); }

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer);

    mutable Cache cache, clampCache;
    std::vector<Keyframe> m_Curve;
    int32_t m_PreInfinity = InfinityClamp;
    int32_t m_PostInfinity = InfinityClamp;
};

using AnimationCurve = AnimationCurveTpl<float>;
using AnimationCurveVec3 = AnimationCurveTpl<engine::Vec3>;
using AnimationCurveQuaternion = AnimationCurveTpl<engine::Quaternion>;

template <class T>
void EvaluateCache(const typename AnimationCurveTpl<T>::Cache& cache, float time, T& result);

template <class T>
T HermiteInterpolate(float t, const T& p0, const T& m0, const T& m1, const T& p1);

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

}  // namespace KQV
