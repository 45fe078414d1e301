#pragma once

#include <filesystem>

#include "KestroAd/AdFolders.h"
#include "KestroAd/KestroAd.h"
#include "engine/files/FileUtils.h"
#include "json11/parseOrNull.h"
#include "platform/engine/net/Frames.h"
#include "platform/engine/net/TestServer.h"
#include "sdk/analytics/SentEvents.h"
#include "sdk/core/KestroFile.h"
#include "sdk/core/KestroTool.h"
#include "sdk/core/Servers.h"

// House ads with a server of their own, and the archives that come with the game. Places live as long as the
// program: each case has its own. Between cases the common folder is emptied.
class HouseAdTest : public EventTest {
protected:
    using Json = json11::Json;
    using Texts = std::vector<std::string>;

    HouseAdTest() {
        files.setSearchPaths({"res"});
        files.removeFolder(folder);
        files.createFolder(folder);
        Servers::current().houseAd = Servers::current().adTracking = server.address("");
        server.answerWith([this](const std::string& request) {
            if (request.find("act=106") != request.npos) return answerOf(adList);
            if (request.find(".zip") == request.npos) return answerOf(R"({"status": 1})");
            const std::string name = request.substr(5, request.find(".zip") - 1);
            return answerOf(files.readText("res/" + name));
        });
        KestroFile::getInstance()->setDeviceId("");
        calls();
    }
    ~HouseAdTest() override { Servers::current() = {}; }

    // What the server tells of ads from now on.
    void offer(const Texts& names) {
        Json::array ads;
        for (const std::string& name : names) {
            const std::string id = "id of " + name;
            ads.push_back(Json::object{{"productId", "game." + name},
                                       {"adsId", id},
                                       {"Path", server.address("/" + name + ".zip?v=2")}});
        }
        const std::string data = KestroTool::getInstance()->encrypt(Json(ads).dump());
        adList = Json(Json::object{{"status", 1}, {"data", data}}).dump();
    }

    // A list of earlier runs, with the folders of these ads.
    static std::string storeAds(const std::string& placement, const Texts& folders) {
        Json::array entries;
        for (const std::string& folder : folders) {
            const Json entry = Json::array{"game." + folder, "id of " + folder, folder};
            entries.insert(entries.end(), 2, entry);
        }
        KestroFile::getInstance()->setAdDataArrayString(placement, Json(entries).dump());
        return placement;
    }

    void unpack(const std::string& name) const {
        const std::string archive = name + ".zip";
        files.writeBytes(files.readBytes(archive), folder + archive);
        ASSERT_TRUE(unpackAd(archive));
    }

    // What the server was told, without the ad lists asked for.
    Texts reports() {
        Texts lines;
        for (const std::string& request : server.requests()) {
            if (request.find("act=106") == request.npos && request.find(".zip") == request.npos)
                lines.push_back(request.substr(4, request.find(" HTTP/") - 4));
        }
        return lines;
    }

    static Json decode(const std::string& payload) {
        return json11::parseOrNull(KestroTool::getInstance()->decrypt(payload));
    }

    engine::FileUtils& files = *engine::FileUtils::getInstance();
    const std::string folder = adPath("");
    std::string adList = R"({"status": 0})";
    TestServer server;
};
