#pragma once
// Functions of a node that the debug overlay calls in every frame.

#include <map>
#include <string>

#include "_Lib/Compo.h"
#include "engine/base/Handler.h"

namespace libdebug {

// They are called only while the node belongs to the running scene and is not paused.
class CompoFunc : public Compo<CompoFunc> {
public:
    static constexpr const char* Name = "CompoFunc_";
    static constexpr const char* FuncEvent = "FuncEvent_";

    void addFunc(const engine::Handler<void()>& function, bool runNow);

    // Calls all functions, or at an instant event only this node's latest one.
    void dispatchEventInstant(const std::string& name, bool instant);
    static void triggerAllFunc();

private:
    std::map<std::string, engine::Handler<void()>> latest_;  // by event
};

}  // namespace libdebug
