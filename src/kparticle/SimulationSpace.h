#pragma once

#include "engine/base/Geometry.h"

namespace KQV {

// Makes the matrix that converts vectors from the space `given` to the space `wanted`: true means the world,
// false the emitter's own space. Returns false if the two spaces are the same. `localToWorld` is the
// emitter's matrix.
bool GetTransformationMatrix(engine::Mat4& matrix, bool wanted, bool given, const engine::Mat4& localToWorld);

// Like GetTransformationMatrix, but also sets `back` to the matrix that converts vectors from `wanted` to
// `given`.
bool GetTransformationMatrices(engine::Mat4& matrix, engine::Mat4& back, bool wanted, bool given,
                               const engine::Mat4& localToWorld);

}  // namespace KQV
