/*
 * Calls the app's Java natives through the phone and checks what reaches the game, on which thread
 * and when. On the main thread some natives run at once and others wait for a frame; calls from
 * another thread are queued for the main thread. Cases therefore often send a call, look at the
 * log, run frame(0) and look again. Handlers and event listeners are global, so a case that
 * installs its own must remove them before its locals go.
 */
#include <set>
#include <thread>

#include "JavaTest.h"
#include "NativeLog.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"
#include "engine/scene/GLView.h"
#include "json11/json11.hpp"

using engine::Director;
using engine::Java;
using Texts = std::vector<std::string>;

class NativesTest : public JavaTest {
protected:
    struct Native {
        std::string className;  // without its package
        std::string method;
        Texts types;
    };

    // All natives that the app's classes declare.
    static std::vector<Native> declaredNatives() {
        JNIEnv* env = nullptr;
        Java::vm()->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_8);
        // Local references pile up with each method until this frame is popped. None of them
        // leaves: parse() copies the texts into strings first.
        env->PushLocalFrame(200);
        const jmethodID getMethods = env->GetMethodID(env->FindClass("java/lang/Class"), "getDeclaredMethods",
                                                      "()[Ljava/lang/reflect/Method;");
        const jmethodID toString =
            env->GetMethodID(env->FindClass("java/lang/Object"), "toString", "()Ljava/lang/String;");
        std::vector<Native> natives;
        for (const char* name :
             {"common/CallNative", "com/facebook/appevents/a/AdJniHelper",
              "com/facebook/appevents/b/AdSourceUtils", "game/blocks/AppActivity", "engine/Support"}) {
            const auto methods =
                static_cast<jobjectArray>(env->CallObjectMethod(env->FindClass(name), getMethods));
            // The exception check comes first, since after a throw there is no array to measure
            // and JNI forbids most calls.
            for (jsize i = 0; !env->ExceptionCheck() && i < env->GetArrayLength(methods); ++i) {
                // As in "public static native void common.CallNative.nativeDialogCallBack(int)".
                const jobject method = env->GetObjectArrayElement(methods, i);
                const auto text = static_cast<jstring>(env->CallObjectMethod(method, toString));
                if (env->ExceptionCheck()) break;
                const std::string declaration = Java::toText(env, text);
                // The spaces matter: they match the modifier, not a method whose name contains the
                // word.
                if (declaration.find(" native ") != std::string::npos) natives.push_back(parse(declaration));
            }
        }
        env->PopLocalFrame(nullptr);
        return natives;
    }

private:
    // For the declaration quoted above, dot is the one before nativeDialogCallBack and classDot
    // the one before CallNative, which gives CallNative, nativeDialogCallBack and {int}. The
    // search runs back from the bracket because parameter types such as java.lang.String have dots
    // too.
    static Native parse(const std::string& declaration) {
        const size_t open = declaration.find('('), dot = declaration.rfind('.', open);
        const size_t classDot = declaration.rfind('.', dot - 1);
        Native native{declaration.substr(classDot + 1, dot - classDot - 1),
                      declaration.substr(dot + 1, open - dot - 1),
                      {}};
        std::istringstream types(declaration.substr(open + 1, declaration.find(')') - open - 1));
        // An empty list makes the first getline fail, so a method without parameters gets no
        // types.
        for (std::string type; std::getline(types, type, ',');) native.types.push_back(type);
        return native;
    }
};

TEST_F(NativesTest, ReachTheGameWithTheirArguments) {
    const std::set<std::string> ofTheEngine = {"nativeSendMessage2Cpp", "CPPNotiFun", "nativeSetUserText"};
    const std::vector<Native> natives = declaredNatives();
    // These are the 33 that NativeLog records and the three that the engine serves itself. A new
    // native changes the count and needs a handler or a place in ofTheEngine.
    EXPECT_EQ(natives.size(), 36u);

    NativeLog game;
    std::set<std::string> atOnce;
    for (const Native& native : natives) {
        if (ofTheEngine.count(native.method)) continue;
        Texts arguments;
        for (const std::string& type : native.types) {
            // The position goes into each value but a boolean, so swapped arguments of one type
            // show. Parameters String, boolean and int get text😀1, true and -3. A byte[] in place
            // 5 is 00ff05, and a long exceeds 32 bits.
            const std::string number = std::to_string(arguments.size() + 1);
            arguments.push_back(type == "java.lang.String" ? "text😀" + number
                                : type == "boolean"        ? (arguments.size() % 2 ? "true" : "false")
                                : type == "int"            ? "-" + number
                                : type == "long"           ? "109951162777" + number
                                : type == "byte[]"         ? "00ff0" + number
                                                           : number + ".5");
        }
        send(native.className + "." + native.method, arguments);
        if (!game.calls.empty()) atOnce.insert(native.method);
        frame(0);
        arguments.insert(arguments.begin(), native.method);
        EXPECT_EQ(game.take(), Texts{joined(arguments, ',')});
    }
    EXPECT_EQ(atOnce, std::set<std::string>(
                          {"nativeIsKestroHasDeviceId", "nativeKestroRequestInterstitialAdMapCallback",
                           "nativeKestroInterstitialAdCallback", "nativeIsHasKestroInterstitialAd",
                           "nativeDialogCallBack", "nativeSaveSnapshotResult", "nativeLoadSnapshotResult"}));
}

