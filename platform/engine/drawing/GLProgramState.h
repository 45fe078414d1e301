#pragma once

#include <array>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/drawing/ChangeNumber.h"
#include "engine/drawing/GLProgram.h"
#include "engine/drawing/Texture.h"

namespace engine {

// A GL program and the values of its uniforms: what a node is drawn with. The values are read when the frame
// is drawn: if a uniform is set several times in a frame, its last value counts for everything that is drawn
// with this state. Names that the program does not have are ignored.
class GLProgramState : public Ref {
public:
    // Makes a new state, which is not shared. Returns null for a null program.
    static GLProgramState* create(GLProgram* program) { return createObject<GLProgramState>(program); }

    // Returns the shared state of a program: all callers get the same object.
    static GLProgramState* getShared(GLProgram* program);

    // Returns the shared state of the program that sprites use. Returns null without a GL context.
    static GLProgramState* getStock();

    bool init(GLProgram* program);

    // Returns a new state with the same program and values.
    GLProgramState* clone() const;

    GLProgram* getProgram() const { return program_; }

    void setUniformFloat(const std::string& name, float value) { set(name, value); }
    void setUniformVec2(const std::string& name, Vec2 value) { set(name, value); }
    void setUniformVec3(const std::string& name, Vec3 value) { set(name, value); }
    void setUniformVec4(const std::string& name, const std::array<float, 4>& value) { set(name, value); }
    void setUniformMat4(const std::string& name, const Mat4& value) { set(name, value); }
    void setUniformTexture(const std::string& name, Texture* texture) {  // retains the texture
        set(name, RefPtr<Texture>(texture));
    }

    // Lets the engine keep a uniform up to date. `value` tells what the uniform shall hold: "projection",
    // "modelView", "modelViewProjection" or "frameDelta". Other texts are ignored.
    void bindUniform(const std::string& name, const std::string& value);

    // Returns a number that grows whenever the program, a value or a texture changes. If a uniform is bound
    // to "frameDelta", the number grows at each call.
    uint64_t getLastChange() const;

    // Hands program, uniforms, textures (on units 1 and up) and attribute slots to GL for the next drawing.
    void apply(const Mat4& modelView);

    // `applyUniforms` hands only the uniforms to GL, `applyTextures` only the textures. The program must be
    // in use.
    void applyUniforms(const Mat4& modelView = Mat4());
    void applyTextures();

private:
    enum class Builtin { Projection, ModelView, ModelViewProjection, FrameDelta };
    using Content = std::variant<float, Vec2, Vec3, std::array<float, 4>, Mat4, RefPtr<Texture>, Builtin>;
    struct Uniform {
        std::string name;
        int location;
        Content content;
    };

    void set(const std::string& name, Content content);
    void findLocations();
    void applyValue(const Uniform& uniform, const Mat4& modelView) const;

    RefPtr<GLProgram> program_;
    uint64_t knownProgram_ = 0;  // the program's `getLastChange` when the locations were looked up
    std::vector<Uniform> uniforms_;
    uint64_t lastChange_ = nextChangeNumber();
};

}  // namespace engine
