/*
 * Calls Java with arguments and results of many types, then checks that failures, long loops,
 * several threads and the end of the process leave the calls working. The Java side notes what it
 * is called with, read by calls(), and returns what answer() has prepared. A result is optional: a
 * failed call comes back empty, which differs from a successful one that returns 0 or an empty
 * list. Tests that start the VM or end the process do so in a child process, since neither can be
 * undone.
 */
#include <clocale>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "JavaTest.h"
#include "engine/files/FileUtils.h"

using engine::Java;
using testing::ExitedWithCode;

namespace {

constexpr char platform[] = "common/platform";

// Calls Java when the static objects are destroyed, after those of the VM itself.
struct LastWords {
    // Set only in the child of the exit test, so other processes end without calling Java here.
    bool wanted = false;
    ~LastWords() {
        if (!wanted) return;
        Java::call<void>(platform, "setStringForKey", "last", "words");
        const auto words = Java::call<std::string>(platform, "getStringForKey", "last");
        // Goes to stderr because that is the output a death test matches.
        fprintf(stderr, "last %s", words.value_or("nothing").c_str());
    }
} lastWords;

}  // namespace

class JavaCallTest : public JavaTest {
protected:
    // Makes a death test start the program afresh. A plain fork would carry over only the calling
    // thread and none of the VM's.
    JavaCallTest() { testing::FLAGS_gtest_death_test_style = "threadsafe"; }
};

TEST_F(JavaCallTest, PassesEveryTypeUnchanged) {
    using Texts = std::vector<std::string>;
    using Bytes = std::vector<uint8_t>;
    // Java holds the emoji as two units, and JNI's own UTF-8 functions write such a pair
    // differently from standard UTF-8. 1 << 40 does not fit 32 bits, so a long cut to an int would
    // show.
    Java::call<void>(platform, "saveSnapshot", "text", std::string("😀"), int64_t(1) << 40, int64_t(-1),
                     int64_t(0), Bytes{0, 255, 16});
    Java::call<void>(platform, "showDialog", "title", "message", Texts{"yes", "no"});
    Java::call<void>(platform, "logIAPEventFacebook", 0.1, "USD");
    // 0.1f has to arrive as a float; widened to a double it would print as 0.10000000149011612.
    Java::call<void>(platform, "EventUserAdWorthEventAllIn1", -7, 0.1f);
    Java::call<void>(platform, "setLogMode", true);
    Java::call<void>("game/blocks/NativeUtils", "createShareMp4", "b", "a", 7);
    // A line names the class by the last part of its path and shows bytes as hex.
    EXPECT_EQ(calls(),
              Texts({"platform.saveSnapshot,text,😀,1099511627776,-1,0,00ff10",
                     "platform.showDialog,title,message,yes,no", "platform.logIAPEventFacebook,0.1,USD",
                     "platform.EventUserAdWorthEventAllIn1,-7,0.1", "platform.setLogMode,true",
                     "NativeUtils.createShareMp4,b,a,7"}));
}

TEST_F(JavaCallTest, ReturnsEveryTypeUnchanged) {
    // An answer with an argument holds for that argument only, so "elsewhere" still gets false.
    answer("platform.isInstalledApp(here)", "true");
    answer("platform.getAppVersion", "-5");
    answer("platform.getGoogleRemoteConfigLong", "1099511627776");
    answer("platform.getInstallTime", "1700000000.9");
    answer("platform.getDeviceName", "a\ufffd😀");
    EXPECT_EQ(Java::call<bool>(platform, "isInstalledApp", "here"), true);
    EXPECT_EQ(Java::call<bool>(platform, "isInstalledApp", "elsewhere"), false);
    EXPECT_EQ(Java::call<int32_t>(platform, "getAppVersion"), -5);
    EXPECT_EQ(Java::call<int64_t>(platform, "getGoogleRemoteConfigLong", "key"), int64_t(1) << 40);
    EXPECT_EQ(Java::call<double>(platform, "getInstallTime"), 1700000000.9);
    EXPECT_EQ(Java::call<std::string>(platform, "getDeviceName"), "a\ufffd😀");
    // There is no value to return, so the result only says that the call went through.
    EXPECT_EQ(Java::call<void>(platform, "setLogMode", true), true);
}

TEST_F(JavaCallTest, ReadsPartsOfFiles) {
    const std::string path = engine::FileUtils::getInstance()->baseWritablePath() + "parts-ü.bin";
    // The literal is split because \xffab would be read as one escape, and the length is given
    // because the first zero byte would end the text. The last eight bytes are 1 and -2, lowest
    // byte first.
    std::ofstream(path, std::ios::binary)
        .write(
            "\0\xff"
            "ab\x01\0\0\0\xfe\xff\xff\xff",
            12);
    using Numbers = std::vector<int32_t>;
    using Bytes = std::vector<uint8_t>;
    const auto last = [](const std::string& file) {
        return Java::call<Numbers>("BinaryFileUtils", "getLastTwoIntegers", file);
    };
    const auto part = [&](int offset, int length) {
        return Java::call<Bytes>("BinaryFileUtils", "loadData", path, offset, length);
    };
    EXPECT_EQ(last(path), Numbers({1, -2}));
    EXPECT_EQ(last(path + "?"), Numbers());
    EXPECT_EQ(part(0, 3), Bytes({0, 255, 'a'}));
    // Only one byte is left at 11, so the result is empty rather than shortened. It is still a
    // result, not a failed call.
    EXPECT_EQ(part(11, 2), Bytes());
    EXPECT_EQ(part(-1, 1), Bytes());
    // Seven bytes are one short of two integers.
    std::ofstream(path) << "1234567";
    EXPECT_EQ(last(path), Numbers());
}

