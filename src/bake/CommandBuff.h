#pragma once
// Draw commands for everybody who needs many of them a frame.

#include <deque>

#include "engine/drawing/TrianglesCommand.h"
#include "engine/events/Listeners.h"

namespace engine {
class Renderer;
}

// The renderer holds commands until the frame is drawn; then all of them are free again.
class CommandBuff {
public:
    static CommandBuff* getInstance();
    static void destroyInstance();  // not while a frame is drawn

    CommandBuff(const CommandBuff&) = delete;
    CommandBuff& operator=(const CommandBuff&) = delete;

    void reset() { nextIndex_ = 0; }
    void update(float /*seconds*/) { reset(); }

    engine::TrianglesCommand* nextFreeCommand();

    // Takes a free command and submits it.
    engine::TrianglesCommand* addCommand(engine::Renderer* renderer, float globalOrder,
                                         engine::Texture* texture, engine::GLProgramState* state,
                                         engine::BlendFunc blend, const engine::Triangles& triangles,
                                         const engine::Mat4& transform, uint32_t flags);

private:
    CommandBuff();
    ~CommandBuff();

    std::deque<engine::TrianglesCommand> commands_;  // grows without moving them
    size_t nextIndex_ = 0;
    engine::RefPtr<engine::EventListener> afterDraw_;
};
