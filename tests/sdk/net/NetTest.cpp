/*
 * Tests the requests of KestroNet and GameToolNet against a local server: addresses, retries,
 * unpacking of answers, downloads and the packing of texts. The fixture points the shared Servers
 * record at that server. Callbacks made by `note` collect outcomes in `results`, and
 * `waitForResults` runs frames until enough have come, so a test starts requests, waits, and then
 * compares the outcomes with what the server got.
 */
#include <zlib.h>

#include <algorithm>

#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/Servers.h"
#include "sdk/core/TextCodecs.h"
#include "sdk/net/GameToolNet.h"
#include "sdk/net/KestroNet.h"

using Texts = std::vector<std::string>;

// One server plays all the company's.
class NetTest : public JavaTest {
protected:
    NetTest() {
        const std::string host = server.address("");
        Servers& servers = Servers::current();
        servers.houseAd = servers.report = servers.levelStatistics = servers.statistics = host;
        // Reads `answer` anew for each request, so a test can change it between two sends.
        server.answerWith([this](const std::string&) { return answer; });
    }
    // The record is global, and its hosts would otherwise point later tests at a server that is
    // gone.
    ~NetTest() override { Servers::current() = {}; }

    auto note() {
        return [this](const std::string& text) { results.push_back(text); };
    }
    // Counts from the last clearing of `results`, not from the last wait: after one outcome, the
    // next wait asks for 2.
    bool waitForResults(size_t count) {
        return runFramesUntil([&] { return results.size() >= count; });
    }
    std::string firstLine(size_t request) {
        // "GET /x HTTP/1.1" gives "GET /x". A request that has not arrived makes `at` throw.
        const std::string text = server.requests().at(request);
        return text.substr(0, text.find(" HTTP/"));
    }

    std::string answer;
    TestServer server;
    KestroNet& reports = *KestroNet::getInstance();
    GameToolNet& tool = *GameToolNet::getInstance();
    Texts results;
};

TEST_F(NetTest, SendsEachReportToItsAddress) {
    answer = answerOf("");
    reports.sendHttp(REPORT_USER, "%7B%7D&test=1", note(), 0, 0);
    ASSERT_TRUE(waitForResults(1));
    // The text has 17 characters with a null at the 16th, so just the 15 before it may reach the
    // server.
    reports.post(REPORT_LEVEL, std::string("act=203&data=[]\0x", 17), note(), 0, 0);
    ASSERT_TRUE(waitForResults(2));
    EXPECT_EQ(results, Texts({"", ""}));
    // `sendHttp` puts the number of the report in front of the query, whereas `post` sends its
    // text as the body.
    EXPECT_EQ(firstLine(0), "GET /other/www/wwwroot/gateway.php?act=501&data=%7B%7D&test=1");
    EXPECT_EQ(firstLine(1), "POST /appfloor/selfpush/gameframe/www/wwwroot/gateway.php");
    EXPECT_TRUE(server.requests()[1].ends_with("\r\n\r\nact=203&data=[]"));
    // An address in both classes would leave open which of them a report belongs to.
    for (int act = 0; act <= 26; ++act) {
        EXPECT_FALSE(!reports.getUrl(NET_ACT(act)).empty() && !tool.getUrl(NET_ACT(act)).empty()) << act;
    }
}

TEST_F(NetTest, ReportsTravelSealedUnlessTheHostSaysOtherwise) {
    // A host without a scheme gets https, one with http keeps it, and a slash at its end is not
    // doubled.
    Servers::current().report = "example.com:8080";
    EXPECT_EQ(reports.getUrl(REPORT_AD_POSITION),
              "https://example.com:8080/other/www/wwwroot/testAdPos.php?");
    for (const char* const host : {"http://example.com", "http://example.com/"}) {
        Servers::current().report = host;
        EXPECT_EQ(reports.getUrl(REPORT_AD_POSITION), "http://example.com/other/www/wwwroot/testAdPos.php?");
    }
}

TEST_F(NetTest, TriesAgainUntilAnAnswerCounts) {
    // Three retries allow four attempts. Text that is no JSON, status 0 and a 404 with an
    // otherwise good body all fail; the fourth answer counts. The fifth would be asked for only if
    // success did not end the retries.
    const Texts answers = {answerOf("no JSON"), answerOf(R"({"status": 0})"),
                           answerOf(R"({"status": 1})", "404 Not Found"), answerOf(R"({"status": 1})"),
                           answerOf("unasked")};
    std::atomic<size_t> count = 0;
    server.answerWith([&](const std::string&) { return answers.at(count++); });
    reports.sendHttp(REPORT_HOUSE_AD_LIST, "x", note(), 3, 0);
    ASSERT_TRUE(waitForResults(1));
    EXPECT_EQ(results, Texts({R"({"status": 1})"}));
    EXPECT_EQ(server.requests().size(), 4u);
}

TEST_F(NetTest, GivesUpAfterTheLastRetry) {
    answer = answerOf("", "500 Oh");
    reports.post(REPORT_REPLAY, "x", note(), 2, 7);
    engine::Scheduler& scheduler = *engine::Director::getInstance()->getScheduler();
    // Two retries make three attempts. Each pass lets one second go by in the scheduler until the
    // next request shows up.
    for (size_t attempt = 1; attempt <= 3; ++attempt) {
        int seconds = 0;
        ASSERT_TRUE(runFramesUntil([&] {
            if (server.requests().size() == attempt) return true;
            scheduler.update(1);
            ++seconds;
            return false;
        }));
        // The first attempt goes out at once, later ones after 7 seconds or more. It is a lower
        // bound because seconds before the failure was noticed are counted too.
        EXPECT_TRUE(attempt == 1 || seconds >= 7) << attempt << " " << seconds;
    }
    ASSERT_TRUE(waitForResults(1));
    EXPECT_EQ(results, Texts({"NETWORK_FAIL"}));
}

