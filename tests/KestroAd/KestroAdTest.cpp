/*
 * Takes house ads from the server's list to archives, folders, icons, shows and clicks. Most cases
 * store a list or offer one on the test server, make a place for it, and let frames run until the
 * expected state or request is there. Lists hold each ad twice, so with two ads the indexes 0 and
 * 1 belong to the first, 2 and 3 to the second. The controllers are shared by the whole program
 * and keep their places between cases, while the folder of the ads is emptied.
 */
#include "KestroAd/KestroAd.h"

#include <algorithm>

#include "KestroAd/AdFolders.h"
#include "KestroAd/HouseAdTest.h"
#include "KestroAd/KestroAdController.h"
#include "KestroAd/KestroIconAdController.h"
#include "KestroAd/ShippedAds.h"
#include "engine/files/UserStore.h"

namespace fs = std::filesystem;

class KestroAdTest : public HouseAdTest {
protected:
    // A second place with the same id reads the stored list again, which is how cases play the
    // next run of the game.
    static KestroAd& place(const std::string& id) { return *new KestroAd(id); }

    std::string storedList(const std::string& id) const {
        return KestroFile::getInstance()->getAdDataArrayString(id);
    }
    bool waitFor(const std::function<bool()>& isTrue) { return runFramesUntil(isTrue); }
};

TEST_F(KestroAdTest, AdsComeFromTheServerAndStay) {
    offer({"pebbleFerry", "lanternMoth"});
    KestroAd& ads = place("1");
    ads.requestAdArray("phone");
    // Indexes 0 and 2 are the first entries of the two ads, so both archives must have been
    // unpacked before the checks begin.
    ASSERT_TRUE(waitFor([&] { return !ads.getAdResData(0).is_null() && !ads.getAdResData(2).is_null(); }));
    EXPECT_EQ(ads.getAdMaxNum(), 4) << "each twice";
    EXPECT_EQ(ads.getAdPlacementIdSavedAll(),
              ",id of pebbleFerry,id of pebbleFerry,id of lanternMoth,id of lanternMoth");
    EXPECT_EQ(ads.getAdResData(1), ads.getAdResData(0)) << "one archive for both";
    ads.updateIconCcbiPathArray();
    ASSERT_EQ(ads.getIconCcbiPathArray().size(), 2u);
    // Icons are listed once for each ad, under the index of its first entry: the second icon is
    // lanternMoth's, with index 2.
    EXPECT_EQ(ads.getIconCcbiPathArray()[1].adIndex, 2);
    EXPECT_EQ(ads.getIconCcbiPathArray()[1].plistPath, folder + "lanternMoth/lanternMoth_adIcon.plist");

    const std::string request = server.requests()[0];
    // The 6 skips "&data=" itself; what lies between it and " HTTP/" is the encrypted text.
    const size_t begin = request.find("&data=") + 6;
    EXPECT_TRUE(request.starts_with("GET /newPush/www/wwwroot/gateway.php?act=106&data="));
    const Json told = decode(request.substr(begin, request.find(" HTTP/") - begin));
    EXPECT_EQ(told.dump(),
              R"({"DeviceID": "phone", "adPLList": [], "country": "US", "lan": "en", "launchDay": 1, )"
              R"("maxLevel": 0, "placementId": "1", "screen": "portrait", "sdkVersion": 2})");

    std::vector<SentEvent> events = sent();
    std::erase_if(events, [](const SentEvent& event) { return event.properties["ad_id"].is_null(); });
    ASSERT_EQ(events.size(), 3u);
    // The event names an ad once, although the list holds it twice.
    EXPECT_EQ(events[0].properties["ad_id"], ",id of pebbleFerry,id of lanternMoth");
    EXPECT_EQ(events[0].properties["type"], 1);

    // The next run knows them without the server.
    EXPECT_EQ(place("1").getAdResData(2), ads.getAdResData(2));
}

TEST_F(KestroAdTest, InstalledGamesAreNotAdvertised) {
    offer({"pebbleFerry"});
    // One ad is known from an earlier run and another is offered now. Both count as installed, so
    // the list must lose the old one and not take the new one.
    storeAds("2", {"kettleGarden"});
    KestroAd& ads = place("2");
    answer("platform.isInstalledApp", "true");
    ads.requestAdArray("phone");
    ASSERT_TRUE(waitFor([&] { return ads.getAdMaxNum() == 0; }));
    EXPECT_EQ(storedList("2"), "[]");
    EXPECT_EQ(ads.getAdPlacementIdSavedAll(), "0");
    const std::vector<Json> installed = KestroAdController::getInstance()->getInstalledAdArray();
    EXPECT_TRUE(std::ranges::count(installed, Json("game.pebbleFerry")));
}