TEST_F(JavaCallTest, GoesOnAfterAMissingMethod) {
    LogLines log;
    // Both failures come twice but are logged once. The good call after them would suffer from an
    // exception left pending, as JNI permits hardly any call until it is cleared.
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(Java::call<int32_t>(platform, "getNothing", "x"));
        EXPECT_FALSE(Java::call<void>("common/nobody", "getNothing"));
        EXPECT_EQ(Java::call<int32_t>(platform, "getTotalMemory"), 4096);
    }
    ASSERT_EQ(log.lines.size(), 2u) << "one line a method";
    // The signature follows from the C++ types: a text becomes Ljava/lang/String; and a result of
    // int32_t becomes I.
    EXPECT_NE(log.lines[0].find("common/platform.getNothing(Ljava/lang/String;)I"), std::string::npos);
}

TEST_F(JavaCallTest, GoesOnAfterAnException) {
    LogLines log;
    // No number can be read from this answer, so the Java method throws.
    answer("platform.getTotalMemory", "boom");
    answer("AdUtils.setMuteAd", "boom");
    EXPECT_FALSE(Java::call<int32_t>(platform, "getTotalMemory"));
    EXPECT_FALSE(Java::call<void>("com/facebook/appevents/a/AdUtils", "setMuteAd", true));
    EXPECT_EQ(Java::call<int32_t>(platform, "getAvailableMemory"), 2048);
    ASSERT_EQ(log.lines.size(), 2u);
    EXPECT_NE(log.lines[0].find("NumberFormatException: For input string: \"boom\""), std::string::npos);
}

TEST_F(JavaCallTest, CopiesBytesOnlyFromByteArrays) {
    JNIEnv* env = nullptr;
    Java::vm()->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_8);
    const jstring text = env->NewString(nullptr, 0);
    // The flag goes from false to true and back to false, so both calls are seen to write it. Null
    // counts as an empty array, while an object of another type is unreadable.
    bool readable = false;
    EXPECT_TRUE(Java::toBytes(env, nullptr, readable).empty());
    EXPECT_TRUE(readable);
    EXPECT_TRUE(Java::toBytes(env, text, readable).empty());
    EXPECT_FALSE(readable);
    env->DeleteLocalRef(text);
}

// A frame may make thousands of calls, and the main thread never goes back to Java to free references.
TEST_F(JavaCallTest, KeepsNoReferences) {
    // At 1000 characters a call the loop fetches 100 million, so references that were kept would
    // pile up.
    Java::call<void>(platform, "setStringForKey", "key", std::string(1000, 'x'));
    for (int i = 0; i < 100'000; ++i) {
        ASSERT_EQ(Java::call<std::string>(platform, "getStringForKey", "key")->size(), 1000u);
    }
}

TEST_F(JavaCallTest, ServesManyThreads) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i) {
        // Each thread has a key of its own and must read back exactly what it has just set; -1
        // would mean that the key was missing. These threads are not started by Java, so JNI needs
        // them attached before they call.
        threads.emplace_back([key = "thread " + std::to_string(i)] {
            for (int n = 0; n < 5000; ++n) {
                Java::call<void>(platform, "setIntForKey", key, n);
                ASSERT_EQ(Java::call<int32_t>(platform, "getIntForKey", key, -1), n);
            }
        });
    }
    for (std::thread& thread : threads) thread.join();
}

TEST_F(JavaCallTest, WorksWhileTheProcessEnds) {
    // std::exit destroys the static objects, and that is when lastWords makes its calls.
    EXPECT_EXIT(
        {
            lastWords.wanted = true;
            std::exit(0);
        },
        ExitedWithCode(0), "last words");
}

TEST(StartJavaDeathTest, LeavesNumbersAlone) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    // The VM takes over the user's locale, which may write a decimal comma.
    const auto start = [] {
        // LC_ALL would override LC_NUMERIC. C.UTF-8 has another name than C, so the comparison
        // fails if startJava leaves the number format switched to it.
        unsetenv("LC_ALL");
        setenv("LC_NUMERIC", "C.UTF-8", 1);
        return engine::startJava() && std::setlocale(LC_ALL, nullptr) == std::string("C");
    };
    EXPECT_EXIT(std::exit(start() ? 0 : 1), ExitedWithCode(0), "");
}

TEST(StartJavaDeathTest, GoesOnWithoutJava) {
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    // The codes tell the failures apart: 1 if Java starts after all, 2 if a call returns a value,
    // 3 if the log does not hold exactly one line.
    const auto play = [](bool startsJava) {
        LogLines log;
        setenv("GAME_JVM", "/nowhere", 1);
        if (startsJava && engine::startJava()) return 1;
        // Whether a start has failed before or none was tried, three calls in a row must not add a
        // line each.
        for (int i = 0; i < 3; ++i) {
            if (Java::call<int32_t>(platform, "getIntForKey", "k", 5)) return 2;
        }
        return log.lines.size() == 1 ? 0 : 3;
    };
    EXPECT_EXIT(std::exit(play(true)), ExitedWithCode(0), "");
    EXPECT_EXIT(std::exit(play(false)), ExitedWithCode(0), "");
}
