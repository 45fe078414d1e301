#pragma once

#include <deque>

#include "engine/drawing/TrianglesCommand.h"
#include "engine/events/Listeners.h"

namespace engine {
class Renderer;
}

// Gives draw commands for one frame to nodes that need many of them. The renderer uses the commands until the
// frame has been drawn. Then all of them are free again.
class CommandBuff {
public:
    static CommandBuff* getInstance();
    static void destroyInstance();  // deletes all commands; must not be called while a frame is drawn

    CommandBuff(const CommandBuff&) = delete;
    CommandBuff& operator=(const CommandBuff&) = delete;

    void reset() { nextIndex_ = 0; }
    void update(float /*seconds*/) { reset(); }

    engine::TrianglesCommand* nextFreeCommand();

    // Fills in a free command and gives it to the renderer.
    engine::TrianglesCommand* addCommand(engine::Renderer* renderer, float globalOrder,
                                         engine::Texture* texture, engine::GLProgramState* state,
                                         engine::BlendFunc blend, const engine::Triangles& triangles,
                                         const engine::Mat4& transform, uint32_t flags);

private:
    CommandBuff();
    ~CommandBuff();

    std::deque<engine::TrianglesCommand> commands_;  // a deque, because growing must not move the commands
    size_t nextIndex_ = 0;
    engine::RefPtr<engine::EventListener> afterDraw_;
};
