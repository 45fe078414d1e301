/*
 * Checks asking a time server over UDP and keeping the right time from its answers. A small server
 * on a thread of its own plays the other side of the NTP exchange, with the time and the packet
 * length set by the test. KestroTime's test then controls the device's clock through SetClock, the
 * engine's timers through passTime() and the device's sleep through a replaced clock_gettime(). It
 * runs as one long sequence, because KestroTime is a single shared object whose state carries over
 * from step to step.
 */
#include "sdk/core/KestroTime.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <cmath>
#include <functional>

#include "SetClock.h"
#include "platform/engine/net/Frames.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TimeServer.h"

namespace {

using Packet = std::string;

// Answers on 127.0.0.1 with the bytes that a test gives it.
class TimeServer {
public:
    // The port is left at 0, so the system picks a free one, and getsockname() then tells which it
    // was. The thread starts last, when the socket is ready for serve().
    TimeServer() : socket_(socket(AF_INET, SOCK_DGRAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&address), size) != 0) std::abort();
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        host = "127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this] { serve(); });
    }
    TimeServer(const TimeServer&) = delete;
    // The shutdown wakes the blocked recvfrom(), which ends serve(). The socket is closed only
    // after the join, so the thread never uses a closed descriptor.
    ~TimeServer() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

    std::string host;
    std::atomic<int> questions = 0;
    std::atomic<int64_t> time = 0;  // seconds since 1970
    // Bytes of the answer to send, at most the 48 that the packet has. 47 makes it one too short.
    std::atomic<size_t> length = 48;
    Packet question;

private:
    void serve() {
        char buffer[100];
        sockaddr_in client;
        socklen_t size = sizeof client;
        while (true) {
            const ssize_t count =
                recvfrom(socket_, buffer, sizeof buffer, 0, reinterpret_cast<sockaddr*>(&client), &size);
            if (count <= 0) return;
            question.assign(buffer, static_cast<size_t>(count));
            // The filler is not zero, so a client that read the time from the wrong place would
            // get a wrong time.
            Packet answer(48, '\x7f');
            // NTP counts from 1900, which is 2208988800 seconds before 1970. The cast keeps the
            // low 32 bits: for 2100000000 the sum is 4308988800 and 14021504 is sent.
            const auto seconds = static_cast<uint32_t>(time + 2208988800);
            for (int i = 0; i < 4; ++i) answer[40 + i] = static_cast<char>(seconds >> (24 - 8 * i));
            ++questions;
            sendto(socket_, answer.data(), length, 0, reinterpret_cast<sockaddr*>(&client), size);
        }
    }

    const int socket_;
    std::thread thread_;
};

void passTime(float seconds) {
    engine::Director::getInstance()->getScheduler()->update(seconds);
}

std::atomic<int> slept = 0;  // seconds for which the device has slept

}  // namespace

// Replaces the system's function. Only the clock that counts from the device's start goes on while the device
// sleeps.
extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept {
    // Goes to the kernel directly, since calling clock_gettime() here would only call this
    // function again.
    const long outcome = syscall(SYS_clock_gettime, clock, time);
    if (clock == CLOCK_BOOTTIME) time->tv_sec += slept;
    return static_cast<int>(outcome);
}

TEST(TimeServer, IsAskedOnce) {
    TimeServer server;
    server.time = 2000000000;
    EXPECT_EQ(askTimeServer(server.host), 2000000000);
    // The first byte, 0x1b, marks a client's question in NTP version 3. The other 47 bytes are
    // zero.
    EXPECT_EQ(server.question, "\x1b" + Packet(47, '\0'));
    server.time = 2100000000;  // counted from 1900, this is more than 32 bits hold
    EXPECT_EQ(askTimeServer(server.host), 2100000000);
    server.time = 2085978496;  // in the answer this is 0: the server does not know the time
    EXPECT_FALSE(askTimeServer(server.host));
    server.length = 47;
    EXPECT_FALSE(askTimeServer(server.host));
    // Four calls made four questions, so neither an unknown time nor a short answer is followed by
    // a second try.
    EXPECT_EQ(server.questions, 4);
    EXPECT_FALSE(askTimeServer("127.0.0.1:1"));
    EXPECT_FALSE(askTimeServer("no.such.host.invalid"));
}

TEST(KestroTime, IsSetRightByTheServer) {
    TimeServer server;
    Servers::current().time = server.host;
    SetClock clock(1700000000);
    KestroTime* const time = KestroTime::getInstance();
    EXPECT_EQ(time->getTimeInfo().timestamp, 1700000000);
    EXPECT_FALSE(time->getTimeInfo().isSynced);

    // A short answer changes nothing, and the next call, after 100 seconds, asks again.
    server.length = 47;
    passTime(0);
    passTime(100);
    EXPECT_TRUE(runFramesUntil([&] { return server.questions == 1; }));
    // Gives the short answer time to arrive. Without the wait, the check below would pass merely
    // by being early.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_FALSE(time->getTimeInfo().isSynced);

    server.length = 48;
    // Ten seconds of difference are corrected, while the device's own time is still reported
    // beside it.
    server.time = 1700000000 - 10;
    passTime(100);
    EXPECT_TRUE(runFramesUntil([&] { return time->getTimeInfo().isSynced; }));
    KestroTimeInfo info = time->getTimeInfo();
    EXPECT_TRUE(info.isCorrected);
    EXPECT_NEAR(static_cast<double>(info.timestamp), 1700000000 - 10, 1);
    EXPECT_EQ(info.calibratedTimestamp, info.timestamp);
    EXPECT_EQ(info.deviceTimestamp, 1700000000);
    EXPECT_EQ(info.utcTime.tm_year, 123);
    EXPECT_EQ(KestroTime::getClientTimestamp(), 1700000000);

    // From now on every fifth call asks.
    for (int i = 0; i < 4; ++i) passTime(100);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(server.questions, 2);
    // Two seconds of difference are too few to correct, so the device's time is used as it is.
    server.time = 1700000000 - 2;
    passTime(100);
    EXPECT_TRUE(runFramesUntil([&] { return !time->getTimeInfo().isCorrected; }));
    EXPECT_EQ(server.questions, 3);
    EXPECT_EQ(time->getTimeInfo().timestamp, 1700000000);

    // The player sets the clock: the time goes on as it was.
    clock.now += 5000;
    info = time->getTimeInfo();
    EXPECT_TRUE(info.isCorrected);
    EXPECT_NEAR(static_cast<double>(info.timestamp), 1700000000, 2);

    // An hour of sleep must count as time passed, which holds only if the time is carried on by
    // the clock that includes sleep.
    slept = 3600;
    EXPECT_NEAR(static_cast<double>(time->getTimeInfo().timestamp), 1700003600, 2);
    Servers::current().time.clear();
}
