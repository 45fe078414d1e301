#pragma once
// What a sprite asks of the material in its slot.

#include <functional>
#include <string>

#include "engine/base/Color.h"
#include "engine/drawing/Material.h"

namespace engine {

class SpriteFrame;

class SpriteMaterial : public Material {
public:
    virtual void setParamFloat(const std::string& name, float value) = 0;
    virtual void setParamsTexture(SpriteFrame* frame) = 0;
    virtual void updateUniformTime(float seconds) = 0;

    // Whether the sprite takes the pair below.
    virtual bool useBlendFunc() const = 0;
    virtual BlendFunc getBlendFunc() const = 0;

    // The game installs what makes a material from a file. It gets the name as the sprite was given it, since
    // updates and resource packs store the files beside the material elsewhere.
    using Loader = std::function<SpriteMaterial*(const std::string& name)>;
    static void setLoader(Loader loader);
    static SpriteMaterial* load(const std::string& name);  // null without a loader
};

}  // namespace engine
