#include "engine/drawing/CommandSorter.h"

#include <algorithm>

#include "engine/drawing/GLContext.h"
#include "engine/drawing/GLProgramState.h"
#include "engine/drawing/GroupCommand.h"
#include "engine/drawing/TrianglesCommand.h"

namespace engine {

namespace {

template <class Command>
TriangleLook lookOf(const Command& command) {
    GLProgramState* const state = command.getProgramState();
    return {command.getTexture(), state ? state : GLProgramState::getStock(), command.getBlendFunc()};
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
                if (isSeen(lookOf(content), triangles.vertices, triangles.vertexCount))
                    list_.add(lookOf(content), triangles, command->getModelView());
                break;
            }
            case RenderCommand::Type::Quads: {
                const auto& content = static_cast<const QuadCommand&>(*command);
                if (!content.getTexture() || content.getCount() <= 0) break;
                if (isSeen(lookOf(content), &content.getQuads()->topLeft, content.getCount() * 4))
                    list_.add(lookOf(content), content.getQuads(), content.getCount(),
                              command->getModelView());
                break;
            }
            case RenderCommand::Type::Custom:
                addCustom(static_cast<const CustomCommand&>(*command));
                break;
            case RenderCommand::Type::Group:
                add(static_cast<GroupCommand&>(*command).queue);
                break;
            case RenderCommand::Type::None:
                break;
        }
    }
}

void CommandSorter::addCustom(const CustomCommand& command) {
    using Effect = CustomCommand::Effect;
    if (!command.function) return;
    if (command.effect == Effect::BeginStencil || command.effect == Effect::BeginInvertedStencil) ++stencils_;
    if (command.effect == Effect::EndStencil) --stencils_;
    list_.add(command);
}

// Triangles without colour and alpha leave everything as it is, except in a stencil, where only their places
// count.
bool CommandSorter::isSeen(const TriangleLook& look, const Vertex* vertices, int count) const {
    const BlendFunc blend = look.blend;
    const bool keepsOthers = blend.dst == GL_ONE || blend.dst == GL_ONE_MINUS_SRC_ALPHA;
    const bool addsColor = blend.src == GL_ONE;
    if (stencils_ > 0 || !keepsOthers || !(addsColor || blend.src == GL_SRC_ALPHA)) return true;
    if (look.state != GLProgramState::getStock()) return true;
    return std::any_of(vertices, vertices + count, [addsColor](const Vertex& vertex) {
        return addsColor ? vertex.color != Color4() : vertex.color.a != 0;
    });
}

}  // namespace engine
