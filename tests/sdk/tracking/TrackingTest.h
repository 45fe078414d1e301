#pragma once

#include <algorithm>

#include "_Lib/DayNumbers.h"
#include "engine/files/UserStore.h"
#include "engine/net/HttpClient.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "platform/jni/JavaTest.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/ServerSendController.h"
#include "sdk/core/Servers.h"
#include "sdk/core/SetClock.h"
#include "sdk/net/GameToolNet.h"
#include "sdk/tracking/AdNotices.h"
#include "sdk/tracking/GTUser.h"
#include "storage/SQLiteManager.h"

constexpr int firstDay = 19676;
constexpr int noon = firstDay * secondsADay + secondsADay / 2;

// Base of tests of tracking: a new installation at noon of a day of UTC, and a server that answers reports.
class TrackingTest : public JavaTest {
protected:
    TrackingTest() {
        for (const char* const key :
             {"user_data_gt_214_201", "user_data_gt_last_startLevel_201",
              "user_data_gt_last_startLevel_finishState_201", "user_date_gt_today_index",
              "user_date_gt_today_send_to_server_count", "user_date_gt_is_updated_hasSubmit",
              "user_data_gt_unsendList_prop_202", "user_data_gt_unsendList_purchase_203",
              "user_data_gt_autIndex_prop_202", "user_data_gt_autIndex_purchase_202"}) {
            store.remove(key);
        }
        Servers::current() = {};
        file = {};
        answer("platform.getPackageName", "a.b");
        answer("platform.getAppVersion", "129");
        file.setFirstLaunchSec(noon);
        file.setFirstLaunchMin(noon / 60);
        file.setGTStatisticsUser(false);
        ServerSendController::getInstance()->resetAllOnPause();
    }
    ~TrackingTest() override {
        AdNotices::current() = {};
        Servers::current() = {};
        endReports();
    }

    // Late answers and further tries would reach the next test.
    static void endReports() {
        engine::Scheduler& scheduler = *engine::Director::getInstance()->getScheduler();
        scheduler.unscheduleAll(gtuser2::GTUser::getInstance());
        engine::HttpClient::getInstance()->finish(std::chrono::minutes(1));
        for (int tries = 0; tries < 10; ++tries) scheduler.update(5);
    }

    std::string host() const { return server.address(""); }

    // What stands behind `start` in the requests, without the rest of their first lines.
    std::vector<std::string> reports(const std::string& start) {
        std::vector<std::string> found;
        for (const std::string& request : server.requests()) {
            if (request.find(start) == request.npos) continue;
            const size_t at = request.find(start) + start.size();
            found.push_back(request.substr(at, request.find_first_of(" \r", at) - at));
        }
        return found;
    }

    // The same once there are so many. In place of those that do not come stand empty texts.
    std::vector<std::string> waitFor(const std::string& start, size_t count) {
        EXPECT_TRUE(runFramesUntil([&] { return reports(start).size() >= count; })) << count << start;
        std::vector<std::string> found = reports(start);
        found.resize(std::max(count, found.size()));
        return found;
    }

    static std::string packedAnswer(const std::string& text) {
        return answerOf(GameToolNet::getInstance()->gzip(text));
    }

    SetClock clock{noon};
    engine::UserStore& store = *engine::UserStore::getInstance();
    KestroFile& file = *KestroFile::getInstance();
    TestServer server{[](const std::string&) { return answerOf(R"({"status": 1})"); }};
};
