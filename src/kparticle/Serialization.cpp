/*
 * Holds the number handling of the JSON classes and the lists of what is saved for the settings
 * and for the whole system. `KParticleSystem::Transfer` hands the same transfer object to the
 * settings, the modules and the renderer in turn, and limits values right after each step, when
 * writing as well as when reading. The order of the calls is the layout of the binary format,
 * which stores no names, so moving or adding a field makes older binary data unreadable.
 */
#include "kparticle/Serialization.h"

#include <cmath>
#include <limits>

#include "kparticle/KParticleSystem.h"

namespace KQV {

namespace {

// Stands for infinity, which JSON cannot write: the slopes of stepped keys are infinite. No float reaches
// this number.
constexpr double beyondFloats = 1e39;

}  // namespace

// The fallback is a null value that lives as long as the program, so the returned reference stays
// valid and every kind of read turns it into zero, false or empty.
const rapidjson::Value& JsonRead::Member() const {
    static const rapidjson::Value missing;
    const rapidjson::Value& object = *values_.back();
    if (!object.IsObject()) return missing;
    const auto member =
        object.FindMember(rapidjson::StringRef(name_.data(), static_cast<rapidjson::SizeType>(name_.size())));
    return member != object.MemberEnd() ? member->value : missing;
}

float JsonRead::ToFloat(const rapidjson::Value& value) {
    if (!value.IsNumber()) return 0;
    const double number = value.GetDouble();
    // Numbers beyond the range of floats become infinite: 1e39 reads as infinity and -1e39 as
    // minus infinity, which undoes `WriteFloat`.
    if (std::abs(number) <= std::numeric_limits<float>::max()) return static_cast<float>(number);
    return std::copysign(std::numeric_limits<float>::infinity(),
                         static_cast<float>(std::copysign(1, number)));
}

int64_t JsonRead::ToInteger(const rapidjson::Value& value) {
    if (value.IsInt64()) return value.GetInt64();
    // Fractions are cut towards zero, so 7.9 gives 7 and -7.9 gives -7. The limit lies just below
    // the highest 64-bit integer, which keeps the cast defined.
    if (value.IsDouble() && std::abs(value.GetDouble()) < 9e18)
        return static_cast<int64_t>(value.GetDouble());
    return 0;
}

std::string JsonWrite::Finish() {
    writer_.EndObject();
    return {buffer_.GetString(), buffer_.GetSize()};
}

void JsonWrite::WriteFloat(float value) {
    if (std::isfinite(value))
        writer_.Double(value);
    else
        writer_.Double(std::isnan(value) ? 0 : std::copysign(beyondFloats, value));
}

template <class TransferFunction>
void ParticleSystemReadOnlyState::Transfer(TransferFunction& transfer) {
    // `scalingMode`, `renderScale` and `globalScale` are not listed, so reading the settings
    // leaves them alone.
    transfer.Transfer(lengthInSec, "lengthInSec");
    transfer.Transfer(startDelay, "startDelay");
    transfer.Transfer(speed, "speed");
    transfer.Transfer(randomSeed, "randomSeed");
    transfer.Transfer(looping, "looping");
    transfer.Transfer(prewarm, "prewarm");
    transfer.Transfer(playOnAwake, "playOnAwake");
    transfer.Transfer(moveWithTransform, "moveWithTransform");
}

template <class TransferFunction>
void KParticleSystem::Transfer(TransferFunction& transfer) {
    const auto transferModule = [&transfer](auto& module, const char* name) {
        transfer.Transfer(module, name);
        // Modules without this method are skipped at compile time.
        if constexpr (requires { module.CheckConsistency(); }) module.CheckConsistency();
    };
    readOnlyState.Transfer(transfer);
    readOnlyState.CheckConsistency();
    state.Transfer(transfer);
    transferModule(initialModule, "InitialModule");
    transferModule(shapeModule, "ShapeModule");
    transferModule(emissionModule, "EmissionModule");
    transferModule(sizeModule, "SizeModule");
    transferModule(rotationModule, "RotationModule");
    transferModule(colorModule, "ColorModule");
    transferModule(uvModule, "UVModule");
    transferModule(velocityModule, "VelocityModule");
    transferModule(forceModule, "ForceModule");
    transferModule(externalForcesModule, "ExternalForcesModule");
    transferModule(clampVelocityModule, "ClampVelocityModule");
    transferModule(sizeBySpeedModule, "SizeBySpeedModule");
    transferModule(rotationBySpeedModule, "RotationBySpeedModule");
    transferModule(colorBySpeedModule, "ColorBySpeedModule");
    transferModule(collisionModule, "CollisionModule");
    transferModule(subEmitterModule, "SubEmitterModule");
    transferModule(renderer, "ParticleSystemRenderer");
    // Must follow the renderer's transfer, which supplies the scale.
    readOnlyState.renderScale = renderer.data.m_Scale;
    if constexpr (TransferFunction::isReading && TransferFunction::isJson) state.proceduralBlocked = true;
}

// The template's body is visible only here, so another transfer class needs its own line or it
// will not link.
template void KParticleSystem::Transfer(JsonRead& transfer);
template void KParticleSystem::Transfer(JsonWrite& transfer);
template void KParticleSystem::Transfer(StreamedBinaryRead& transfer);
template void KParticleSystem::Transfer(StreamedBinaryWrite& transfer);

}  // namespace KQV
