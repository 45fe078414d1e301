/*
 * Runs ZubWise against real banks built for the test and compares what reaches the loudspeaker,
 * the returned values, the message texts and the stored settings. The suite builds the banks once;
 * each test starts without stored settings and ends with a reset of the shared instance. Sounds
 * and callbacks need frames to pass, so tests either wait for a condition with waitUntil() or
 * record a whole call with hear(). Samples are tiny numbers that tell which file was played.
 */
#include "audio/ZubWise.h"

#include <gtest/gtest.h>

#include "engine/files/FileUtils.h"
#include "engine/files/UserStore.h"
#include "platform/engine/Stage.h"
#include "platform/engine/files/TestPackage.h"
#include "platform/soundengine/BankFolder.h"
#include "soundengine/SoundEngine.h"
#include "support/Loudspeaker.h"
#include "support/SearchedFolder.h"

using namespace engine;

namespace {

// "hum" keeps sounding until it is stopped, which the tests of suppression and stopping rely on.
// "bird" plays the same file once and fades with distance up to 10000. "height" is on both clicks
// but not on "hum".
const char* const mainBank = R"json({"format": 1,
    "parameters": {"height": 0},
    "sounds": {
        "click1": {"file": "click1.wav", "curves": [{"parameter": "height", "changes": "volume", "points": []}]},
        "click2": {"file": "click2.wav", "curves": [{"parameter": "height", "changes": "volume", "points": []}]},
        "hum": {"file": "hum.wav", "loops": 0},
        "bird": {"file": "hum.wav", "range": 10000}
    },
    "choices": {
        "step": {"switch": "ground", "when": {"ground1": "click1", "ground2": "click2"}},
        "sky": {"state": "weather", "when": {"fog": "click1", "rain": "click2"}}
    },
    "events": {
        "click1": [{"play": "click1"}], "click2": [{"play": "click2"}], "hum": [{"play": "hum"}],
        "bird": [{"play": "bird"}], "step": [{"play": "step"}], "sky": [{"play": "sky"}],
        "muteSFX": [{"mute": "SFX"}], "unmuteSFX": [{"unmute": "SFX"}],
        "muteBGM": [{"mute": "BGM"}], "unmuteBGM": [{"unmute": "BGM"}]
    }})json";

// Banks in the folder "res" of the package, and one elsewhere.
class ZubWiseTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        newScene();
        FileUtils::getInstance()->addSearchPath("res");
        const BankFolder folder;
        const std::map<std::string, std::string> sounds = {
            {"click1.wav", wavOf({1})},
            {"click2.wav", wavOf({2})},
            {"hum.wav", wavOf(std::vector<int16_t>(500, 1000))}};
        auto files = sounds;
        files["bank.json"] = mainBank;
        // make() returns an error text, so an empty one means that the bank was built. The same
        // map is used for the next bank with only its description replaced.
        ASSERT_EQ(folder.make("Main", files), "");
        files["bank.json"] = R"json({"format": 1})json";
        ASSERT_EQ(folder.make("Init", files), "");
        files["bank.json"] = R"json({"format": 1, "sounds": {"late": {"file": "click2.wav"}},
                                     "events": {"late": [{"play": "late"}]}})json";
        ASSERT_EQ(folder.make("Extra", files), "");
        for (const std::string file : {"Main.bnk", "Main.txt", "Init.bnk", "Init.txt"})
            writePackageFile("res/" + file, folder.read(file));
        // "Extra" goes to the writable folder and not into "res", so that its events are not found
        // by name but only through the full path of the bank.
        for (const std::string file : {"Extra.bnk", "Extra.txt"})
            FileUtils::getInstance()->writeText(folder.read(file), elsewhere() + file);
    }
    static std::string elsewhere() { return FileUtils::getInstance()->writablePath(); }

    // Without this, settings stored by an earlier test, such as a muted SFX, would silence the
    // sounds of the next one.
    ZubWiseTest() { UserStore::getInstance()->remove("_2021_02_27_ZubWise"); }
    // Callbacks given to ZubWise capture locals of the test body, which are gone by now. The reset
    // must therefore forget the pending ones without calling them; TellsNobodyAfterItsEnd checks
    // that.
    ~ZubWiseTest() override { ZubWise::getInstance()->clearAndReset(); }

    // Frames pass while the sounds play.
    static bool waitUntil(const std::function<bool()>& condition) {
        return Loudspeaker::waitUntil([&] {
            runFrames(1);
            return condition();
        });
    }

    // What comes out once the sounds that the call starts have ended.
    template <class Call>
    static std::vector<int16_t> hear(const Call& call) {
        // The speaker has to exist before the call, or the first samples would be missed.
        const Loudspeaker speaker;
        call();
        runFrames(1);
        Loudspeaker::listen(600);
        // Silence is left out of the result: 600 frames are listened to, yet a click of one sample
        // gives just two values, one for each channel.
        return speaker.sounds();
    }

    using Sounds = std::vector<int16_t>;
    static inline const Sounds click1 = {1, 1}, click2 = {2, 2};
};

}  // namespace

