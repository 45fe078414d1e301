/*
 * Turns a pair of shader texts into a linked GL program, and does so again for each new context.
 * `init` assembles and stores the full texts; the GL work happens in `restore`, which GLOwner runs
 * through `ensure`. From there control passes through compiling and linking to `updateUniforms`,
 * which refreshes the known locations and the attribute mask. A handle of 0 means that there is no
 * usable program.
 */
#include "engine/drawing/GLProgram.h"

#include <sstream>
#include <utility>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FileUtils.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

constexpr unsigned attributeSlots = 8;  // slots for attributes; every OpenGL ES 2 context has at least 8

// Uniforms that every shader text begins with. Both shaders must declare them with the same precision.
const char* const builtinUniforms = R"(
#if defined(GL_ES) && !defined(GL_FRAGMENT_PRECISION_HIGH)
#define BEST_PRECISION mediump
#else
#define BEST_PRECISION highp
#endif
uniform BEST_PRECISION mat4 u_projection;
uniform BEST_PRECISION mat4 u_modelView;
uniform BEST_PRECISION mat4 u_mvp;
uniform sampler2D u_texture;
#line 1
)";

// Splits the list at each ";" and skips pieces that hold only blanks, so an empty list or a
// trailing ";" adds nothing. "LIGHT;COLORS 3" becomes the lines "#define LIGHT" and "#define
// COLORS 3".
std::string definitionLines(const std::string& definitions) {
    std::istringstream stream(definitions);
    std::string lines;
    for (std::string definition; std::getline(stream, definition, ';');) {
        if (definition.find_first_not_of(" \t\r\n") != std::string::npos)
            lines += "#define " + definition + "\n";
    }
    return lines;
}

// Returns the GL name of the shader, or 0 when the text does not compile.
unsigned compile(GLenum kind, const std::string& text) {
    const char* const source = text.c_str();
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;

    char words[1024] = "";
    glGetShaderInfoLog(shader, sizeof words, nullptr, words);
    logOnce(std::string(kind == GL_VERTEX_SHADER ? "Vertex" : "Fragment") +
            " shader does not compile: " + words);
    glDeleteShader(shader);
    return 0;
}

}  // namespace

const char* const GLProgram::vertexText = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
void main() {
    gl_Position = u_mvp * a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
}
)";

const char* const GLProgram::vertexTextNoModelView = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
void main() {
    gl_Position = u_projection * a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
}
)";

const char* const GLProgram::fragmentText = R"(
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
void main() {
    gl_FragColor = texture2D(u_texture, v_texCoord) * v_color;
}
)";

GLProgram* GLProgram::createFromFiles(const std::string& vertexFile, const std::string& fragmentFile,
                                      const std::string& definitions) {
    for (const std::string& file : {vertexFile, fragmentFile}) {
        if (FileUtils::getInstance()->fileExists(file)) continue;
        logOnce("There is no shader file " + file);
        return nullptr;
    }
    return createObject<GLProgram>(FileUtils::getInstance()->readText(vertexFile),
                                   FileUtils::getInstance()->readText(fragmentFile), definitions);
}

GLProgram::~GLProgram() {
    if (ownsNames()) glDeleteProgram(handle_);
}

bool GLProgram::init(const std::string& vertexText, const std::string& fragmentText,
                     const std::string& definitions) {
    const std::string lines = definitionLines(definitions);
    vertexText_ = lines + builtinUniforms + vertexText;
    // Fragment shaders in OpenGL ES 2 have no default precision for floats. Without this
    // statement, a text that leaves the precision out would not compile.
    fragmentText_ = lines + "precision mediump float;\n" + builtinUniforms + fragmentText;
    // Compiles and links right away if there is a GL context. Without one, the handle stays 0 and
    // `init` returns false.
    ensure();
    return handle_ != 0;
}

void GLProgram::restore(const GLMaker& make) {
    // After a lost context the old number means nothing, so it is dropped, not deleted. If a step
    // below fails, 0 remains.
    handle_ = 0;
    const unsigned vertex = compile(GL_VERTEX_SHADER, vertexText_);
    const unsigned fragment = vertex != 0 ? compile(GL_FRAGMENT_SHADER, fragmentText_) : 0;
    if (fragment != 0) {
        handle_ = make.program();
        glAttachShader(handle_, vertex);
        glAttachShader(handle_, fragment);
        if (!link()) glDeleteProgram(std::exchange(handle_, 0));
    }
    // GL keeps a deleted shader as long as a program uses it.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
}

