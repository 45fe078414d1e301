/*
 * Turns keyed curves into cubic pieces, evaluates and integrates them, and finds the ranges of the
 * integrals. Both forms keep an integral as cubics that still have to be multiplied by the time
 * since the piece began, or by its square, plus what had accumulated when the piece started.
 * Integrating overwrites the pieces, so a form is built, integrated once, singly or doubly, and
 * then only read through the matching functions. The root finder supplies the turning points for
 * the ranges of single integrals.
 */
#include "kparticle/curves/PolynomialCurve.h"

#include <algorithm>
#include <cmath>

namespace KQV {

namespace {

// The two keys need not be neighbours: BuildCurve also joins keys with others between them.
CubicPiece segmentCubic(const AnimationCurve& curve, int lhs, int rhs) {
    AnimationCurve::Cache segment;
    curve.CalculateCacheData(segment, lhs, rhs, 0);
    return {segment.coeff[0], segment.coeff[1], segment.coeff[2], segment.coeff[3]};
}

bool runsFromZeroToOne(const AnimationCurve& curve) {
    const auto [first, last] = curve.GetRange();
    return std::abs(first) < 0.0001f && std::abs(last - 1) < 0.0001f;
}

// Returns the integral of a piece, divided by the time since the piece began, so that the result is a cubic
// again. doubleIntegrated returns the double integral, divided by the square of that time.
CubicPiece integrated(const CubicPiece& p) {
    // For a constant 3, d stays 3, and the caller's multiplication by a time of 0.5 gives the
    // integral 1.5.
    return {p.a / 4, p.b / 3, p.c / 2, p.d};
}
CubicPiece doubleIntegrated(const CubicPiece& p) {
    // Integrating u³ twice divides by 4 and then 5, hence 20; the lower powers give 3·4, 2·3 and
    // 1·2.
    return {p.a / 20, p.b / 12, p.c / 6, p.d / 2};
}

// Widens the range to the values of the integral within one piece. The integral has its turning points where
// the curve itself is 0.
template <class IntegratedCurve>
void foldIntegratedPiece(const IntegratedCurve& curve, const CubicPiece& piece, float start, float end,
                         FloatRange& range) {
    float roots[3];
    // The piece is already integrated, so the factors 4, 3 and 2 undo the divisions and restore
    // the original curve, whose zeros are wanted. The start is not folded in here: it is the end
    // of the piece before, or the 0 with which the callers begin the range.
    const int count =
        CubicPolynomialRootsGeneric(roots, 4.0 * piece.a, 3.0 * piece.b, 2.0 * piece.c, piece.d);
    for (int i = 0; i < count; i++)
        if (roots[i] >= 0 && start + roots[i] < end)
            CalculateMinMax(range, curve.EvaluateIntegrated(start + roots[i]));
    CalculateMinMax(range, curve.EvaluateIntegrated(end));
}

template <class IntegratedCurve>
FloatRange sampleDoubleIntegrated(const IntegratedCurve& curve) {
    FloatRange range = {0, 0};
    float t = 0;
    // Samples the times 0.05 to about 1; the 0 in the range stands for time 0. An extreme between
    // two samples is not seen, so the result is approximate.
    for (int i = 0; i < 20; i++) CalculateMinMax(range, curve.EvaluateDoubleIntegrated(t += 0.05f));
    return range;
}

}  // namespace

bool OptimizedPolynomialCurve::BuildOptimizedCurve(const AnimationCurve& curve, float scale) {
    const size_t count = curve.m_Curve.size();
    // Rejects before changing anything, so the previous pieces survive a false result. No keys at
    // all are accepted and give a curve of 0.
    if (count > 3 || (count >= 2 && !runsFromZeroToOne(curve))) return false;
    splitTime = 1;
    segments = {};
    if (count == 1) segments[0].d = segments[1].d = curve.m_Curve[0].value;
    if (count >= 2) segments[0] = segments[1] = segmentCubic(curve, 0, 1);
    if (count == 3) {
        segments[1] = segmentCubic(curve, 1, 2);
        splitTime = curve.m_Curve[1].time;
    }
    for (CubicPiece& segment : segments) segment *= scale;
    return true;
}

void OptimizedPolynomialCurve::Integrate() {
    for (CubicPiece& segment : segments) segment = integrated(segment);
}

float OptimizedPolynomialCurve::EvaluateIntegrated(float t) const {
    // Up to the split, `after` is 0; later, `before` stays at the split and contributes the whole
    // first integral. For a constant 2 split at 0.5, time 0.75 gives 0.5 * 2 + 0.25 * 2 = 1.5.
    const float before = std::min(t, splitTime), after = std::max(t - splitTime, 0.f);
    return before * segments[0].At(before) + after * segments[1].At(after);
}

void OptimizedPolynomialCurve::DoubleIntegrate() {
    // Must come before the loop, which overwrites the piece that this integral is taken from.
    integralAtSplit = splitTime * integrated(segments[0]).At(splitTime);
    for (CubicPiece& segment : segments) segment = doubleIntegrated(segment);
}

float OptimizedPolynomialCurve::EvaluateDoubleIntegrated(float t) const {
    const float before = std::min(t, splitTime), after = std::max(t - splitTime, 0.f);
    // Past the split, the integral reached there keeps adding up linearly, hence the last term.
    return before * before * segments[0].At(before) + after * after * segments[1].At(after) +
           integralAtSplit * after;
}

FloatRange OptimizedPolynomialCurve::FindMinMaxIntegrated() const {
    FloatRange range = {0, 0};
    foldIntegratedPiece(*this, segments[0], 0, splitTime, range);
    foldIntegratedPiece(*this, segments[1], splitTime, 1, range);
    return range;
}

FloatRange OptimizedPolynomialCurve::FindMinMaxDoubleIntegrated() const {
    return sampleDoubleIntegrated(*this);
}

bool PolynomialCurve::IsValidCurve(const AnimationCurve& curve) {
    const auto& keys = curve.m_Curve;
    if (keys.empty()) return true;
    // n keys make n - 1 pieces, plus a constant one before a first key not at 0 and one after a
    // last key not at 1. Nine keys from 0 to 1 need 8 pieces and fit; eight keys from 0.1 to 0.9
    // need 9 and do not.
    return static_cast<int>(keys.size()) - (keys.front().time == 0) + (keys.back().time != 1) <= maxSegments;
}

bool PolynomialCurve::BuildCurve(const AnimationCurve& curve, float scale) {
    *this = {};
    const auto& keys = curve.m_Curve;
    const int last = static_cast<int>(keys.size()) - 1;
    const auto add = [this](const CubicPiece& cubic, float end) {
        segments[segmentCount] = cubic;
        segmentEnds[segmentCount++] = end;
    };
    // The end 0 here and in the other final pieces is only a filler, replaced below.
    if (last < 0) add({}, 0);
    if (last == 0) add({.d = keys[0].value}, 0);
    if (last > 0) {
        const bool holdsAfter = keys[last].time != 1;
        if (keys[0].time != 0) add({.d = keys[0].value}, keys[0].time);
        for (int i = 0; i < last;) {
            // True when one place is left for a cubic, keeping another free for the constant end
            // if needed. With ten keys from 0 to 1, seven pieces reach key 7, and the eighth goes
            // from there straight to key 9.
            const bool lastRoom = segmentCount == maxSegments - 1 - holdsAfter;
            const int next = lastRoom ? last : i + 1;
            add(segmentCubic(curve, i, next), keys[next].time);
            i = next;
        }
        if (holdsAfter) add({.d = keys[last].value}, 0);
    }
    // Ending past 1 keeps time 1 inside the last piece even after small rounding errors.
    segmentEnds[segmentCount - 1] = 1.01f;
    for (CubicPiece& segment : segments) segment *= scale;
    return true;
}

// A time equal to an end belongs to the earlier piece. The negated test also sends NaN past all
// pieces, to segmentCount, which callers must check before indexing.
int PolynomialCurve::SegmentAt(float t) const {
    int segment = 0;
    while (segment < segmentCount && !(segmentEnds[segment] >= t)) segment++;
    return segment;
}

float PolynomialCurve::Evaluate(float t) const {
    const int i = SegmentAt(t);
    return i < segmentCount ? segments[i].At(t - StartOf(i)) : 1;
}

void GenerateIntegrationCache(PolynomialCurve& curve) {
    curve.integrationCache[0] = 0;
    for (int i = 0; i + 1 < curve.segmentCount; i++) {
        const float length = curve.segmentEnds[i] - curve.StartOf(i);
        curve.integrationCache[i + 1] =
            curve.integrationCache[i] + length * integrated(curve.segments[i]).At(length);
    }
}

void PolynomialCurve::Integrate() {
    GenerateIntegrationCache(*this);
    for (CubicPiece& segment : segments) segment = integrated(segment);
}

float PolynomialCurve::EvaluateIntegrated(float t) const {
    const int i = SegmentAt(t);
    if (i == segmentCount) return 1;
    const float u = t - StartOf(i);
    return u * segments[i].At(u) + integrationCache[i];
}

// Needs the opposite state: pieces already doubly integrated, and integrationCache already filled.
void GenerateDoubleIntegrationCache(PolynomialCurve& curve) {
    curve.doubleIntegrationCache[0] = 0;
    for (int i = 0; i + 1 < curve.segmentCount; i++) {
        const float length = std::max(0.f, curve.segmentEnds[i] - curve.StartOf(i));
        curve.doubleIntegrationCache[i + 1] = curve.doubleIntegrationCache[i] +
                                              length * length * curve.segments[i].At(length) +
                                              length * curve.integrationCache[i];
    }
}

// The order matters: the first cache reads the original pieces, the second reads the replaced
// ones.
void PolynomialCurve::DoubleIntegrate() {
    GenerateIntegrationCache(*this);
    for (CubicPiece& segment : segments) segment = doubleIntegrated(segment);
    GenerateDoubleIntegrationCache(*this);
}

float PolynomialCurve::EvaluateDoubleIntegrated(float t) const {
    const int i = SegmentAt(t);
    if (i == segmentCount) return 1;
    const float u = t - StartOf(i);
    // For a constant 2 with a piece starting at 0.5, time 1 gives 0.25 * 1 + 0.5 * 1 + 0.25 = 1.
    return u * u * segments[i].At(u) + u * integrationCache[i] + doubleIntegrationCache[i];
}

FloatRange PolynomialCurve::FindMinMaxIntegrated() const {
    FloatRange range = {0, 0};
    for (int i = 0; i < segmentCount; i++)
        foldIntegratedPiece(*this, segments[i], StartOf(i), std::min(segmentEnds[i], 1.f), range);
    return range;
}

FloatRange PolynomialCurve::FindMinMaxDoubleIntegrated() const {
    return sampleDoubleIntegrated(*this);
}

int CubicPolynomialRootsGeneric(float (&roots)[3], double a, double b, double c, double d) {
    // A tiny leading factor would blow up the divisions below, so the equation is solved as a
    // quadratic, or as a linear one. A constant reports no roots, even if it is 0.
    if (std::abs(a) < static_cast<double>(0.0001f)) {
        const float A = b, B = c, C = d;
        if (std::abs(A) < 0.00001f) {
            if (!(std::abs(B) > 0.00001f)) return 0;
            roots[0] = -C / B;
            return 1;
        }
        const float discriminant = B * B - 4 * A * C;
        if (discriminant < 0) return 0;
        roots[0] = (std::sqrt(discriminant) - B) * (0.5f / A);
        roots[1] = (-std::sqrt(discriminant) - B) * (0.5f / A);
        return 2;
    }

    // Finds one real root directly. Of two equivalent formulas, the one that loses no digits is used.
    const double r = b / a / 3, q = r * r * r - r * (c / a) / 2 + d / a / 2, p = c / a / 3 - r * r;
    // Shifting x by r leaves y³ + 3p·y + 2q = 0. For x³ - 6x² + 11x - 6, r is -2, q is 0 and p is
    // -1/3, so this is negative: there are three real roots, and the cosine branch finds 3.
    const double discriminant = q * q + p * p * p;
    if (discriminant >= 0) {
        // copysign makes both terms add up instead of cancelling. v is 0 only when p and q vanish,
        // and then the root is -r.
        const double v = std::cbrt(-q - std::copysign(std::sqrt(discriminant), q));
        roots[0] = (v != 0 ? v - p / v : 0) - r;
    } else {
        // A negative discriminant means p < 0, so m and k are positive. The clamp keeps rounding
        // from pushing acos out of its domain.
        const double m = std::sqrt(-p * p * p), k = std::cbrt(m);
        roots[0] = (k - p / k) * std::cos(std::acos(std::clamp(-q / m, -1.0, 1.0)) / 3) - r;
    }

    // The other roots are those of the quadratic that remains when the first root is divided out.
    const double x = roots[0];
    // In the example above, x = 3 leaves x² - 3x + 2, which gives the roots 2 and 1.
    const float A = a, B = a * x + b, C = a * x * x + b * x + c;
    const float rest = B * B - 4 * A * C;
    if (rest < 0) return 1;
    roots[1] = (std::sqrt(rest) - B) * (0.5f / A);
    roots[2] = (-std::sqrt(rest) - B) * (0.5f / A);
    return 3;
}

// Accepts the same curves as BuildOptimizedCurve, without building anything.
bool IsValidPolynomialCurve(const AnimationCurve& curve) {
    return curve.m_Curve.size() < 2 || (curve.m_Curve.size() < 4 && runsFromZeroToOne(curve));
}

void ConstrainToPolynomialCurve(AnimationCurve& curve) {
    auto& keys = curve.m_Curve;
    // Keys after the third are dropped, then the outer ones are moved: times 0.1, 0.3, 0.5, 0.9
    // become 0, 0.3, 1. The keys are edited directly, so the curve's cache must be invalidated
    // afterwards.
    if (keys.size() > 3) keys.resize(3);
    if (keys.size() >= 2) keys.front().time = 0, keys.back().time = 1;
    curve.InvalidateCache();
}

bool SetPolynomialCurveToValue(AnimationCurve& curve, OptimizedPolynomialCurve& optimized, float value) {
    const AnimationCurve::Keyframe keys[] = {{0, value}, {1, value}};
    curve.Assign(keys, keys + 2);
    return optimized.BuildOptimizedCurve(curve, 1);
}

bool SetPolynomialCurveToLinear(AnimationCurve& curve, OptimizedPolynomialCurve& optimized) {
    AnimationCurve::Keyframe keys[] = {{0, 0}, {1, 1}};
    // The slopes match the rise of 1 over a time of 1, which keeps the segment straight.
    keys[0].outSlope = keys[1].inSlope = 1;
    curve.Assign(keys, keys + 2);
    return optimized.BuildOptimizedCurve(curve, 1);
}

}  // namespace KQV
