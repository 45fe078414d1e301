/*
 * Keeps a pool of draw commands that grows on demand and is used anew for the next frame.
 * addCommand takes the next command, fills it in and passes it to the renderer. After drawing, an
 * event listener sets the index back, which frees the commands without deleting them.
 */
#include "bake/CommandBuff.h"

#include "engine/drawing/Renderer.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scene/Director.h"

using namespace engine;

static CommandBuff* commands = nullptr;

CommandBuff* CommandBuff::getInstance() {
    if (!commands) commands = new CommandBuff;
    return commands;
}

void CommandBuff::destroyInstance() {
    delete std::exchange(commands, nullptr);
}

CommandBuff::CommandBuff() : commands_(10000) {
    afterDraw_ = Director::getInstance()->getEventDispatcher()->addCustomListener(
        "director_after_draw", [this](auto&&...) { reset(); });
}

CommandBuff::~CommandBuff() {
    // The listener holds a bare pointer to this object, so it must not outlive it.
    Director::getInstance()->getEventDispatcher()->removeListener(afterDraw_);
}

TrianglesCommand* CommandBuff::nextFreeCommand() {
    // A pool of 10000 grows to 20001. Commands handed out earlier keep their addresses.
    if (nextIndex_ >= commands_.size()) commands_.resize(2 * commands_.size() + 1);
    return &commands_[nextIndex_++];
}

TrianglesCommand* CommandBuff::addCommand(Renderer* renderer, float globalOrder, Texture* texture,
                                          GLProgramState* state, BlendFunc blend, const Triangles& triangles,
                                          const Mat4& transform, uint32_t flags) {
    TrianglesCommand* const command = nextFreeCommand();
    command->init(globalOrder, texture, state, blend, triangles, transform, flags);
    renderer->addCommand(command);
    return command;
}