TEST_F(ZubWiseTest, PostsAnEventThatPlaysOnlyByForce) {
    ZubWise& sounds = *ZubWise::getInstance();
    int ends = 0;
    const auto count = [&] { ++ends; };
    const ZWReturn first = sounds.postEvent("hum", false, count);
    EXPECT_TRUE(first.found);
    EXPECT_EQ(first.postMode, ZWReturn::Posted);
    EXPECT_EQ(first.eventId, SoundEngine::idOf("hum"));
    EXPECT_NE(first.playingId, 0u);
    // The first "hum" still plays, so a post without force is refused. It gets no playing id, and
    // its callback is never called, as the counts of ends below show.
    const ZWReturn second = sounds.postEvent("hum", false, count);
    EXPECT_EQ(second.postMode, ZWReturn::Suppressed);
    EXPECT_EQ(second.playingId, 0u);
    const ZWReturn third = sounds.postEvent("hum", true, count);
    EXPECT_EQ(third.postMode, ZWReturn::Forced);
    EXPECT_TRUE(sounds.getMessages().warnings.ends_with(
        "Tip:hum(Event)未生效,因为事件参数`ForcePostEvent`不允许叠加\n"
        "Tip:hum(Event)成功强制生效,但可能导致多个该事件叠加活动," +
        std::to_string(third.eventId) + "(EventID)\n"));

    sounds.stop(third);
    EXPECT_TRUE(waitUntil([&] { return ends == 1; }));
    // Stopping by the returned value ended only the third post. The first is still active and goes
    // on blocking, until the stop by name ends it too.
    EXPECT_EQ(sounds.postEvent("hum", false, count).postMode, ZWReturn::Suppressed);
    sounds.stop("hum");
    EXPECT_TRUE(waitUntil([&] { return ends == 2; }));

    // The end of an event may post it anew.
    EXPECT_TRUE(
        sounds.postEvent("click1", false, [&] { sounds.postEvent("click1", false, count); }).playingId);
    // The inner post is made without force, so it succeeds only if "click1" no longer counts as
    // active when its callback runs. Otherwise count would never be called and the wait would
    // fail.
    EXPECT_TRUE(waitUntil([&] { return ends == 3; }));
}

