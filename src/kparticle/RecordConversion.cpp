/*
 * Copies curves, gradients and bursts field by field between saved records and run-time values.
 * The larger conversions call the smaller ones: a min-max curve converts two animation curves, and
 * each of these converts its keys. Reading does more than copying, since it cuts lists to the room
 * available and brings curves and gradients into a usable state. Writing copies only the keys and
 * bursts that are counted as used, so whatever was cut while reading does not come back.
 */
#include "kparticle/RecordConversion.h"

#include <algorithm>

using namespace engine;

namespace KQV {

// ---- Curves

void TransferKeyframeFromData(KeyframeTpl<float>& key, const KeyframeData& data) {
    key.time = data.time;
    key.value = data.value;
    key.inSlope = data.inSlope;
    key.outSlope = data.outSlope;
    key.tag = data.tag;
}

void TransferKeyframeToData(const KeyframeTpl<float>& key, KeyframeData& data) {
    // The values are matched by position, so their order must be that of the fields in
    // `KeyframeData`.
    data = {key.time, key.value, key.inSlope, key.outSlope, key.tag};
}

void TransferAnimationCurveFromData(AnimationCurve& curve, const AnimationCurveData& data) {
    // Resizing first also drops keys left from an earlier, longer curve.
    curve.m_Curve.resize(data.keys.size());
    for (size_t i = 0; i < data.keys.size(); ++i) TransferKeyframeFromData(curve.m_Curve[i], data.keys[i]);
    curve.SetPreInfinity(data.preInfinity);
    curve.SetPostInfinity(data.postInfinity);
}

void TransferAnimationCurveToData(const AnimationCurve& curve, AnimationCurveData& data) {
    data.keys.resize(curve.m_Curve.size());
    for (size_t i = 0; i < data.keys.size(); ++i) TransferKeyframeToData(curve.m_Curve[i], data.keys[i]);
    data.preInfinity = curve.GetPreInfinity();
    data.postInfinity = curve.GetPostInfinity();
}

void TransferMinMaxCurveFromData(MinMaxCurve& curve, const MinMaxCurveData& data) {
    curve.scalar = data.scalar;
    curve.minMaxState = static_cast<int16_t>(data.minMaxState);
    TransferAnimationCurveFromData(curve.curves.max, data.maxCurve);
    TransferAnimationCurveFromData(curve.curves.min, data.minCurve);
    if (curve.minMaxState == TwoScalars) {
        // The first key of each curve holds one of the two constants. A missing key means 0.
        curve.curves.max.m_Curve.resize(1);
        // Surplus keys go as well: a curve saved with three keys keeps only its first.
        curve.curves.min.m_Curve.resize(1);
    }
    // Comes last, so that it works on the new scalar, state and keys.
    curve.Rebuild();
}

void TransferMinMaxCurveToData(const MinMaxCurve& curve, MinMaxCurveData& data) {
    data.scalar = curve.scalar;
    data.minMaxState = curve.minMaxState;
    TransferAnimationCurveToData(curve.curves.max, data.maxCurve);
    TransferAnimationCurveToData(curve.curves.min, data.minCurve);
}

// ---- Colours

void TransferGradientNEWFromData(GradientNEW& gradient, const GradientNEWData& data) {
    // Colour keys and alpha keys have their own counts and times but share the array `keys`: the
    // colour loop fills red, green and blue, the alpha loop only `a`. The colour loop must run
    // first, because it sets `a` to 0. With three colours and two alphas, `keys[2].a` stays 0 and
    // lies outside the alpha count.
    const size_t colors = std::min<size_t>(data.colorKeys.size(), GradientNEW::maxKeys);
    gradient.m_NumColorKeys = static_cast<uint8_t>(colors);
    for (size_t i = 0; i < colors; ++i) {
        gradient.keys[i] = Color4(data.colorKeys[i].color, 0);
        gradient.colorTimes[i] = data.colorKeys[i].time;
    }
    const size_t alphas = std::min<size_t>(data.alphaKeys.size(), GradientNEW::maxKeys);
    gradient.m_NumAlphaKeys = static_cast<uint8_t>(alphas);
    for (size_t i = 0; i < alphas; ++i) {
        gradient.keys[i].a = static_cast<uint8_t>(data.alphaKeys[i].alpha);
        gradient.alphaTimes[i] = data.alphaKeys[i].time;
    }
    // Both loops are done by now, so the single key already has its final colour and alpha.
    if (colors == 1) gradient.ValidateColorKeys();
    if (alphas == 1) gradient.ValidateAlphaKeys();
}

void TransferGradientNEWToData(const GradientNEW& gradient, GradientNEWData& data) {
    data.colorKeys.clear();
    for (size_t i = 0; i < gradient.m_NumColorKeys; ++i) {
        // The alpha of this entry is left out here, because it belongs to the alpha key of the
        // same index, which may have another time.
        const Color4 color = gradient.keys[i];
        data.colorKeys.push_back({gradient.colorTimes[i], {color.r, color.g, color.b}});
    }
    data.alphaKeys.clear();
    for (size_t i = 0; i < gradient.m_NumAlphaKeys; ++i)
        data.alphaKeys.push_back({gradient.alphaTimes[i], gradient.keys[i].a});
}

void TransferMinMaxGradientFromData(MinMaxGradient& gradient, const MinMaxGradientData& data) {
    // The colours and gradients below are copied whatever the state is, so those not in use
    // survive loading and saving too.
    gradient.minMaxState = static_cast<int16_t>(data.minMaxState);
    gradient.minColor = data.minColor;
    gradient.maxColor = data.maxColor;
    TransferGradientNEWFromData(gradient.minGradient, data.minGradient);
    TransferGradientNEWFromData(gradient.maxGradient, data.maxGradient);
}

void TransferMinMaxGradientToData(const MinMaxGradient& gradient, MinMaxGradientData& data) {
    data.minMaxState = gradient.minMaxState;
    data.minColor = gradient.minColor;
    data.maxColor = gradient.maxColor;
    TransferGradientNEWToData(gradient.minGradient, data.minGradient);
    TransferGradientNEWToData(gradient.maxGradient, data.maxGradient);
}

// ---- Bursts

void TransferEmissionFromData(ParticleSystemEmissionData& emission, const EmissionData& data) {
    // Five saved bursts give a count of 4. Entries from the count onwards keep their old values,
    // so readers must stop at `m_BurstCount`.
    const size_t count = std::min<size_t>(data.bursts.size(), ParticleSystemEmissionData::maxBursts);
    emission.m_BurstCount = static_cast<uint8_t>(count);
    for (size_t i = 0; i < count; ++i) {
        emission.burstTimes[i] = data.bursts[i].time;
        emission.burstParticleCounts[i] = data.bursts[i].count;
    }
}

void TransferEmissionToData(const ParticleSystemEmissionData& emission, EmissionData& data) {
    data.bursts.clear();
    for (size_t i = 0; i < emission.m_BurstCount; ++i)
        data.bursts.push_back({emission.burstTimes[i], emission.burstParticleCounts[i]});
}

}  // namespace KQV
