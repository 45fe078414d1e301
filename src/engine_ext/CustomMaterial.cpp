/*
 * Builds a sprite material from the nested blocks of a material file and lets code change its
 * uniforms afterwards. Reading goes down from technique to pass, where the shader creates the
 * program state that samplers and uniforms are then written to. Uniforms listed for editors are
 * also copied into typed lists, and the setters keep list and program state in step. The setters
 * and setParamsTexture reach the first pass of the first technique, while the time goes to the
 * passes of all techniques.
 */
#include "engine_ext/CustomMaterial.h"

#include <utility>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/FileUtils.h"
#include "engine_ext/FrameRegion.h"

using namespace engine;

CustomMaterial* CustomMaterial::createWithFilename(const std::string& name) {
    const std::string path = FileUtils::getInstance()->fullPath(name);
    if (path.empty()) return nullptr;
    auto* const material = createObject<CustomMaterial>();
    // The folder must be set before the file is read, because parseShader and parseSampler look
    // for their files in it. It comes from `name`, not from the full path: "fx/glow.material"
    // gives "fx/".
    material->setRelativePath(name);
    material->initWithFile(path);
    return material;
}

void CustomMaterial::serveSprites() {
    setLoader([](const std::string& name) {
        CustomMaterial* const material = createWithFilename(name);
        if (material) material->setMaterialPath(name);
        return material;
    });
}

// ---- Reading material files

bool CustomMaterial::initWithFile(const std::string& path) {
    const std::vector<Properties> blocks = Properties::read(path);
    // A file without blocks still counts as success. The material then has no program state, and
    // the setters do nothing to a shader.
    if (blocks.empty()) return true;
    setName(blocks.front().id);
    for (const Properties& inner : blocks.front().blocks) {
        if (inner.keyword == "technique") parseTechnique(inner);
        if (inner.keyword == "renderState") parseRenderState(*this, inner);
    }
    return true;
}

void CustomMaterial::parseTechnique(const Properties& block) {
    auto* const technique = Technique::create();
    addTechnique(technique);
    technique->setName(block.id);
    for (const Properties& inner : block.blocks) {
        // A render state inside a technique is applied to the material, like one that stands
        // outside.
        if (inner.keyword == "renderState") parseRenderState(*this, inner);
        if (inner.keyword != "pass") continue;
        auto* const pass = Pass::create();
        technique->addPass(pass);
        parsePass(*pass, inner);
    }
}

// Reads the blocks in the order of the file, so the shader and "editorUniforms" must stand before "uniforms".
// At an unknown block the reading ends.
void CustomMaterial::parsePass(Pass& pass, const Properties& block) {
    for (const Properties& inner : block.blocks) {
        if (inner.keyword == "shader") {
            parseShader(pass, inner);
        } else if (inner.keyword == "renderState") {
            parseRenderState(pass, inner);
        } else if (inner.keyword == "editorUniforms") {
            // Only the exact text "true" lists a uniform. The map belongs to the material, so a
            // name listed in one pass also counts in the passes after it.
            for (const auto& [name, value] : inner.values) isListed_[name] = value == "true";
        } else if (inner.keyword == "uniforms") {
            if (pass.getProgramState()) parseUniforms(*pass.getProgramState(), inner);
        } else {
            return;
        }
    }
}

// The block is taken by value because its inner blocks are moved out, which leaves readShader just
// the shader's own values. The samplers have to wait until readShader has given the pass a program
// state.
void CustomMaterial::parseShader(Pass& pass, Properties block) {
    const std::vector<Properties> samplers = std::exchange(block.blocks, {});
    readShader(&pass, block, folder_);
    if (!pass.getProgramState()) return;
    for (const Properties& sampler : samplers) {
        if (sampler.keyword == "sampler") parseSampler(*pass.getProgramState(), sampler);
    }
}

void CustomMaterial::parseSampler(GLProgramState& state, const Properties& block) {
    const std::string name = block.getText("path");
    const bool isSprites = block.getBool("editorTexture");
    const TextureParameters parameters = readTextureParameters(block);
    // The sampler is noted before its picture is looked up, so setParamsTexture can fill it later
    // even if the file names no picture.
    if (isSprites) textures_.push_back({block.id, parameters});

    // The name may be that of a frame in a sprite sheet.
    RefPtr<SpriteFrame> frame = SpriteFrameCache::getInstance()->find(name);
    // The name of a sprite's own picture is used as it stands; other names are relative to the
    // material's folder.
    if (!frame && !name.empty())
        frame = SpriteFrame::create(TextureCache::getInstance()->load(isSprites ? name : folder_ + name));
    if (!frame) return;
    Texture* const texture = frame->getTexture();
    // The four minifying filters that need mipmaps have the highest GL values, from
    // GL_NEAREST_MIPMAP_NEAREST on. GL_NEAREST and GL_LINEAR lie below it. With such a filter and
    // no mipmaps, the texture would be incomplete and could not be sampled properly.
    if (parameters.minFilter >= GL_NEAREST_MIPMAP_NEAREST) texture->generateMipmaps();
    texture->setParameters(parameters);
    state.setUniformTexture(block.id, texture);
    setTextureRegion(state, *frame);
}

