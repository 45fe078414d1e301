#include "sdk/core/TimeServer.h"

#include <netdb.h>
#include <poll.h>
#include <sys/select.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdio>
#include <cstring>

namespace {

constexpr uint32_t from1900To1970 = 2208988800;
constexpr int longestWait = 5000;  // milliseconds

using Packet = std::array<uint8_t, 48>;

class Socket {
public:
    Socket() : number(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, IPPROTO_UDP)) {}
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;
    ~Socket() {
        if (number >= 0) close(number);
    }

    // Connects to the server. From then on only packets of that server arrive.
    bool connectTo(const std::string& server) const {
        const size_t colon = server.find(':');
        const std::string port = colon == server.npos ? "123" : server.substr(colon + 1);
        addrinfo wanted{};
        wanted.ai_family = AF_INET;
        wanted.ai_socktype = SOCK_DGRAM;
        addrinfo* found = nullptr;
        if (getaddrinfo(server.substr(0, colon).c_str(), port.c_str(), &wanted, &found) != 0) return false;
        const bool connected = connect(number, found->ai_addr, found->ai_addrlen) == 0;
        freeaddrinfo(found);
        return connected;
    }

    const int number;
};

bool waitForAnswer(int socket) {
    pollfd awaited{socket, POLLIN, 0};
    const int count = poll(&awaited, 1, longestWait);
    if (count < 0) std::fprintf(stderr, "poll 调用失败: %s\n", std::strerror(errno));
    if (count == 0) std::fprintf(stderr, "接收 NTP 响应超时\n");
    return count > 0;
}

}  // namespace

std::optional<int64_t> askTimeServer(const std::string& server) {
    const Socket socket;
    if (socket.number < 0) {
        std::fprintf(stderr, "NTP socket 创建失败: %s\n", std::strerror(errno));
        return {};
    }
    if (socket.number >= FD_SETSIZE) {
        std::fprintf(stderr, "文件描述符超出 select 支持的范围: %d\n", socket.number);
        return {};
    }
    if (!socket.connectTo(server)) return {};

    const Packet request{0x1B};  // SNTP version 3, sent by a client
    if (send(socket.number, request.data(), request.size(), 0) != ssize_t{request.size()}) return {};
    if (!waitForAnswer(socket.number)) return {};
    Packet reply;
    if (recv(socket.number, reply.data(), reply.size(), 0) != ssize_t{reply.size()}) return {};

    uint32_t seconds = 0;  // when the server sent the reply, in seconds since 1900
    for (size_t i = 40; i < 44; ++i) seconds = seconds << 8 | reply[i];
    if (seconds == 0) return {};  // the server does not know the time
    return uint32_t{seconds - from1900To1970};
}