bool GLProgram::link() {
    // Slots count only for the next link, so they are bound before it. GL accepts names that the
    // shaders do not use, such as `a_extra` with the built-in texts.
    for (const auto& [name, slot] : slots_) glBindAttribLocation(handle_, slot, name.c_str());
    glLinkProgram(handle_);
    int linked = 0;
    glGetProgramiv(handle_, GL_LINK_STATUS, &linked);
    if (!linked) {
        char words[1024] = "";
        glGetProgramInfoLog(handle_, sizeof words, nullptr, words);
        logOnce(std::string("Shaders do not fit together: ") + words);
        return false;
    }
    lastChange_ = nextChangeNumber();
    updateUniforms();
    return true;
}

void GLProgram::updateUniforms() {
    // Must come before the look-ups, which would otherwise return locations from the previous
    // link.
    locations_.clear();
    projection_ = getUniformLocation("u_projection");
    modelView_ = getUniformLocation("u_modelView");
    modelViewProjection_ = getUniformLocation("u_mvp");

    int count = 0;
    glGetProgramiv(handle_, GL_ACTIVE_ATTRIBUTES, &count);
    attributes_ = 0;
    for (int i = 0; i < count; ++i) {
        char name[256];
        int size;
        GLenum type;
        glGetActiveAttrib(handle_, static_cast<unsigned>(i), sizeof name, nullptr, &size, &type, name);
        const int slot = glGetAttribLocation(handle_, name);
        // An attribute without a slot gives -1 and is left out. With the built-in texts, slots 0,
        // 1 and 2 give 1 + 2 + 4 = 7.
        if (slot >= 0) attributes_ |= 1u << slot;
    }
}

void GLProgram::use() const {
    ensure();
    glUseProgram(handle_);
}

int GLProgram::getUniformLocation(const std::string& name) const {
    // Comes first because it may link the program again, which empties `locations_`. During
    // `restore` the context number is already set, so this call does nothing then and cannot
    // recurse.
    ensure();
    // Misses are kept as -1 too, so GL is asked once per name after each link.
    const auto [found, isNew] = locations_.try_emplace(name, -1);
    if (isNew) found->second = glGetUniformLocation(handle_, name.c_str());
    return found->second;
}

void GLProgram::setUniform(int location, float x) const {
    glUniform1f(location, x);
}

void GLProgram::setUniform(int location, float x, float y) const {
    glUniform2f(location, x, y);
}

void GLProgram::setUniform(int location, float x, float y, float z) const {
    glUniform3f(location, x, y, z);
}

void GLProgram::setUniform(int location, float x, float y, float z, float w) const {
    glUniform4f(location, x, y, z, w);
}

void GLProgram::setUniform(int location, const Mat4& matrix) const {
    glUniformMatrix4fv(location, 1, GL_FALSE, matrix.m.data());
}

void GLProgram::setBuiltinUniforms(const Mat4& modelView) const {
    const Mat4& camera = Director::getInstance()->getRenderer()->getViewProjection();
    // GL ignores a location of -1, so this needs no test. The test for `u_mvp` saves the
    // multiplication.
    setUniform(projection_, camera);
    if (modelView_ >= 0) setUniform(modelView_, modelView);
    if (modelViewProjection_ >= 0) setUniform(modelViewProjection_, camera * modelView);
}

// A slot left enabled by an earlier draw could make GL read an array that the present draw does
// not supply, so the others are turned off. A mask of 7 enables slots 0 to 2 and disables 3 to 7;
// bits above those are ignored.
void GLProgram::enableAttributes(uint32_t mask) {
    for (unsigned slot = 0; slot < attributeSlots; ++slot) {
        if (mask & 1u << slot) {
            glEnableVertexAttribArray(slot);
        } else {
            glDisableVertexAttribArray(slot);
        }
    }
}

}  // namespace engine
