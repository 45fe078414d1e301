#pragma once

#include <map>
#include <string>

#include "engine/base/Ref.h"

namespace engine {

// Blend and depth settings with a name: the common base of materials, techniques and passes.
class RenderState : public Ref {
public:
    const std::string& getName() const { return name_; }
    void setName(const std::string& name) { name_ = name; }

    // Stores a setting. "blend", "blendSrc", "blendDst", "depthTest", "depthWrite" and "cullFace" have an
    // effect, other names do not.
    void setState(const std::string& name, const std::string& value) { states_[name] = value; }

    // Hands the settings to GL. A pass takes the settings that it lacks from its technique, and a technique
    // from its material. A setting that none of them has gets the renderer's usual value.
    virtual void bind() const;

    // Returns the GL number of a blend factor such as "ONE_MINUS_SRC_ALPHA", in capital or small letters.
    // Unknown names give GL_ONE.
    static uint32_t blendFactor(std::string name);

protected:
    void copyStates(const RenderState& other);

    const RenderState* around_ = nullptr;

private:
    std::string find(const std::string& name, const std::string& fallback) const;

    std::string name_;
    std::map<std::string, std::string> states_;
};

}  // namespace engine