TEST_F(ZubWiseTest, PlaysTheBanksOfAnUpdate) {
    const BankFolder folder;
    const SearchedFolder update;
    const auto bring = [&](const std::string& bank, const char* description) {
        EXPECT_EQ(folder.make(bank, {{"bank.json", description}, {"new.wav", wavOf({3})}}), "");
        // A bank needs both files: the .bnk with the sounds and the .txt from which its event
        // names are learned.
        for (const std::string& file : {bank + ".bnk", bank + ".txt"}) update.write(file, folder.read(file));
    };
    const auto hearEvent = [](const std::string& name) {
        return hear([&] { ZubWise::getInstance()->postEvent(name, true, nullptr); });
    };
    bring("Init", R"({"format": 1})");
    bring(
        "New",
        R"json({"format": 1, "sounds": {"new": {"file": "new.wav"}}, "events": {"new": [{"play": "new"}]}})json");
    EXPECT_EQ(hearEvent("new"), Sounds({3, 3}));
    EXPECT_EQ(hearEvent("click1"), click1);
    ZubWise::getInstance()->setSFXEnable(false);
    // The switch also reaches sounds of a bank that came with the update.
    EXPECT_EQ(hearEvent("new"), Sounds());

    // Main has been loaded by now, so the reset comes before its files are replaced. SFX is still
    // stored as off, but the new Main has no "muteSFX" event, and so the click is heard.
    ZubWise::getInstance()->clearAndReset();
    bring("Main", R"json({"format": 1, "sounds": {"click1": {"file": "new.wav"}},
                          "events": {"click1": [{"play": "click1"}]}})json");
    EXPECT_EQ(hearEvent("click1"), Sounds({3, 3}));
}

TEST_F(ZubWiseTest, DoesNothingForUnknownNames) {
    ZubWise& sounds = *ZubWise::getInstance();
    // Init.txt is left out when the descriptions are read. That is noted among the errors, though
    // the text says "Warn".
    EXPECT_EQ(sounds.getMessages().errors, "Warn:不读取Init.txt\n");
    const ZWReturn posted = sounds.postEvent("none", true, nullptr);
    EXPECT_FALSE(posted.found);
    EXPECT_EQ(posted.postMode, ZWReturn::NotPosted);
    EXPECT_TRUE(sounds.getMessages().errors.ends_with(
        "Error:none(Event)不存在,请检查你调用的是否应当是 setState()/setSwitch()\n"));
    EXPECT_FALSE(sounds.setSwitch("none", true));
    EXPECT_FALSE(sounds.setState("", true));
    sounds.stop("none");
    sounds.setParameterByEvent("none", "height", 1);
    EXPECT_TRUE(sounds.getMessages().errors.ends_with("\nError:none(Event)不存在\n"));
}

TEST_F(ZubWiseTest, PlaysWhatSwitchesAndStatesChoose) {
    ZubWise& sounds = *ZubWise::getInstance();
    // Setting a switch or a state also posts the event that depends on it. Here "step" is played
    // without being posted by the test.
    EXPECT_EQ(hear([&] { sounds.setSwitch("ground2", false); }), click2);
    EXPECT_EQ(hear([&] { sounds.setSwitchBySerialNum("ground", 1); }), click1);
    EXPECT_EQ(hear([&] { sounds.setState("rain", true); }), click2);
    EXPECT_EQ(hear([&] {
                  // With group and state given by name the event is left to the caller: "sky" is
                  // posted by hand and click1 is heard once. A second one would add to the
                  // samples.
                  sounds.setState("weather", "fog");
                  sounds.postEvent("sky", true, nullptr);
              }),
              click1);
}

// Both clicks have the parameter, and "click1" is the first of them.
TEST_F(ZubWiseTest, AParameterStartsNoOtherEvent) {
    ZubWise& sounds = *ZubWise::getInstance();
    EXPECT_EQ(hear([&] { sounds.postEventByBnk("Main.bnk", "click2", {{"height", 1}}, false); }), click2);
    EXPECT_EQ(hear([&] { sounds.setParameter("height", 1); }), Sounds());
    // This form does start an event. It is "click1", the first owner of the parameter, and not the
    // named "hum", which has no "height".
    EXPECT_EQ(hear([&] { sounds.setParameter("hum", ZubWise::noPlayingId, "height", 1, true, false); }),
              click1);
}

