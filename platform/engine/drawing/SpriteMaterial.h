#pragma once

#include <functional>
#include <string>

#include "engine/base/Color.h"
#include "engine/drawing/Material.h"

namespace engine {

class SpriteFrame;

// The base class of materials for sprites, with the functions that a sprite calls on its material.
class SpriteMaterial : public Material {
public:
    virtual void setParamFloat(const std::string& name, float value) = 0;
    virtual void setParamsTexture(SpriteFrame* frame) = 0;
    virtual void updateUniformTime(float seconds) = 0;

    // Returns whether the sprite takes the blend function of this material.
    virtual bool useBlendFunc() const = 0;
    virtual BlendFunc getBlendFunc() const = 0;

    // The function that makes a material from a file; the game installs it. `name` is the file name that was
    // given to `Sprite::setCustomMaterial`. It is not the full path, because other files of the material may
    // lie in other folders, for example after an update.
    using Loader = std::function<SpriteMaterial*(const std::string& name)>;
    static void setLoader(Loader loader);

    // Reads a material from a file. Returns null when the file holds no material or no loader is installed.
    static SpriteMaterial* load(const std::string& name);
};

}  // namespace engine
