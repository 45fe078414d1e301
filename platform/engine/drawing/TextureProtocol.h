#pragma once
// Interfaces of nodes that have a blend function, show a texture or can be played.

#include "engine/base/Color.h"

namespace engine {

class Texture;

class BlendProtocol {
public:
    virtual ~BlendProtocol() = default;
    virtual void setBlendFunc(BlendFunc blend) = 0;
    virtual BlendFunc getBlendFunc() const = 0;
};

class TextureProtocol : public BlendProtocol {
public:
    virtual Texture* getTexture() const = 0;
    virtual void setTexture(Texture* texture) = 0;
};

class PlayableProtocol {
public:
    virtual ~PlayableProtocol() = default;
    virtual void start() = 0;
    virtual void stop() = 0;
};

}  // namespace engine
