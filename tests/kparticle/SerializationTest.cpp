/*
 * Sends values through the JSON and the binary writer and back through the matching reader, to see
 * that both forms keep the same state. The small templates make the round trip for single values,
 * and makeCurve() and expectCurve() give and check a curve that differs from a new one. Further
 * tests read incomplete JSON and cut bytes. The last one does the same for a whole system, whose
 * Transfer() reads or writes depending on the object it is given.
 */
#include "kparticle/Serialization.h"

#include <gtest/gtest.h>

#include "kparticle/KParticleSystem.h"

using namespace KQV;

namespace {

template <class T>
std::string toJson(T value) {
    JsonWrite json;
    json.Transfer(value, "value", 0);
    return json.Finish();
}

template <class T>
T fromJson(const std::string& text) {
    rapidjson::Document document;
    document.Parse(text.c_str());
    EXPECT_FALSE(document.HasParseError()) << text;
    T value;
    JsonRead(document).Transfer(value, "value", 0);
    return value;
}

template <class T>
std::vector<uint8_t> toBytes(T value) {
    StreamedBinaryWrite bytes;
    bytes.Transfer(value, "", 0);
    return bytes.bytes;
}

// The reader has to stop exactly at the last byte, so a field that is written but not read is
// noticed, as is the reverse.
template <class T>
T fromBytes(const std::vector<uint8_t>& bytes) {
    T value;
    StreamedBinaryRead reader(bytes.data(), bytes.size());
    reader.Transfer(value, "", 0);
    EXPECT_FALSE(reader.HasPassedEnd());
    EXPECT_EQ(reader.GetPosition(), bytes.size());
    return value;
}

MinMaxCurve makeCurve() {
    MinMaxCurve curve;
    curve.scalar = 2.5f;
    curve.minMaxState = TwoCurves;
    // A new curve has a key at either end, so the one at 0.5 lands at index 1.
    curve.curves.min.AddKey({0.5f, 7});
    // JSON has no number for infinity, so this slope shows whether the text form can carry it.
    curve.curves.min.m_Curve[1].outSlope = infinity;
    curve.curves.max.SetPreInfinity(4);
    // Comes last, after the keys and the infinity mode are set.
    curve.Rebuild();
    return curve;
}

void expectCurve(const MinMaxCurve& curve) {
    EXPECT_EQ(curve.scalar, 2.5f);
    EXPECT_EQ(curve.minMaxState, TwoCurves);
    EXPECT_TRUE(curve.isOptimized);
    EXPECT_EQ(curve.curves.max.m_PreInfinity, InfinityPingPong);
    EXPECT_EQ(curve.curves.max.m_PostInfinity, InfinityClamp);
    // Ends the check here if keys are missing, before index 1 is read.
    ASSERT_EQ(curve.curves.min.m_Curve.size(), 3u);
    EXPECT_EQ(curve.curves.min.m_Curve[1].value, 7);
    EXPECT_EQ(curve.curves.min.m_Curve[1].outSlope, infinity);
}

}  // namespace

TEST(Serialization, KeepsCurves) {
    expectCurve(fromJson<MinMaxCurve>(toJson(makeCurve())));
    EXPECT_EQ(toBytes(makeCurve()).size(), 118u);
    expectCurve(fromBytes<MinMaxCurve>(toBytes(makeCurve())));
    EXPECT_EQ(toJson(AnimationCurve()), R"({"value":{"m_Curve":[],"m_PreInfinity":2,"m_PostInfinity":2}})");
}

TEST(Serialization, KeepsGradients) {
    GradientNEW gradient;
    // The alpha of 4 belongs to this key only. At time 1 the single colour key still gives 1, 2,
    // 3, but alpha has a course of its own and arrives at 255.
    gradient.keys[0] = {1, 2, 3, 4};
    gradient.m_NumColorKeys = 1;
    EXPECT_EQ(toBytes(gradient).size(), 66u);
    EXPECT_EQ(toBytes(MinMaxGradient()).size(), 142u);
    EXPECT_EQ(fromBytes<GradientNEW>(toBytes(gradient)).m_NumColorKeys, 1);
    // Bytes keep the count of one key, as checked above; only the way through JSON makes it two.
    const auto read = fromJson<GradientNEW>(toJson(gradient));  // completed to two keys
    EXPECT_EQ(read.m_NumColorKeys, 2);
    EXPECT_EQ(read.Evaluate(1), engine::Color4(1, 2, 3, 255));
}

