#pragma once

#include "kparticle/Matrix3x3f.h"
#include "kparticle/Rand.h"
#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Three curves, for x, y and z, that together give a vector.
struct AxisCurves {
    const MinMaxCurve &x, &y, &z;

    bool All(auto test) const { return test(x) && test(y) && test(z); }
    bool AreOptimized() const {
        return All([](const MinMaxCurve& curve) { return curve.isOptimized; });
    }

    // Returns the way in which all three curves are evaluated. With EvalPolynomial, a curve with random
    // values always gives its `max` values.
    ParticleSystemCurveEvalMode GetEvalMode() const {
        if (All([](const MinMaxCurve& curve) { return curve.minMaxState == Scalar; })) return EvalScalar;
        if (!AreOptimized()) return EvalCurves;
        return All(IsBetweenTwo) ? EvalPolynomialMinMax : EvalPolynomial;
    }
};

// Returns a random number from 0 to 1 for each axis.
inline engine::Vec3 GetRandomVector(Rand& random) {
    const float x = random.GetFloat(), y = random.GetFloat(), z = random.GetFloat();
    return {x, y, z};
}

template <ParticleSystemCurveEvalMode mode>
engine::Vec3 Evaluate(const AxisCurves& curves, float t, engine::Vec3 random) {
    return {Evaluate<mode>(curves.x, t, random.x), Evaluate<mode>(curves.y, t, random.y),
            Evaluate<mode>(curves.z, t, random.z)};
}

inline engine::Vec3 Evaluate(const AxisCurves& curves, float t, engine::Vec3 random) {
    return {Evaluate(curves.x, t, random.x), Evaluate(curves.y, t, random.y),
            Evaluate(curves.z, t, random.z)};
}

// The x, y and z curves in one of their polynomial forms, so that they can be integrated together.
template <class Forms>
struct AxisForms {
    Forms x, y, z;

    void Integrate() { x.Integrate(), y.Integrate(), z.Integrate(); }
    void DoubleIntegrate() { x.DoubleIntegrate(), y.DoubleIntegrate(), z.DoubleIntegrate(); }
    engine::Vec3 EvaluateIntegrated(float t, engine::Vec3 random) const {
        return {x.EvaluateIntegrated(t, random.x), y.EvaluateIntegrated(t, random.y),
                z.EvaluateIntegrated(t, random.z)};
    }
    engine::Vec3 EvaluateDoubleIntegrated(float t, engine::Vec3 random) const {
        return {x.EvaluateDoubleIntegrated(t, random.x), y.EvaluateDoubleIntegrated(t, random.y),
                z.EvaluateDoubleIntegrated(t, random.z)};
    }
};

// Calls `use` with the faster polynomial forms when all three curves have them, else with the general ones.
template <class Use>
void WithAxisForms(const AxisCurves& curves, Use use) {
    if (curves.AreOptimized()) {
        use(AxisForms<MinMaxOptimizedPolyCurves>{curves.x.polyCurves, curves.y.polyCurves,
                                                 curves.z.polyCurves});
    } else {
        use(AxisForms<MinMaxPolyCurves>{curves.x.BuildPolyCurves(), curves.y.BuildPolyCurves(),
                                        curves.z.BuildPolyCurves()});
    }
}

// Returns the box that particles can reach: the range of each axis times `factor`.
inline engine::AABB GetReach(FloatRange x, FloatRange y, FloatRange z, float factor) {
    return {engine::Vec3(x.first, y.first, z.first) * factor,
            engine::Vec3(x.second, y.second, z.second) * factor};
}

inline void ToLocalSpace(engine::AABB& box, const engine::Mat4& localToWorld) {
    engine::Mat4 worldToLocal;
    InvertMatrix4x4_General3D(localToWorld.m.data(), worldToLocal.m.data());
    TransformAABBSlow(box, worldToLocal, box);
}

}  // namespace KQV
