/*
 * Builds a material from the tree of blocks in its file. Control goes down the tree:
 * `readMaterial` makes techniques, `readTechnique` their passes, `readPass` the shader, and
 * `readShader` the program state with its uniforms and samplers. Blocks with unknown keywords are
 * skipped on each level. Techniques point back to their material, and that link has to be kept up
 * when they are added and when the material goes away.
 */
#include "engine/drawing/Material.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramCache.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"

namespace engine {

namespace {

std::string inCapitals(std::string text) {
    // The parameter is an unsigned char because `toupper` is undefined for negative values, which
    // a plain char may hold.
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::toupper(c); });
    return text;
}

// Case does not matter: "linear" gives GL_LINEAR. A text that is not in the table gives
// `fallback`.
uint32_t textureSetting(const Properties& block, const char* name, uint32_t fallback) {
    static const std::map<std::string, uint32_t> settings = {
        {"REPEAT", GL_REPEAT},
        {"CLAMP_TO_EDGE", GL_CLAMP_TO_EDGE},
        {"NEAREST", GL_NEAREST},
        {"LINEAR", GL_LINEAR},
        {"NEAREST_MIPMAP_NEAREST", GL_NEAREST_MIPMAP_NEAREST},
        {"LINEAR_MIPMAP_NEAREST", GL_LINEAR_MIPMAP_NEAREST},
        {"NEAREST_MIPMAP_LINEAR", GL_NEAREST_MIPMAP_LINEAR},
        {"LINEAR_MIPMAP_LINEAR", GL_LINEAR_MIPMAP_LINEAR},
    };
    const auto found = settings.find(inCapitals(block.getText(name)));
    return found == settings.end() ? fallback : found->second;
}

// Only the word "true", in any case, counts; "1" does not.
bool wantsMipmaps(const Properties& block) {
    return inCapitals(block.getText("mipmap")) == "TRUE";
}

}  // namespace

// Techniques are reference-counted and may outlive the material, so their pointers back to it are
// cleared.
Material::~Material() {
    for (Technique* technique : techniques_) technique->around_ = nullptr;
}

bool Material::init(const std::string& file) {
    const std::vector<Properties> blocks = Properties::read(file);
    if (blocks.empty()) return false;
    // Only the first block of the file is used. The folder keeps its slash: "fx/fire.material"
    // gives "fx/". Without a slash, `rfind` returns npos, and npos + 1 is 0, which gives an empty
    // folder.
    readMaterial(blocks.front(), file.substr(0, file.rfind('/') + 1));
    if (techniques_.empty()) logOnce("There is no technique in material " + file);
    return !techniques_.empty();
}

// Copies the states and clones each technique, so that changing the copy's techniques leaves these
// in place. `addTechnique` first makes the first clone current; the loop then moves the choice to
// the clone of the technique that is current here.
Material* Material::clone() const {
    Material* copy = createObject<Material>();
    copy->copyStates(*this);
    for (const Technique* technique : techniques_) {
        copy->addTechnique(technique->clone());
        if (technique == current_) copy->current_ = copy->techniques_.back();
    }
    return copy;
}

void Material::addTechnique(Technique* technique) {
    technique->around_ = this;
    techniques_.pushBack(technique);
    if (!current_) current_ = technique;
}

// If several techniques have this name, the last one is chosen. An unknown name leaves the current
// one in place.
void Material::setTechnique(const std::string& name) {
    for (Technique* technique : techniques_) {
        if (technique->getName() == name) current_ = technique;
    }
}

// ---- Reading material files

void Material::readMaterial(const Properties& block, const std::string& folder) {
    setName(block.id);
    for (const Properties& inner : block.blocks) {
        if (inner.keyword == "renderState") readRenderState(this, inner);
        if (inner.keyword != "technique") continue;
        Technique* technique = Technique::create();
        readTechnique(technique, inner, folder);
        addTechnique(technique);
    }
}

void Material::readTechnique(Technique* technique, const Properties& block, const std::string& folder) {
    technique->setName(block.id);
    for (const Properties& inner : block.blocks) {
        if (inner.keyword == "renderState") readRenderState(technique, inner);
        if (inner.keyword != "pass") continue;
        Pass* pass = Pass::create();
        readPass(pass, inner, folder);
        technique->addPass(pass);
    }
}