TEST_F(ZubWiseTest, KeepsThePlayersSwitches) {
    const auto click = [] { ZubWise::getInstance()->postEvent("click1", true, nullptr); };
    const auto stored = [] { return UserStore::getInstance()->getText("_2021_02_27_ZubWise"); };
    EXPECT_EQ(hear(click), click1);
    // The defaults are written on first use. Key 1 is SFX and key 2 is BGM, with 1 for on.
    EXPECT_EQ(stored(), R"({"1": 1, "2": 1})");
    ZubWise::getInstance()->setSFXEnable(false);
    EXPECT_EQ(hear(click), Sounds());

    ZubWise::getInstance()->clearAndReset();
    EXPECT_FALSE(ZubWise::getInstance()->isSFXEnable());
    EXPECT_TRUE(ZubWise::getInstance()->isBGMEnable());
    EXPECT_EQ(hear(click), Sounds());
    ZubWise::getInstance()->stashSFXStatus();
    ZubWise::getInstance()->setSFXEnable(true);
    EXPECT_EQ(hear(click), click1);
    ZubWise::getInstance()->applyStashedSFXStatus();
    // The stash was taken while SFX was off. Applying it turns key 1 back to 0, and key 3 holds
    // the stashed 0.
    EXPECT_EQ(stored(), R"({"1": 0, "2": 1, "3": 0})");
}

TEST_F(ZubWiseTest, FindsBanksByFile) {
    ZubWise& sounds = *ZubWise::getInstance();
    EXPECT_EQ(sounds.postEventByBnk("None.bnk", "late", nullptr).messages.errors,
              "Error : 找不到文件`None.bnk`!\n");
    // Errors of a post by file come back in its result and stay out of the shared messages.
    EXPECT_EQ(sounds.getMessages().errors, "");
    EXPECT_EQ(sounds.postEventByBnk("Init.bnk", "late", nullptr).messages.errors,
              "Warn:不读取Init.txt\nError : 解析失败`Init.bnk`!\n");
    EXPECT_FALSE(sounds.postEvent("late", true, nullptr).found);
    EXPECT_EQ(hear([&] { sounds.postEventByBnk(elsewhere() + "Extra.bnk", "late", nullptr); }), click2);

    const ZWLumoraInfo info = sounds.getEventsByBnk("Main.bnk");
    ASSERT_EQ(info.events.size(), 10u);
    // Events are sorted by name, so "bird" comes before "click1".
    EXPECT_EQ(info.events[1].name, "click1");
    ASSERT_EQ(info.events[1].params.size(), 1u);
    EXPECT_EQ(info.events[1].params[0].name, "height");
    EXPECT_EQ(info.events[1].params[0].high, 100);
}

TEST_F(ZubWiseTest, KeepsABankWhileItIsUsed) {
    ZubWise& sounds = *ZubWise::getInstance();
    sounds.releaseBank("Main", nullptr);  // the mute events have loaded it
    const auto isLoaded = [] {
        // Asks the sound engine directly, because a post through ZubWise could load the bank
        // itself. If the bank is loaded, this really plays a click.
        return SoundEngine::getInstance()->postEvent("click1", QmtWwise::listener) != 0;
    };
    EXPECT_FALSE(isLoaded());
    sounds.retainBank("Main", nullptr);
    sounds.retainBank("Main", nullptr);
    sounds.releaseBank("Main", nullptr);
    // Two retains need two releases, so one is still open here. Without a callback both calls take
    // effect before they return.
    EXPECT_TRUE(isLoaded());
    sounds.releaseBank("Main", nullptr);
    EXPECT_FALSE(isLoaded());

    int loaded = 0, unloaded = 0;
    // With a callback, loading and unloading go on in the background. A release or retain that
    // arrives meanwhile is refused and not queued, so it does not change the outcome.
    sounds.retainBank("Main", [&] { ++loaded; });
    sounds.releaseBank("Main", nullptr);  // refused until it is loaded
    EXPECT_TRUE(waitUntil([&] { return loaded == 1; }));
    EXPECT_TRUE(isLoaded());
    sounds.releaseBank("Main", [&] { ++unloaded; });
    sounds.retainBank("Main", nullptr);  // refused while it is unloaded
    EXPECT_TRUE(waitUntil([&] { return unloaded == 1; }));
    EXPECT_FALSE(isLoaded());

    EXPECT_EQ(sounds.retainBank("", nullptr), 13);
    sounds.retainBank("None", nullptr);
    EXPECT_TRUE(sounds.getMessages().errors.ends_with("None.bnk(Bank File Name)同步加载失败\n"));
    sounds.retainBank("None", [&] { ++loaded; });
    const std::string failure =
        "None(Bank Name)," + std::to_string(SoundEngine::idOf("None")) + "(Bank ID)异步加载失败\n";
    EXPECT_TRUE(waitUntil([&] { return sounds.getMessages().errors.ends_with(failure); }));
    // The failed load is reported only in the messages; its callback is not called, and the count
    // stays at 1 from the load of Main.
    EXPECT_EQ(loaded, 1);
}

