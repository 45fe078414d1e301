#pragma once
// Players in processes of their own, several at a time: the engine has one main thread and one store.

#include <signal.h>
#include <sys/types.h>

#include <functional>
#include <map>
#include <string>

#include "json11/json11.hpp"

// They end with this program, and their folders go, also when a signal ends it.
class Processes {
public:
    explicit Processes(int most);
    ~Processes();
    Processes(const Processes&) = delete;
    Processes& operator=(const Processes&) = delete;

    // `play` runs with an empty folder for the game's data. `onEnd` hears here what it gave, or else the
    // fault: "hangs" or "crashed". Waits first while as many play as may.
    using Play = std::function<json11::Json()>;
    using End = std::function<void(const json11::Json& result, const std::string& fault)>;
    void start(const Play& play, End onEnd);
    void awaitAll();

private:
    struct Process {
        std::string folder;
        End onEnd;
    };
    void awaitSome();
    void stopAll();

    const size_t most;
    std::map<pid_t, Process> running;
    sigset_t awaited;  // signals that wait until they are asked for
    sigset_t before;
};
