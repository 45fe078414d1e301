#pragma once
// Curves over the time 0 to 1 as a few cubic pieces, which are quick to evaluate and can be integrated.

#include <array>
#include <cstdint>
#include <utility>

#include "kparticle/curves/AnimationCurve.h"

namespace KQV {

// The cubic ((a·u + b)·u + c)·u + d.
struct CubicPiece {
    float a = 0, b = 0, c = 0, d = 0;

    constexpr float At(float u) const { return ((a * u + b) * u + c) * u + d; }
    constexpr void operator*=(float factor) { a *= factor, b *= factor, c *= factor, d *= factor; }
};

// A range of numbers: the smallest and the largest one.
using FloatRange = std::pair<float, float>;
inline void CalculateMinMax(FloatRange& range, float value) {
    if (value < range.first) range.first = value;
    if (value > range.second) range.second = value;
}

// A curve of two cubic pieces, which is enough for up to three keys.
struct OptimizedPolynomialCurve {
    std::array<CubicPiece, 2> segments;
    float splitTime = 1;
    float integralAtSplit = 0;

    // Builds the pieces from a curve with up to three keys. Returns false for curves with more keys, and for
    // curves with two or three keys that do not run from time 0 to 1.
    bool BuildOptimizedCurve(const AnimationCurve& curve, float scale);

    float Evaluate(float t) const {
        return t <= splitTime ? segments[0].At(t) : segments[1].At(t - splitTime);
    }

    // `Integrate` and `DoubleIntegrate` replace the pieces by their integrals. After that, only the functions
    // named …Integrated, or …DoubleIntegrated, give correct values.
    void Integrate();
    void DoubleIntegrate();
    float EvaluateIntegrated(float t) const;
    float EvaluateDoubleIntegrated(float t) const;
    FloatRange FindMinMaxIntegrated() const;
    FloatRange FindMinMaxDoubleIntegrated() const;
};

// A curve of up to eight cubic pieces over the time 0 to 1.01. Each piece counts time from its own start.
struct PolynomialCurve {
    static constexpr int maxSegments = 8;

    std::array<CubicPiece, maxSegments> segments;
    std::array<float, maxSegments> integrationCache{};        // integral from 0 to each piece's start
    std::array<float, maxSegments> doubleIntegrationCache{};  // double integral from 0 to each piece's start
    std::array<float, maxSegments> segmentEnds{};
    int32_t segmentCount = 0;

    static bool IsValidCurve(const AnimationCurve& curve);
    // Builds the pieces and returns true. If the curve has too many keys, one piece skips the surplus keys
    // and leads to the last key.
    bool BuildCurve(const AnimationCurve& curve, float scale);

    float Evaluate(float t) const;

    void Integrate();
    void DoubleIntegrate();
    float EvaluateIntegrated(float t) const;
    float EvaluateDoubleIntegrated(float t) const;
    FloatRange FindMinMaxIntegrated() const;
    FloatRange FindMinMaxDoubleIntegrated() const;

    float StartOf(int segment) const { return segment > 0 ? segmentEnds[segment - 1] : 0; }

private:
    // Returns the index of the piece at `t`, or segmentCount if `t` is after the last piece.
    int SegmentAt(float t) const;
};
void GenerateIntegrationCache(PolynomialCurve& curve);
void GenerateDoubleIntegrationCache(PolynomialCurve& curve);

// Finds the real roots of a·x³ + b·x² + c·x + d and returns how many there are.
int CubicPolynomialRootsGeneric(float (&roots)[3], double a, double b, double c, double d);

bool IsValidPolynomialCurve(const AnimationCurve& curve);
void ConstrainToPolynomialCurve(AnimationCurve& curve);
bool SetPolynomialCurveToValue(AnimationCurve& curve, OptimizedPolynomialCurve& optimized, float value);
bool SetPolynomialCurveToLinear(AnimationCurve& curve, OptimizedPolynomialCurve& optimized);

}  // namespace KQV
