#pragma once
// A component for functions that the debug overlay calls in every frame.

#include <map>
#include <string>

#include "_Lib/Compo.h"
#include "engine/base/Handler.h"

namespace libdebug {

// Its functions are called only while the node belongs to the running scene and is not paused.
class CompoFunc : public Compo<CompoFunc> {
public:
    static constexpr const char* Name = "CompoFunc_";
    static constexpr const char* FuncEvent = "FuncEvent_";

    void addFunc(const engine::Handler<void()>& function, bool runNow);

    // Calls the functions of all nodes. With `instant`, calls only the one that this node got last.
    void dispatchEventInstant(const std::string& name, bool instant);
    static void triggerAllFunc();

private:
    std::map<std::string, engine::Handler<void()>> latest_;  // the function that was added last, by event
};

}  // namespace libdebug
