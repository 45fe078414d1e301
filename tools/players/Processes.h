#pragma once

#include <signal.h>
#include <sys/types.h>

#include <functional>
#include <map>
#include <string>

#include "json11/json11.hpp"

// Runs simulated players in processes of their own, several at a time, because a process can only have one
// engine. When this program ends, also by Ctrl-C, the players end and their folders are removed.
class Processes {
public:
    explicit Processes(int most);
    ~Processes();
    Processes(const Processes&) = delete;
    Processes& operator=(const Processes&) = delete;

    // What a player does, in a new process and with an empty folder for the game's data.
    using Play = std::function<json11::Json()>;
    // Called in this process when a player has ended. Gets what `Play` has returned or, if the player failed,
    // the fault: "hangs" or "crashed".
    using End = std::function<void(const json11::Json& result, const std::string& fault)>;
    // Starts a player. If `most` players are running, first waits until one of them has ended.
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
    sigset_t awaited;  // signals that are held back until `awaitSome` takes them
    sigset_t before;
};
