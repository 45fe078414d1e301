#pragma once
// Blend and depth settings with a name: the common base of materials, techniques and passes.

#include <map>
#include <string>

#include "engine/base/Ref.h"

namespace engine {

class RenderState : public Ref {
public:
    const std::string& getName() const { return name_; }
    void setName(const std::string& name) { name_ = name; }

    // "blend", "blendSrc", "blendDst", "depthTest", "depthWrite" and "cullFace" count; other names are kept
    // without effect.
    void setState(const std::string& name, const std::string& value) { states_[name] = value; }

    // Sets blend, depth and whatever textures belong to it. What is not said here is taken from the state
    // around this one, at last from the renderer's own.
    virtual void bind() const;

    // GL number of a factor such as "ONE_MINUS_SRC_ALPHA", in any case; 1 for unknown names.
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
