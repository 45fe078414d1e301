#pragma once
// Converts vectors between the emitter's space and the world.

#include "engine/base/Geometry.h"

namespace KQV {

// Gives the matrix that converts vectors from one space to another, and returns false when both are the same.
// `given` says whether the vectors are in the world, `wanted` whether they are needed there; false means the
// emitter's space. `localToWorld` is the emitter's matrix.
bool GetTransformationMatrix(engine::Mat4& matrix, bool wanted, bool given, const engine::Mat4& localToWorld);

// Like GetTransformationMatrix, and also gives the matrix for the opposite direction, `back`.
bool GetTransformationMatrices(engine::Mat4& matrix, engine::Mat4& back, bool wanted, bool given,
                               const engine::Mat4& localToWorld);

}  // namespace KQV