// Absent fields become zero, and so do those of the wrong kind: minCurve is a number here and
// comes out without keys, though a new curve has two. A number is no bool, so 1 reads as false.
// Whole numbers that are too large wrap: 258 - 256 is 2.
TEST(Serialization, ReadsWhatIsMissingAsZero) {
    const auto curve = fromJson<MinMaxCurve>(
        R"({"value": {"maxCurve": {"m_Curve": [{"data": {"time": 0, "value": 1}}]}, "minCurve": 5}})");
    EXPECT_EQ(curve.scalar, 0);
    EXPECT_EQ(curve.minMaxState, Scalar);
    ASSERT_EQ(curve.curves.max.m_Curve.size(), 1u);
    EXPECT_EQ(curve.curves.max.m_Curve[0].value, 1);
    EXPECT_TRUE(curve.curves.min.m_Curve.empty());
    EXPECT_FALSE(fromJson<bool>(R"({"value": 1})"));
    EXPECT_EQ(fromJson<uint8_t>(R"({"value": 258})"), 2);
}

TEST(Serialization, NoticesCutBytes) {
    const std::vector<uint8_t> bytes = toBytes(makeCurve());
    // Tries every shorter length, from no bytes at all to one too few, so that a cut inside any
    // field must be noticed.
    for (size_t size = 0; size < bytes.size(); size++) {
        MinMaxCurve curve;
        StreamedBinaryRead reader(bytes.data(), size);
        reader.Transfer(curve, "", 0);
        EXPECT_TRUE(reader.HasPassedEnd());
    }
}

TEST(Serialization, KeepsWholeSystems) {
    const auto change = [](KParticleSystem& system) {
        // Above the largest signed 32-bit number, so a detour through int would turn it negative.
        system.readOnlyState.randomSeed = 4000000000u;
        system.readOnlyState.looping = false;
        system.initialModule.startSpeed = makeCurve();
        system.emissionModule.data.burstParticleCounts[3] = 77;
        system.clampVelocityModule.drag.scalar = 0.25f;
        system.colorBySpeedModule.range = {2, 3};
        system.subEmitterModule.subEmitterType = Death;
        system.collisionModule.enabled = true;
        // Set at the renderer but checked as renderScale in the read-only state, so reading must
        // also pass the value on.
        system.renderer.data.m_Scale = 3;
    };
    const auto check = [](const KParticleSystem& system) {
        EXPECT_EQ(system.readOnlyState.randomSeed, 4000000000u);
        EXPECT_FALSE(system.readOnlyState.looping);
        expectCurve(system.initialModule.startSpeed);
        EXPECT_EQ(system.emissionModule.data.burstParticleCounts[3], 77);
        EXPECT_EQ(system.clampVelocityModule.drag.scalar, 0.25f);
        EXPECT_EQ(system.colorBySpeedModule.range, engine::Vec2(2, 3));
        EXPECT_EQ(system.subEmitterModule.subEmitterType, Death);
        EXPECT_TRUE(system.collisionModule.enabled);
        EXPECT_EQ(system.readOnlyState.renderScale, 3);
    };
    engine::RefPtr<KParticleSystem> original = KParticleSystem::create(), copy = KParticleSystem::create();
    change(*original);

    JsonWrite json;
    original->Transfer(json);
    const std::string text = json.Finish();
    // Pins the order of the first fields and that the seed is written without a sign.
    EXPECT_TRUE(
        text.starts_with(R"({"lengthInSec":5.0,"startDelay":0.0,"speed":1.0,"randomSeed":4000000000,)"));
    EXPECT_NE(text.find(R"("CollisionModule":{"enabled":true,"TODO: CollisionModule::Transfer":true})"),
              std::string::npos);
    rapidjson::Document document;
    document.Parse(text.c_str());
    JsonRead jsonReader(document);
    copy->Transfer(jsonReader);
    check(*copy);
    EXPECT_TRUE(copy->state.proceduralBlocked);

    // A fresh system, or the values read from JSON would satisfy the second check as well.
    copy = KParticleSystem::create();
    StreamedBinaryWrite bytes;
    original->Transfer(bytes);
    StreamedBinaryRead bytesReader(bytes.bytes.data(), bytes.bytes.size());
    copy->Transfer(bytesReader);
    EXPECT_EQ(bytesReader.GetPosition(), bytes.bytes.size());
    check(*copy);
}
