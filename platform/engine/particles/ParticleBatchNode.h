#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/drawing/Texture.h"
#include "engine/drawing/TextureProtocol.h"
#include "engine/drawing/TrianglesCommand.h"
#include "engine/scene/Node.h"

namespace engine {

class ParticleEmitter;

// Draws particle systems together, with one texture. They join when they enter a running scene as children of
// this node, and leave when they exit. Each system has its own part of `atlas_`, with a quad for every
// particle that the system has room for.
class ParticleBatchNode : public Node, public TextureProtocol {
public:
    static ParticleBatchNode* create(Texture* texture) { return createObject<ParticleBatchNode>(texture); }
    static ParticleBatchNode* create(const std::string& file);
    ~ParticleBatchNode() override;
    using Node::init;
    bool init(Texture* texture);

    Texture* getTexture() const override { return texture_; }
    void setTexture(Texture* texture) override { texture_ = texture; }
    void setBlendFunc(BlendFunc blend) override { blend_ = blend; }
    BlendFunc getBlendFunc() const override { return blend_; }

    Quad* getQuads() { return atlas_.data(); }

    // Makes the quad with this index invisible.
    void disableParticle(int index);

    void draw(Renderer* renderer, const Mat4& transform, uint32_t flags) override;

private:
    friend class ParticleEmitter;

    void join(ParticleEmitter* system);
    void leave(ParticleEmitter* system);
    void resize(ParticleEmitter* system, int before);
    void shiftAfter(const ParticleEmitter* system, int count);

    RefPtr<Texture> texture_;
    BlendFunc blend_ = BlendFunc::premultiplied;
    std::vector<Quad> atlas_;
    std::vector<ParticleEmitter*> systems_;  // in the order of their quads in `atlas_`
    std::deque<QuadCommand> commands_;
};

}  // namespace engine
