#pragma once

#include <map>
#include <string>

#include "_Lib/Compo.h"
#include "engine/base/Handler.h"

namespace libdebug {

// Keeps functions of a node. The debug overlay calls them in every frame in which the node belongs to the
// running scene and is not paused.
class CompoFunc : public Compo<CompoFunc> {
public:
    static constexpr const char* Name = "CompoFunc_";
    static constexpr const char* FuncEvent = "FuncEvent_";

    void addFunc(const engine::Handler<void()>& function, bool runNow);

    // Calls the functions of all nodes for this event. With `instant`, calls only one function: the last one
    // that was added to this node for the event.
    void dispatchEventInstant(const std::string& name, bool instant);
    static void triggerAllFunc();

private:
    // The last function that was added for each event.
    std::map<std::string, engine::Handler<void()>> latest_;
};

}  // namespace libdebug
