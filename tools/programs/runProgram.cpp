/*
 * Starts a program with its input in a memory file and its standard error in a pipe, collects what
 * it writes there, and then takes its exit status. The pipe is read to its end before the wait,
 * because a program that fills an unread pipe would block and never exit.
 */
#include "programs/runProgram.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

namespace {

// Returns a file in memory that holds the text. Unlike with a pipe, writing never blocks, even if the program
// does not read the whole text.
int fileWith(const std::string& text) {
    const int file = memfd_create("input", MFD_CLOEXEC);
    for (size_t written = 0; written < text.size();) {
        const ssize_t count = write(file, text.data() + written, text.size() - written);
        if (count < 0 && errno != EINTR) break;
        if (count > 0) written += static_cast<size_t>(count);
    }
    // The program shares this file's offset, so without going back to the start it would find
    // nothing to read.
    lseek(file, 0, SEEK_SET);
    return file;
}

std::string readToEnd(int pipe) {
    std::string text;
    char bytes[4096];
    for (ssize_t count; (count = read(pipe, bytes, sizeof bytes)) != 0;) {
        if (count > 0) text.append(bytes, static_cast<size_t>(count));
        if (count < 0 && errno != EINTR) break;
    }
    return text;
}

int awaitEnd(pid_t program) {
    int status = 0;
    while (waitpid(program, &status, 0) < 0 && errno == EINTR) continue;
    // A program ended by signal 9 gives 137.
    return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

}  // namespace

ProgramEnd runProgram(const std::vector<std::string>& words, const std::string& input) {
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);

    int errors[2];
    if (pipe2(errors, O_CLOEXEC) != 0) return {127, words[0] + ": " + std::strerror(errno) + "\n"};
    const int given = fileWith(input);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, given, STDIN_FILENO);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&files, errors[1], STDERR_FILENO);
    pid_t program = 0;
    // Returns the error number itself instead of setting `errno`, hence `strerror(problem)` below.
    const int problem = posix_spawnp(&program, arguments[0], &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    close(given);
    // `readToEnd` sees the end of the pipe only when no process holds its writing end, so this
    // copy must be closed first.
    close(errors[1]);

    ProgramEnd end{127, words[0] + ": " + std::strerror(problem) + "\n"};
    if (problem == 0) {
        end.told = readToEnd(errors[0]);
        end.status = awaitEnd(program);
    }
    close(errors[0]);
    return end;
}
