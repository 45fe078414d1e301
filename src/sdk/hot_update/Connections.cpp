#include "sdk/hot_update/Connections.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "sdk/hot_update/AsyncWorker.h"

namespace QXHotUpdate {

namespace {

constexpr std::chrono::seconds patience(3);

struct State {
    std::mutex lock;
    std::condition_variable change;
    bool isEnding = false;  // the game ends: failed requests are not repeated
    bool isCut = false;     // the game has waited long enough: new connections are cut at once
    socket_t last = INVALID_SOCKET;
};

// Returns the state of all connections. It is never destroyed, because the hot update needs it until the
// process ends.
State& state() {
    static auto* const only = new State;
    return *only;
}

// Shuts a connection down. This wakes the thread that connects, sends or receives with it.
void cut(socket_t socket) {
    shutdown(socket, SHUT_RDWR);
}

void prepare(socket_t socket) {
    httplib::default_socket_options(socket);
    const std::lock_guard guard(state().lock);
    state().last = socket;
    if (state().isCut) cut(socket);
}

void cutConnections() {
    const std::lock_guard guard(state().lock);
    state().isCut = true;
    if (state().last != INVALID_SOCKET) cut(state().last);
}

}  // namespace

std::unique_ptr<httplib::Client> connectTo(const std::string& host) {
    if (host.empty()) return nullptr;  // for an empty host the library would connect to this device
    try {
        auto client = std::make_unique<httplib::Client>(host);
        // `is_valid` returns false if the port is impossible. Older versions of the library throw an
        // exception instead.
        if (!client->is_valid()) return nullptr;
        client->set_socket_options(prepare);
        return client;
    } catch (const std::exception&) {  // the library does not know the protocol
        return nullptr;
    }
}

bool waitSeconds(int seconds) {
    std::unique_lock guard(state().lock);
    return !state().change.wait_for(guard, std::chrono::seconds(seconds), [] { return state().isEnding; });
}

void finishSoon(AsyncWorker& worker) {
    {
        const std::lock_guard guard(state().lock);
        state().isEnding = true;
    }
    state().change.notify_all();
    const std::jthread watch([](const std::stop_token& finished) {
        std::mutex lock;
        std::condition_variable_any change;
        std::unique_lock guard(lock);
        change.wait_for(guard, finished, patience, [] { return false; });
        if (!finished.stop_requested()) cutConnections();
    });
    worker.cancelPendingTasks();
}

}  // namespace QXHotUpdate