void CustomMaterial::parseUniforms(GLProgramState& state, const Properties& block) {
    for (const auto& [name, value] : block.values) {
        readUniform(&state, name, value);
        // Looking up a name that is not listed adds it as false, which changes nothing.
        if (isListed_[name]) addParam(name, value);
    }
}

void CustomMaterial::addParam(const std::string& name, const std::string& value) {
    // The array has room for the 16 numbers of a matrix. Smaller kinds take their numbers from the
    // front, so a Vec2 keeps n[0] and n[1].
    const std::array<float, 16> n = Properties::numbersOf(value);
    switch (Properties::kindOf(value)) {
        case Properties::Kind::Text:
            return strings_.push_back({name, value});
        case Properties::Kind::Float:
            return floats_.push_back({name, n[0]});
        case Properties::Kind::Vec2:
            return vec2s_.push_back({name, {n[0], n[1]}});
        case Properties::Kind::Vec3:
            return vec3s_.push_back({name, {n[0], n[1], n[2]}});
        case Properties::Kind::Vec4:
            return vec4s_.push_back({name, {n[0], n[1], n[2], n[3]}});
        case Properties::Kind::Mat4: {
            Mat4 matrix;
            matrix.m = n;
            return mat4s_.push_back({name, matrix});
        }
    }
}

void CustomMaterial::parseRenderState(RenderState& state, const Properties& block) {
    readRenderState(&state, block);
    // The blend values are also kept in the material for useBlendFunc and getBlendFunc. Blocks of
    // the material, its techniques and its passes share these fields, so the factor read last
    // stays.
    for (const auto& [name, value] : block.values) {
        if (name == "blend" && value == "true") useBlend_ = true;
        if (name == "blendSrc") blend_.src = blendFactor(value);
        if (name == "blendDst") blend_.dst = blendFactor(value);
    }
}

// ---- Values of uniforms

GLProgramState* CustomMaterial::_getGLProgramState() const {
    if (getTechniques().empty() || getTechniques()[0]->getPasses().empty()) return nullptr;
    return getTechniques()[0]->getPasses()[0]->getProgramState();
}

// `set` is the member function of GLProgramState that fits the type, chosen at compile time. A
// name that is not in `params` is still sent to the shader, and without a program state only the
// list changes.
template <auto set, class Value>
void CustomMaterial::change(std::vector<UniformParam<Value>>& params, const std::string& name,
                            const Value& value) {
    for (UniformParam<Value>& param : params) {
        if (param.name == name) param.value = value;
    }
    if (GLProgramState* const state = _getGLProgramState()) (state->*set)(name, value);
}

void CustomMaterial::setParamFloat(const std::string& name, float value) {
    change<&GLProgramState::setUniformFloat>(floats_, name, value);
}

void CustomMaterial::setParamsVec2(const std::string& name, Vec2 value) {
    change<&GLProgramState::setUniformVec2>(vec2s_, name, value);
}

void CustomMaterial::setParamsVec3(const std::string& name, Vec3 value) {
    change<&GLProgramState::setUniformVec3>(vec3s_, name, value);
}

void CustomMaterial::setParamsVec4(const std::string& name, const std::array<float, 4>& value) {
    change<&GLProgramState::setUniformVec4>(vec4s_, name, value);
}

void CustomMaterial::setParamsMat4(const std::string& name, const Mat4& value) {
    change<&GLProgramState::setUniformMat4>(mat4s_, name, value);
}

void CustomMaterial::setParamsString(const std::string& name, const std::string& value) {
    // bindUniform gets the name of an engine value here, not the value itself.
    change<&GLProgramState::bindUniform>(strings_, name, value);
}

void CustomMaterial::setParamsTexture(SpriteFrame* frame) {
    GLProgramState* const state = _getGLProgramState();
    if (!frame || !state) return;
    for (const UniformParamTexture& param : textures_) {
        // Filter and wrap settings belong to a texture, so the ones from the material file are
        // applied again to the texture of each new frame.
        frame->getTexture()->setParameters(param.value);
        state->setUniformTexture(param.name, frame->getTexture());
        setTextureRegion(*state, *frame);
    }
}

// Adds `seconds` to the time that the shaders get. After a while that time begins again at 0, because shaders
// lose precision with large times.
void CustomMaterial::updateUniformTime(float seconds) {
    constexpr float longest = 10000;
    // The excess is dropped: at 9999.99, a step of 0.02 would pass 10000, so the time becomes 0
    // and not 0.01.
    time_ = time_ + seconds < longest ? time_ + seconds : 0;
    for (const Technique* technique : getTechniques()) {
        for (const Pass* pass : technique->getPasses()) {
            if (GLProgramState* const state = pass->getProgramState())
                state->setUniformFloat("u_time", time_);
        }
    }
}
