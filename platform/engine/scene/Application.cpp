/*
 * Passes the host's calls on to the game's application object and drops those that come at the
 * wrong time. `launched_` lets background and end calls through only after a successful launch,
 * and `inBackground_` pairs each return with an earlier departure. On departure and at the end,
 * the user store is flushed after the game's callback, so that data stored there is written too.
 * Web pages go to Java or to a function that the host installs.
 */
#include "engine/scene/Application.h"

#include "engine/events/EventDispatcher.h"
#include "engine/files/UserStore.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"
#include "engine/services/Device.h"
#include "engine/services/Log.h"
#include "engine/sound/AudioEngine.h"
#include "jni/Java.h"

namespace engine {

static Application* instance = nullptr;

static std::function<bool(const std::string&)>& urlOpener() {
    // Never destroyed, so it can still be used while the process ends.
    static auto& opener = *new std::function<bool(const std::string&)>;
    return opener;
}

Application* Application::getInstance() {
    return instance;
}

Application::Application() {
    instance = this;
}

Application::~Application() {
    if (instance == this) instance = nullptr;
}

bool Application::openWindow(const std::string& title) {
    initGLContextAttrs();
    Director* director = Director::getInstance();
    if (!director->getView()) director->setView(GLView::create(title));
    return director->getView();
}

bool Application::launch(const std::string& title) {
    // Without a window the game is not started.
    launched_ = openWindow(title) && applicationDidFinishLaunching();
    return launched_;
}

// Tells the game that it goes to the background. All touches are cancelled first, so that a shape that the
// player is dragging flies back instead of hanging over the board.
void Application::enterBackground() {
    if (!launched_ || inBackground_) return;
    inBackground_ = true;
    Director::getInstance()->getEventDispatcher()->cancelTouches();
    applicationDidEnterBackground();
    UserStore::getInstance()->flushNow();
    AudioEngine::enterBackground();
}

void Application::enterForeground() {
    if (!inBackground_) return;
    inBackground_ = false;
    AudioEngine::enterForeground();
    applicationWillEnterForeground();
}

void Application::terminate() {
    // Clearing the flag makes a second call do nothing, and also a later `enterBackground`.
    if (!std::exchange(launched_, false)) return;
    applicationWillTerminate();
    UserStore::getInstance()->flushNow();
}

bool Application::openURL(const std::string& address) {
    if (!address.starts_with("http://") && !address.starts_with("https://")) {
        log("This address is not opened: %s", address.c_str());
        return false;
    }
    return Java::vm() ? Device::openURL(address) : openByHost(address);
}

bool Application::openByHost(const std::string& address) {
    // False when no function is installed.
    return urlOpener() && urlOpener()(address);
}

void Application::setUrlOpener(std::function<bool(const std::string&)> opener) {
    urlOpener() = std::move(opener);
}

}  // namespace engine