TEST_F(NetTest, SendsNothingWithoutAServer) {
    Servers::current() = {};
    reports.sendHttp(REPORT_USER, "localhost/secret", note(), 0, 0);
    reports.sendHttp(NET_ACT(25), "localhost/secret", note(), 0, 0);
    // The failure is known at once but told in a later frame, so the callback does not run inside
    // `sendHttp`.
    EXPECT_TRUE(results.empty());
    ASSERT_TRUE(waitForResults(2));
    EXPECT_EQ(results, Texts({"NETWORK_FAIL", "NETWORK_FAIL"}));
}

TEST_F(NetTest, TriesAllReportsOfOneKindAgain) {
    Servers::current() = {};  // each attempt fails at once
    // With one retry each, both reports wait at the same time under the same kind, and both
    // callbacks have to come.
    for (const char* const query : {"1", "2"}) reports.sendHttp(REPORT_USER, query, note(), 1, 0);
    EXPECT_TRUE(waitForResults(2)) << "the second report does not replace the first";
}

TEST_F(NetTest, UnpacksAnswersOfTheStatisticsServer) {
    // Repeated letters pack very well, so the unpacked text is many times longer than what was
    // received.
    const std::string longAnswer = R"({"status": 1, "text": ")" + std::string(5000, 'x') + "\"}";
    const struct {
        int act;
        std::string answer, result;
    } cases[] = {
        {18, gzipText(longAnswer), longAnswer},
        {18, gzipText(R"({"status": 0})"), "NETWORK_FAIL"},
        {19, "not packed", ""},
    };
    for (const auto& test : cases) {
        // Without this the wait below would be satisfied by the outcome of the case before.
        results.clear();
        answer = answerOf(test.answer);
        tool.sendHttp(NET_ACT(test.act), "x", note(), 0, 0);
        ASSERT_TRUE(waitForResults(1));
        EXPECT_EQ(results, Texts({test.result})) << test.act;
    }
}

TEST_F(NetTest, LoadsAFileOnceAtATime) {
    engine::FileUtils& files = *engine::FileUtils::getInstance();
    const std::string path = files.baseWritablePath() + "loaded";
    answer = answerOf(std::string(1000, 'x'));
    EXPECT_TRUE(reports.downloadFile(server.address("/a"), path, note(), ""));
    // Refused while the first download to that path is still under way.
    EXPECT_FALSE(reports.downloadFile(server.address("/a"), path, note(), ""));
    ASSERT_TRUE(runFramesUntil([&] { return !results.empty() && results.back() == "DOWNLOAD_SCUESS"; }));
    // The full progress is told before the success, so it is the last outcome but one.
    EXPECT_EQ(results[results.size() - 2], "DOWNLOAD_PROGRESS100.00");
    EXPECT_EQ(files.readText(path).size(), 1000u);

    // Also from its own end.
    results.clear();
    answer = answerOf("", "404 Not Found");
    bool accepted = false;
    tool.downloadFile(
        server.address("/b"), path,
        [&](const std::string& outcome) {
            results.push_back(outcome);
            // By the time the callback runs, the path has to be free again. The three outcomes are
            // that of the first download and one from each of the two started here.
            accepted = reports.downloadFile(server.address("/b"), path, note(), "");
            tool.downloadFile(server.address("/b"), path, note(), "");
        },
        "");
    ASSERT_TRUE(waitForResults(3));
    EXPECT_TRUE(accepted);
    EXPECT_EQ(results, Texts({"DOWNLOAD_FAIL", "DOWNLOAD_FAIL", "DOWNLOAD_FAIL"}));
    files.removeFile(path);
}

TEST_F(NetTest, PacksTexts) {
    for (const std::string text : {"", "a", "{\"k\": \"值\"}"}) {
        EXPECT_EQ(tool.decrypt(tool.encrypt(text)), text);
        EXPECT_EQ(tool.UnGzip(tool.gzip(text)), text);
    }
    // Even an empty text has a packed form of some length, so it can be told from "damaged", which
    // opens to nothing.
    EXPECT_EQ(tool.encrypt("").size(), 31u);
    EXPECT_EQ(tool.decrypt("damaged"), "");
    // The upper bound is included, else a range from 5 to 5 would hold no number.
    EXPECT_EQ(tool.randomInt(5, 5), 5);
    EXPECT_EQ(tool.randomString(40).size(), 40u);

    const std::vector<uint8_t> packed = tool.zip("four");
    uint8_t target[4] = {};
    // Four bytes are just enough for "four". With a target of three the stream cannot come to its
    // end, and the result has to say so.
    EXPECT_EQ(gzDecompress(packed.data(), packed.size(), target, 4), Z_STREAM_END);
    EXPECT_EQ(std::string(target, target + 4), "four");
    EXPECT_NE(gzDecompress(packed.data(), packed.size(), target, 3), Z_STREAM_END);
}