TEST_F(KestroAdTest, AGameIsNotAdvertisedOnceThePlayerHasIt) {
    unpack("pebbleFerry");
    unpack("lanternMoth");
    storeAds("11", {"pebbleFerry", "lanternMoth"});
    auto& ads = *new KestroInterstitialAd("11");
    KestroIconAdController& icons = *KestroIconAdController::getInstance();
    icons.init("11");
    EXPECT_EQ(ads.getValidAdResData()[0], folder + "pebbleFerry");
    EXPECT_EQ(ads.findOfferedIcons().size(), 2u);
    // Nothing is requested or stored again from here on: the place has to ask about installed
    // games each time it is asked for an ad. With pebbleFerry's entries 0 and 1 out, the next icon
    // is lanternMoth's at index 2.
    answer("platform.isInstalledApp(game.pebbleFerry)", "true");
    EXPECT_EQ(ads.getValidAdResData()[0], folder + "lanternMoth");
    EXPECT_EQ(ads.findOfferedIcons().size(), 1u);
    EXPECT_EQ(icons.getNextIconPath().adIndex, 2);
    answer("platform.isInstalledApp", "true");
    EXPECT_TRUE(ads.getValidAdResData().is_null());
}

TEST_F(KestroAdTest, SmallPhonesAskForNoAds) {
    // The limit lies between these two values: 2700 asks for nothing, 2701 does.
    answer("platform.getTotalMemory", "2700");
    place("3").requestAdArray("small");
    answer("platform.getTotalMemory", "2701");
    place("3").requestAdArray("large");
    ASSERT_TRUE(waitFor([&] { return !server.requests().empty(); }));
    EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(KestroAdTest, FoldersTellWhatAnAdConsistsOf) {
    const std::string own = folder + "ad test/";
    storeAds("4", {"ad test"});
    KestroAd& ads = place("4");
    // The folder is created anew each time because the place removes folders that are incomplete.
    const auto fill = [&](const Texts& names) {
        fs::create_directories(own);
        for (const std::string& name : names) files.writeText("x", own + name);
    };
    // The result gives the folder, then its plist, jpg, mp3 and png files. The layout, the icon,
    // zubAdPng1.png and a.JPG with its capitals must not appear among them.
    fill({"ZubInterstitialAd.ccbi", "a.plist", "a.JPG", "b.jpg", "c.mp3", "d.png", "zubAdPng1.png",
          "x_adIcon.png"});
    EXPECT_EQ(ads.getAdResData(0),
              Json(Json::array{folder + "ad test", Json::array{"a.plist"}, Json::array{"b.jpg"},
                               Json::array{"c.mp3"}, Json::array{"d.png"}}));
    const std::vector<std::string> searchPaths = files.searchPaths();
    // A folder among the search paths counts as being on screen and is kept even though its icon
    // is incomplete. Once the old paths are back, the same question removes it.
    files.addSearchPath(own, true);
    EXPECT_EQ(ads.getIconCcbiPath(0).adIndex, -1) << "no icon";
    EXPECT_TRUE(fs::exists(own)) << "it is on screen";
    files.setSearchPaths(searchPaths);
    EXPECT_EQ(ads.getIconCcbiPath(0).adIndex, -1);
    EXPECT_FALSE(fs::exists(own)) << "incomplete";
    fill({"a.plist"});
    EXPECT_TRUE(ads.getAdResData(0).is_null());
    EXPECT_FALSE(fs::exists(own));
    EXPECT_TRUE(ads.getAdResData(-1).is_null());
    // One stored ad makes two entries, 0 and 1, so 2 is the first index past the end.
    EXPECT_TRUE(ads.getAdResData(2).is_null());
    EXPECT_EQ(ads.getAdPlacementIdByMapIndex(-1), "0");
}

TEST_F(KestroAdTest, AddressesNameTheirArchiveBeforeOrInTheQuestionPart) {
    // The slash in the sign must not be taken for the last one of the path. In the second address
    // the path names no archive, so the question part has to.
    EXPECT_EQ(adArchiveName("https://a.b/ads/game.zip?v=2&sign=a/b+c"), "game.zip");
    EXPECT_EQ(adArchiveName("https://a.b/load?file=ads/game.zip"), "game.zip");
}

// Names from outside never lead to the folder in which all ads lie, nor out of it.
TEST_F(KestroAdTest, StrangeNamesHarmNothing) {
    // This file lies beside the ad folders and would vanish if a strange name led to the common
    // folder and that were removed.
    files.writeText("x", folder + "ad test.txt");
    Texts names = {"", ".", "..", "/.", "/..", "/"};
    // Without its ".zip", the name "..zip" would leave ".", which is the common folder itself.
    for (const char* path : {"/", "/..zip", "/ad.json"}) names.push_back(server.address(path));
    Json::array entries = {Json::array{}, Json::array{"game.x", "5"}, "text"};
    for (const std::string& name : names) entries.push_back(Json::array{"game.x", "5", name});
    KestroFile::getInstance()->setAdDataArrayString("5", Json(entries).dump());
    KestroAd& ads = place("5");
    ads.startDownloadTask();
    ads.updateIconCcbiPathArray();
    for (int i = 0; i < ads.getAdMaxNum(); ++i) EXPECT_TRUE(ads.getAdResData(i).is_null()) << i;
    // Nothing can be waited for here, so 50 frames give an unwanted request the chance to show up.
    for (int i = 0; i < 50; ++i) frame(0.01);
    EXPECT_TRUE(server.requests().empty());
    EXPECT_TRUE(ads.getIconCcbiPathArray().empty());
    EXPECT_TRUE(files.fileExists(folder + "ad test.txt"));
    ads.clickAd(0);
    EXPECT_EQ(ads.getAdPlacementIdByMapIndex(0), "0");
}

TEST_F(KestroAdTest, ShowsAndClicksAreReported) {
    storeAds("6", {"pebbleFerry"});
    KestroAd& ads = place("6");
    // Index 7 is past the two entries and must report nothing, so the single report awaited next
    // is that of index 1.
    ads.showAd(7);
    ads.showAd(1);
    // Waiting here fixes the impression as the first report. The two reports of the click may
    // arrive in either order.
    ASSERT_TRUE(waitFor([&] { return reports().size() == 1; }));
    ads.clickAd(0);
    ASSERT_TRUE(waitFor([&] { return reports().size() == 3; }));
    const std::vector<std::string> java = calls();
    EXPECT_TRUE(std::ranges::count(java, "platform.showMarketForKestro,game.pebbleFerry"));

    Texts lines = reports();
    // Only the click's reports are sorted: "/adtrack" comes before "/newPush", which puts the
    // tracking call at 1 and the gateway call at 2.
    std::sort(lines.begin() + 1, lines.end());
    const std::string gateway = "/newPush/www/wwwroot/gateway.php?act=105&data=";
    EXPECT_TRUE(lines[1].starts_with("/adtrack/www/wwwroot/push/tracking.php?dd="));
    EXPECT_TRUE(
        lines[1].ends_with("&placementId=6&adsId=id+of+pebbleFerry&pn=game.pebbleFerry&lan=en"
                           "&country=US&launchDay=1&maxLevel=0"));
    for (const auto& [line, event] : {std::pair(0, "Impressions"), {2, "Click"}}) {
        ASSERT_TRUE(lines[static_cast<size_t>(line)].starts_with(gateway));
        const Json told = decode(lines[static_cast<size_t>(line)].substr(gateway.size()));
        EXPECT_EQ(told["cmd"], event);
        EXPECT_EQ(told["adsId"], "id of pebbleFerry");
    }
}

TEST_F(KestroAdTest, PlacesForTheWholeScreenGoThroughTheirAds) {
    KestroAdController& controller = *KestroAdController::getInstance();
    // The controller keeps its places until the program ends. Being static, this check runs only
    // once, before the first init below, and would not fail when the case is repeated.
    [[maybe_unused]] static const bool beginsWithoutPlaces = [&] {
        EXPECT_EQ(controller.getKestroInterstitialAd("none"), nullptr);
        EXPECT_FALSE(controller.isHasAd("none"));
        return true;
    }();
    unpack("lanternMoth");
    controller.init({{"0", storeAds("7", {"pebbleFerry", "lanternMoth"})}, {"other", "8"}});
    // "0" already has place 7, so this must change nothing.
    controller.addAdInit("0", "8");
    // A name without a place gets the one of "0".
    KestroInterstitialAd* const ads = controller.getKestroInterstitialAd("none");
    ASSERT_EQ(ads, controller.getKestroInterstitialAd("0"));
    EXPECT_EQ(ads->getAdPlacementId(), "7") << "the first stays";

    EXPECT_EQ(ads->getValidAdResData()[0], folder + "lanternMoth");
    // Only lanternMoth is unpacked, so looking for a valid ad has moved the index to 2. closeAd()
    // goes on by one entry and wraps after the fourth, even to index 0, whose ad has no folder.
    for (const int index : {2, 3, 0}) {
        EXPECT_EQ(ads->getCurShowAdIndex(), index);
        ads->closeAd();
    }
    EXPECT_TRUE(controller.getValidAdResData("other").is_null()) << "an empty list";

    // An empty device id must not count as the first request; the real one is stored and makes the
    // places ask the server.
    controller.firstRequestAdMap("");
    EXPECT_EQ(KestroFile::getInstance()->getDeviceId(), "");
    controller.firstRequestAdMap("phone");
    EXPECT_EQ(KestroFile::getInstance()->getDeviceId(), "phone");
    EXPECT_TRUE(waitFor([&] { return server.requests().size() >= 2; }));
}

TEST_F(KestroAdTest, IconsComeOneAfterTheOther) {
    KestroIconAdController& icons = *KestroIconAdController::getInstance();
    // An earlier case may have left its place in the controller, but the emptied folder has no
    // icons for it.
    EXPECT_EQ(icons.getNextIconPath().adIndex, -1);
    unpack("pebbleFerry");
    unpack("kettleGarden");
    icons.init(storeAds("9", {"pebbleFerry", "lanternMoth", "kettleGarden"}));
    // lanternMoth was not unpacked, so its entries 2 and 3 are passed over, and after 5 it starts
    // again at 0.
    for (const int index : {0, 1, 4, 5, 0}) EXPECT_EQ(icons.getNextIconPath().adIndex, index);
    icons.init("an empty place");
    EXPECT_EQ(icons.getNextIconPath().adIndex, -1);
}

TEST_F(KestroAdTest, AdsOfTheGameStandInUntilTheServerAnswers) {
    // "[]" is a stored list without ads, unlike the empty text set for place 10 below, which means
    // that there is no list.
    KestroFile::getInstance()->setAdDataArrayString("20", "[]");
    unpackShippedAds();
    const Json shipped = json11::parseOrNull(files.readText("house_ads.json"));
    const int count = 2 * static_cast<int>(shipped["ads"].array_items().size());  // each twice
    KestroAd& ads = place("10");
    EXPECT_EQ(ads.getAdMaxNum(), count);
    // Without a stored list and a server address, the request itself has to bring the shipped ads
    // back and store them.
    KestroFile::getInstance()->setAdDataArrayString("10", "");
    Servers::current().houseAd = "";
    ads.requestAdArray("phone");
    ASSERT_TRUE(waitFor([&] {
        frame(1);
        return !storedList("10").empty();
    }));
    for (int i = 0; i < count; ++i) EXPECT_FALSE(ads.getAdResData(i).is_null()) << i;
    EXPECT_EQ(place("10").getAdMaxNum(), count);
    // The shipped ads were unpacked while a server was set, so the empty list stayed. The address
    // is empty by now, and unpacking again replaces that list.
    EXPECT_EQ(place("20").getAdMaxNum(), 0);
    unpackShippedAds();
    EXPECT_EQ(place("20").getAdMaxNum(), count) << "without a server, each start takes what the game brings";
}

TEST_F(KestroAdTest, ANewVersionOfTheGameBringsItsAdsAnew) {
    const std::string icon = folder + "kettleGarden/kettleGarden_adIcon.ccbi";
    unpackShippedAds();
    // Read before the file is overwritten, as the comparison at the end needs the shipped text.
    const std::string shipped = files.readText(icon);
    files.writeText("of the old version", icon);
    // A digest that differs from the shipped archive's marks the unpacked folder as outdated.
    engine::UserStore::getInstance()->setText("shippedAd_kettleGarden", "digest of the old archive");
    unpackShippedAds();
    EXPECT_EQ(files.readText(icon), shipped);
}

// An older version of the game unpacked ads in their place, and removed the archive at the end.
TEST_F(KestroAdTest, AnAdThatWasNotUnpackedToItsEndIsUnpackedAnew) {
    const std::string icon = folder + "kettleGarden/kettleGarden_adIcon.ccbi";
    unpackShippedAds();
    files.removeFile(icon);
    // The stored digest is left alone, so it gives no reason to unpack again. The archive inside
    // the ad's folder stands for the unpacking that was cut short.
    files.writeBytes(files.readBytes("kettleGarden.zip"), folder + "kettleGarden.zip");
    unpackShippedAds();
    EXPECT_TRUE(files.fileExists(icon));
}

TEST_F(KestroAdTest, AnAdStaysUntilItsNewVersionIsWhole) {
    unpackShippedAds();
    std::string damaged = files.readText("kettleGarden.zip");
    damaged[damaged.size() / 2] ^= 1;  // in a picture, after two whole files
    files.createFolder(folder + "new/");
    files.writeText(damaged, folder + "new/kettleGarden.zip");
    // Put in front of "res", so the damaged archive is found instead of the shipped one. Its
    // digest differs, which starts an update that cannot be finished, and the folder unpacked
    // before has to survive it.
    files.addSearchPath(folder + "new/", true);
    unpackShippedAds();
    EXPECT_TRUE(files.fileExists(folder + "kettleGarden/kettleGarden_adIcon.ccbi"));
}