void Material::readPass(Pass* pass, const Properties& block, const std::string& folder) {
    pass->setName(block.id);
    // Shaders are read in a loop of their own, because uniforms need the program state that
    // `readShader` makes. So a file may place its uniforms before the shader. Without a program
    // state, the uniforms are skipped.
    for (const Properties& inner : block.blocks) {
        if (inner.keyword == "shader") readShader(pass, inner, folder);
    }
    for (const Properties& inner : block.blocks) {
        if (inner.keyword == "renderState") readRenderState(pass, inner);
        if (inner.keyword != "uniforms" || !pass->getProgramState()) continue;
        for (const auto& [name, value] : inner.values) readUniform(pass->getProgramState(), name, value);
    }
}

void Material::readShader(Pass* pass, const Properties& block, const std::string& folder) {
    const std::string* vertexFile = block.find("vertexShader");
    const std::string* fragmentFile = block.find("fragmentShader");
    // Both files must be named; otherwise the pass gets no program state from this block.
    if (!vertexFile || !fragmentFile) return;
    // Programs are cached by full path, because an updated shader has the same name as the one that it
    // replaces.
    const auto find = [&folder](const std::string& file) {
        const std::string path = FileUtils::getInstance()->fullPath(folder + file);
        return path.empty() ? folder + file : path;
    };
    GLProgramState* state = GLProgramState::create(GLProgramCache::getInstance()->load(
        find(*vertexFile), find(*fragmentFile), block.getText("defines")));
    // `create` returns null for a null program, so a program that could not be loaded ends here.
    if (!state) return;
    pass->setProgramState(state);
    // Apart from the three reserved names, each value of a shader block is taken as a uniform.
    for (const auto& [name, value] : block.values) {
        if (name != "vertexShader" && name != "fragmentShader" && name != "defines")
            readUniform(state, name, value);
    }
    for (const Properties& inner : block.blocks) {
        if (inner.keyword == "sampler") readSampler(state, inner, folder);
    }
}

// The id of the block is the name of the uniform. If the texture cannot be loaded, the uniform is
// not set.
void Material::readSampler(GLProgramState* state, const Properties& block, const std::string& folder) {
    Texture* texture = TextureCache::getInstance()->load(folder + block.getText("path"));
    if (!texture) return;
    // Made before the parameters are set, since a filter that uses mipmaps needs the smaller
    // levels to exist.
    if (wantsMipmaps(block)) texture->generateMipmaps();
    texture->setParameters(readTextureParameters(block));
    state->setUniformTexture(block.id, texture);
}

// The default for `minFilter` depends on "mipmap", as GL_LINEAR would never read the smaller
// levels. A valid `minFilter` in the block overrides this default.
TextureParameters Material::readTextureParameters(const Properties& block) {
    TextureParameters parameters;
    parameters.minFilter =
        textureSetting(block, "minFilter", wantsMipmaps(block) ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    parameters.magFilter = textureSetting(block, "magFilter", GL_LINEAR);
    parameters.wrapS = textureSetting(block, "wrapS", GL_CLAMP_TO_EDGE);
    parameters.wrapT = textureSetting(block, "wrapT", GL_CLAMP_TO_EDGE);
    return parameters;
}

void Material::readRenderState(RenderState* state, const Properties& block) {
    for (const auto& [name, value] : block.values) state->setState(name, value);
}

// The kind of the text decides which setter is called and how many of the 16 numbers count: three
// numbers give a Vec3 from n[0] to n[2]. A text that is not numeric, such as "modelView", is bound
// instead, and the numbers are not used.
void Material::readUniform(GLProgramState* state, const std::string& name, const std::string& value) {
    const std::array<float, 16> n = Properties::numbersOf(value);
    switch (Properties::kindOf(value)) {
        case Properties::Kind::Text:
            return state->bindUniform(name, value);
        case Properties::Kind::Float:
            return state->setUniformFloat(name, n[0]);
        case Properties::Kind::Vec2:
            return state->setUniformVec2(name, {n[0], n[1]});
        case Properties::Kind::Vec3:
            return state->setUniformVec3(name, {n[0], n[1], n[2]});
        case Properties::Kind::Vec4:
            return state->setUniformVec4(name, {n[0], n[1], n[2], n[3]});
        case Properties::Kind::Mat4: {
            Mat4 matrix;
            matrix.m = n;
            return state->setUniformMat4(name, matrix);
        }
    }
}

}  // namespace engine
