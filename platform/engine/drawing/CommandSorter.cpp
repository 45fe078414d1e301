#include "engine/drawing/CommandSorter.h"

#include <algorithm>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/GroupCommand.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/TrianglesCommand.h"

namespace engine {

namespace {

constexpr BlendFunc replacing{GL_ONE, GL_ZERO};

template <class Command>
TriangleLook lookOf(const Command& command) {
    GLProgramState* const state = command.getProgramState();
    return {command.getTexture(), state ? state : GLProgramState::getStock(), command.getBlendFunc()};
}

// Returns true only if the texture comes from a picture file without an alpha channel. Such a texture has a
// path but no premultiplied colours.
bool isOpaque(const Texture& texture) {
    return !texture.getPath().empty() && !texture.hasPremultipliedAlpha();
}

}  // namespace

void CommandSorter::add(std::vector<RenderCommand*>& queue) {
    const auto isBehind = [](const RenderCommand* a, const RenderCommand* b) {
        return a->getGlobalOrder() < b->getGlobalOrder();
    };
    if (!std::is_sorted(queue.begin(), queue.end(), isBehind))
        std::stable_sort(queue.begin(), queue.end(), isBehind);

    for (RenderCommand* command : queue) {
        switch (command->getType()) {
            case RenderCommand::Type::Triangles: {
                const auto& content = static_cast<const TrianglesCommand&>(*command);
                const Triangles& triangles = content.getTriangles();
                if (!content.getTexture() || triangles.indexCount <= 0) break;
                TriangleLook look = lookOf(content);
                if (settleLook(look, triangles.vertices, triangles.vertexCount))
                    list_.add(look, triangles, command->getModelView());
                break;
            }
            case RenderCommand::Type::Quads: {
                const auto& content = static_cast<const QuadCommand&>(*command);
                if (!content.getTexture() || content.getCount() <= 0) break;
                TriangleLook look = lookOf(content);
                if (settleLook(look, &content.getQuads()->topLeft, content.getCount() * 4))
                    list_.add(look, content.getQuads(), content.getCount(), command->getModelView());
                break;
            }
            case RenderCommand::Type::Custom:
                addCustom(static_cast<const CustomCommand&>(*command));
                break;
            case RenderCommand::Type::Group:
                add(static_cast<GroupCommand&>(*command).queue);
                break;
        }
    }
}

// Adds a custom command. When the command ends a clip that shows nothing, the whole clip is removed from the
// list. A clip shows nothing if it has no content, or if an empty stencil hides its content.
void CommandSorter::addCustom(const CustomCommand& command) {
    using Effect = CustomCommand::Effect;
    if (!command.function) return;
    const DrawList::Length before = list_.length();
    list_.add(command);
    switch (command.effect) {
        case Effect::BeginStencil:
        case Effect::BeginInvertedStencil:
            ++stencils_;
            clips_.push_back({before, list_.length(), command.effect == Effect::BeginInvertedStencil});
            break;
        case Effect::EndStencil:
            --stencils_;
            clips_.back().hidesAll = !clips_.back().isInverted && before == clips_.back().inside;
            clips_.back().inside = list_.length();
            break;
        case Effect::EndClip:
            if (clips_.back().hidesAll || before == clips_.back().inside) list_.cut(clips_.back().start);
            clips_.pop_back();
            break;
        case Effect::Unknown:
            break;
    }
}

// Returns whether the triangles may change the picture. Fully transparent triangles do not, with two
// exceptions: in a stencil only the place of triangles counts, and special programs or blend functions may
// draw something all the same. If the triangles are surely opaque everywhere, the function also switches
// blending off in `look`.
bool CommandSorter::settleLook(TriangleLook& look, const Vertex* vertices, int count) const {
    const BlendFunc blend = look.blend;
    const bool keepsOthers = blend.dst == GL_ONE || blend.dst == GL_ONE_MINUS_SRC_ALPHA;
    const bool addsColor = blend.src == GL_ONE;
    if (stencils_ > 0 || !keepsOthers || !(addsColor || blend.src == GL_SRC_ALPHA)) return true;
    if (look.state != GLProgramState::getStock()) return true;

    const Vertex* const end = vertices + count;
    if (blend.dst == GL_ONE_MINUS_SRC_ALPHA && isOpaque(*look.texture) &&
        std::all_of(vertices, end, [](const Vertex& vertex) { return vertex.color.a == 255; }))
        look.blend = replacing;
    return std::any_of(vertices, end, [addsColor](const Vertex& vertex) {
        return addsColor ? vertex.color != Color4() : vertex.color.a != 0;
    });
}

}  // namespace engine
