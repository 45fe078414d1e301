#pragma once
// Converts between the plain records of scene files and the values that particle systems work with.

#include "kparticle/ParticleRecords.h"
#include "kparticle/curves/Gradient.h"
#include "kparticle/modules/EmissionData.h"

namespace KQV {

void TransferKeyframeFromData(KeyframeTpl<float>& key, const KeyframeData& data);
void TransferKeyframeToData(const KeyframeTpl<float>& key, KeyframeData& data);
void TransferAnimationCurveFromData(AnimationCurve& curve, const AnimationCurveData& data);
void TransferAnimationCurveToData(const AnimationCurve& curve, AnimationCurveData& data);
void TransferMinMaxCurveFromData(MinMaxCurve& curve, const MinMaxCurveData& data);
void TransferMinMaxCurveToData(const MinMaxCurve& curve, MinMaxCurveData& data);

void TransferGradientNEWFromData(GradientNEW& gradient, const GradientNEWData& data);
void TransferGradientNEWToData(const GradientNEW& gradient, GradientNEWData& data);
void TransferMinMaxGradientFromData(MinMaxGradient& gradient, const MinMaxGradientData& data);
void TransferMinMaxGradientToData(const MinMaxGradient& gradient, MinMaxGradientData& data);

// Copies the bursts, but at most the first four.
void TransferEmissionFromData(ParticleSystemEmissionData& emission, const EmissionData& data);
void TransferEmissionToData(const ParticleSystemEmissionData& emission, EmissionData& data);

}  // namespace KQV
