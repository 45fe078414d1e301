#pragma once

#include "engine/base/Geometry.h"
#include "engine/drawing/GLOwner.h"
#include "engine/drawing/GLProgramState.h"

// A shader that turns a picture into shades of grey by a weight for each colour.
class CompoBasicColorScale : private engine::GLOwner {
public:
    CompoBasicColorScale();

    // Returns the program with the present weights, for sprites. Null when the program does not compile.
    engine::GLProgramState* state() const;

    // Sets the shader program, its weights and the blending for what is drawn next. For code that draws
    // without sprites.
    void use() const;

    engine::Vec3 scale;  // weights of red, green and blue

private:
    void restore(const engine::GLMaker& make) override;

    engine::RefPtr<engine::GLProgram> program;  // the shader program; null when it does not compile
    unsigned programHandle = 0;
    int scaleLocation = -1;
};