TEST_F(NativesTest, WaitForTheMainThreadInOrder) {
    NativeLog game;
    send("AdJniHelper.nativeOnAdLoaded", {"i1"}, true);
    // This native runs at once on the main thread; from a Java thread it must not overtake the one
    // before it.
    send("CallNative.nativeDialogCallBack", {"2"}, true);
    send("AdJniHelper.nativeOnAdShow", {std::string(1, '\0')}, true);
    EXPECT_EQ(game.take(), Texts());
    frame(0);
    EXPECT_EQ(game.take(), Texts({"nativeOnAdLoaded,i1", "nativeDialogCallBack,2", "nativeOnAdShow,"}));
}

TEST_F(NativesTest, AskTheMainThreadButNotForLong) {
    const std::string question = "CallNative.nativeIsHasKestroInterstitialAd";
    EXPECT_EQ(send(question, {"Launch"}), "false") << "nothing is installed";

    NativeLog game;
    EXPECT_EQ(send(question, {"Launch"}), "true");
    // This thread is the main one and runs no frame while send() blocks, so the wait ends without
    // an answer and gives false.
    EXPECT_EQ(send(question, {"Launch"}, true), "false") << "the main thread waits for the answer itself";

    frame(0);
    // One line is from the direct call, the other from the late question, which stayed queued and
    // still ran in the frame.
    EXPECT_EQ(game.take(), Texts(2, "nativeIsHasKestroInterstitialAd,Launch")) << "answered too late";

    // On a busy machine the main thread may be late more than once.
    std::string answer;
    std::atomic<bool> ended = false;
    std::thread asker([&] {
        for (int i = 0; i < 20 && answer != "true"; ++i) answer = send(question, {"Back"}, true);
        ended = true;
    });
    while (!ended) frame(0);
    asker.join();
    EXPECT_EQ(answer, "true");
}

TEST_F(NativesTest, ReachTheThreadThatOpenedTheWindow) {
    std::set<std::thread::id> served;
    auto& game = engine::CallNativeHandlers::current();
    game.nativeIsHasKestroInterstitialAd = [&](const std::string&) {
        return served.insert(std::this_thread::get_id()), true;
    };
    game.nativeDialogCallBack = [&](int32_t) { served.insert(std::this_thread::get_id()); };

    std::atomic<bool> open = false, ended = false;
    std::thread frames([&] {
        // Opening the window makes this thread the main one. The constructor of JavaTest takes the
        // role back for the next case.
        Director::getInstance()->setView(engine::GLView::create("Test", 8, 8));
        open = true;
        while (!ended) Director::getInstance()->runFrame(0);
        Director::getInstance()->setView(nullptr);
    });
    const std::set<std::thread::id> expected = {frames.get_id()};
    while (!open) std::this_thread::yield();
    for (int i = 0; i < 100; ++i) send("CallNative.nativeDialogCallBack", {"2"});
    EXPECT_EQ(send("CallNative.nativeIsHasKestroInterstitialAd", {"Back"}), "true");
    ended = true;
    frames.join();
    EXPECT_EQ(served, expected);
    game = {};
}

TEST_F(NativesTest, AnswerWithoutTheGame) {
    for (const Native& native : declaredNatives()) {
        Texts arguments;
        for (const std::string& type : native.types) {
            // No handler is installed here, and texts and byte arrays get a lone zero character.
            // The natives must still return, and frame(0) must get through what they queued.
            arguments.push_back(type == "java.lang.String" || type == "byte[]" ? std::string(1, '\0')
                                : type == "boolean"                            ? "true"
                                                                               : "0");
        }
        EXPECT_NE(send(native.className + "." + native.method, arguments), "failed") << native.method;
    }
    frame(0);
}

TEST_F(NativesTest, BecomeCustomEvents) {
    engine::EventDispatcher* events = Director::getInstance()->getEventDispatcher();
    Texts heard;
    events->addCustomListener("notice", [&](engine::CustomEvent* event) {
        heard.push_back(static_cast<json11::Json*>(event->getUserData())->dump());
    });
    events->addCustomListener("message", [&](engine::CustomEvent* event) {
        heard.push_back(*static_cast<std::string*>(event->getUserData()));
    });

    send("AppActivity.CPPNotiFun", {"notice", R"({"a": [1]})"});
    EXPECT_EQ(heard, Texts{R"({"a": [1]})"});
    send("AppActivity.CPPNotiFun", {"notice", "{"});
    // Broken JSON still reaches the listener, as a null value.
    EXPECT_EQ(heard.back(), "null");

    // Without a view there is nobody to hear a message yet.
    heard.clear();
    send("CallNative.nativeSendMessage2Cpp", {"message", "1"});
    frame(0);
    EXPECT_EQ(heard, Texts());
    Director::getInstance()->setView(engine::GLView::create("Test", 8, 8));
    send("CallNative.nativeSendMessage2Cpp", {"message", "1"});
    EXPECT_EQ(heard, Texts());
    frame(0);
    // One entry, not two: the message sent without a view was dropped, not kept for later.
    EXPECT_EQ(heard, Texts{"1"});
    Director::getInstance()->setView(nullptr);
    // The listeners refer to heard, which ends with this case.
    events->removeCustomListeners("notice");
    events->removeCustomListeners("message");
}

TEST_F(NativesTest, WriteIntoTheUserStore) {
    send("Support.nativeSetUserText", {"adsource_idfa", "id 😀"}, true);
    frame(0);
    EXPECT_EQ(engine::UserStore::getInstance()->getText("adsource_idfa"), "id 😀");
}
