#include "players/Processes.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "json11/parseOrNull.h"

namespace {

constexpr unsigned longestLife = 3600;  // seconds after which a player counts as hanging

// Returns whether this program ignores the signal, as it does when it was started by `nohup`.
bool isIgnored(int signal) {
    struct sigaction action;
    sigaction(signal, nullptr, &action);
    return action.sa_handler == SIG_IGN;
}

std::string resultIn(const std::string& folder) {
    return folder + "/result.json";
}

// Runs in a new process: calls `play`, stores the result and ends the process. An exception ends the process
// at once: if it reached the caller, the process would also end all other players.
[[noreturn]] void live(const std::string& folder, const Processes::Play& play) noexcept {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    alarm(longestLife);
    setenv("GAME_DATA", folder.c_str(), true);
    std::ofstream(resultIn(folder)) << play().dump() << std::flush;
    _exit(0);  // unlike `exit`, does not wait for searches that are still running
}

json11::Json readResult(const std::string& folder) {
    std::ostringstream text;
    text << std::ifstream(resultIn(folder)).rdbuf();
    return json11::parseOrNull(text.str());
}

}  // namespace

Processes::Processes(int most) : most(static_cast<size_t>(std::max(1, most))) {
    sigemptyset(&awaited);
    sigaddset(&awaited, SIGCHLD);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP, SIGPIPE})
        if (!isIgnored(signal)) sigaddset(&awaited, signal);
    sigprocmask(SIG_BLOCK, &awaited, &before);
}

Processes::~Processes() {
    stopAll();
    sigprocmask(SIG_SETMASK, &before, nullptr);
}

void Processes::start(const Play& play, End onEnd) {
    while (running.size() >= most) awaitSome();
    std::string folder = (std::filesystem::temp_directory_path() / "playersXXXXXX").string();
    if (!mkdtemp(folder.data())) throw std::runtime_error("no temporary folder");
    const pid_t process = fork();
    if (process == 0) {
        sigprocmask(SIG_SETMASK, &before, nullptr);
        live(folder, play);
    }
    if (process < 0) {
        std::filesystem::remove(folder);
        throw std::runtime_error("no process");
    }
    running[process] = {folder, std::move(onEnd)};
}

void Processes::awaitAll() {
    while (!running.empty()) awaitSome();
}

// Waits for a signal. If the signal tells that a player has ended, reports all players that have ended,
// because several may share one signal. Any other signal ends the players and then this program.
void Processes::awaitSome() {
    int signal = 0;
    sigwait(&awaited, &signal);
    if (signal != SIGCHLD) {
        stopAll();
        sigprocmask(SIG_SETMASK, &before, nullptr);
        raise(signal);
    }
    int status = 0;
    for (pid_t ended; (ended = waitpid(-1, &status, WNOHANG)) > 0;) {
        const auto found = running.extract(ended);
        if (found.empty()) continue;
        const auto& [folder, onEnd] = found.mapped();
        const json11::Json result = readResult(folder);
        std::filesystem::remove_all(folder);
        const bool hangs = WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM;
        onEnd(result, hangs ? "hangs" : result.is_null() ? "crashed" : "");
    }
}

void Processes::stopAll() {
    for (const auto& [process, of] : running) kill(process, SIGKILL);
    for (const auto& [process, of] : running) {
        waitpid(process, nullptr, 0);
        std::filesystem::remove_all(of.folder);
    }
    running.clear();
}