TEST_F(ZubWiseTest, ASoundComesFromItsNode) {
    ZubWise& sounds = *ZubWise::getInstance();
    const Size window = Director::getInstance()->getWindowSize();
    // The sound engine's origin is the middle of the window, so the upper right corner lands at
    // half the width and half the height.
    const Vec3 corner = EmitterCache::EngineWorldPosToAkWorldPos({window.width, window.height, 0});
    EXPECT_EQ(corner.x, window.width / 2);
    EXPECT_EQ(corner.y, window.height / 2);

    const RefPtr<Node> node = Node::create();
    node->setPosition({window.width / 2 - 5000, window.height / 2});
    runFrames(1);  // the pool lets go of it
    const unsigned references = node->getReferenceCount();
    int ends = 0;
    const Loudspeaker speaker;
    sounds.post3DEvent("bird", node, [&] { ++ends; });
    // The same event on the same node is not started twice. The 100 would show if this second
    // callback were called.
    sounds.post3DEvent("bird", node, [&] { ends += 100; });
    sounds.post3DEvent("none", node, nullptr);
    // The playing sound holds the node once; neither the repeated nor the unknown event adds a
    // reference.
    EXPECT_EQ(node->getReferenceCount(), references + 1);
    sounds.stopAllEvent();
    EXPECT_TRUE(waitUntil([&] { return ends != 0; }));
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(node->getReferenceCount(), references);

    // Five hundred frames at half the volume, all on the left.
    Loudspeaker::listen();
    const Sounds heard = speaker.sounds();
    ASSERT_EQ(heard.size(), 500u);
    // The node is 5000 to the left of the middle and the range is 10000, so 1000 * (1 - 5000 /
    // 10000) = 500. With both channels sounding there would be 1000 values and not 500.
    EXPECT_NEAR(heard.front(), 500, 1);
}

TEST_F(ZubWiseTest, TellsNobodyAfterItsEnd) {
    const RefPtr<Node> node = Node::create();
    int calls = 0;
    for (const char* event : {"click1", "hum"})
        ZubWise::getInstance()->postEvent(event, true, [&] { ++calls; });
    ZubWise::getInstance()->post3DEvent("bird", node, [&] { ++calls; });
    ZubWise::getInstance()->retainBank("Extra", [&] { ++calls; });
    runFrames(1);
    // Some callbacks may rightly have come during the first frame, so the test compares with this
    // count and not with 0.
    const int before = calls;  // on a busy machine the click is over by now
    ZubWise::getInstance()->clearAndReset();
    runFrames(3);
    EXPECT_EQ(calls, before);
    // Only the test's own pointer is left: the reset has given up the node that the "bird" held.
    EXPECT_EQ(node->getReferenceCount(), 1u);
}
