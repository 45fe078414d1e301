#pragma once
// Between the spaces that settings and particles live in.

#include "engine/base/Geometry.h"

namespace KQV {

// Whether a vector given in world space (`given`) or not must be converted for particles in world space
// (`wanted`) or not, and the matrix that does it. `localToWorld` is the emitter's.
bool GetTransformationMatrix(engine::Mat4& matrix, bool wanted, bool given, const engine::Mat4& localToWorld);

// The same with the way back.
bool GetTransformationMatrices(engine::Mat4& matrix, engine::Mat4& back, bool wanted, bool given,
                               const engine::Mat4& localToWorld);

}  // namespace KQV
