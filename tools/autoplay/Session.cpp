#include "Session.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>

#include "Log.h"
#include "app/FullScreenAd.h"
#include "app/WindowEvents.h"
#include "engine/base/Random.h"
#include "players/Screen.h"

using namespace engine;

namespace {

constexpr float secondsAFrame = 1.0f / 60;
constexpr int width = 270, height = 480;
constexpr int patience = 600;  // frames within which a page must appear
constexpr const char* popups[] = {"Get it", "Rate it"};

std::string textsShown() {
    std::string list;
    for (const std::string& text : screen::texts()) list += "[" + text + "]";
    return list;
}

// Returns the middle of the button in front, which is the cross while a popup is shown. Returns the screen's
// lower left corner if there is no button.
Vec2 crossOfPopup() {
    const auto buttons = screen::buttons();
    return buttons.empty() ? Vec2() : screen::middleOf(buttons.back());
}

}  // namespace

Session::Session(std::string story, uint32_t seed, std::string folder)
    : story(std::move(story)), folder(std::move(folder)), seed(seed), random(seed), desktop(secondsAFrame) {
    watchLog();
    Random::seed(seed);
    if (!desktop.launch(width, height)) fail("the game does not start");
}

int Session::dice(int sides) {
    return static_cast<int>(random() % static_cast<unsigned>(sides));
}

void Session::playFrames(int count) {
    for (; count > 0; --count) {
        ++frame;
        desktop.playFrame();
        closeAd();
        refusePopup();
        if (const std::string line = takeMissingFile(); !line.empty()) fail("the log says \"" + line + "\"");
        if (Director::getInstance()->isEnding()) fail("the game has ended by itself");
    }
}

void Session::closeAd() {
    constexpr int lookedAt = 30;
    adFrames = FullScreenAd::isShown() ? adFrames + 1 : 0;
    if (adFrames == lookedAt) tap({});
    if (adFrames > lookedAt + patience) fail("an ad does not close");
}

// Closes a house ad or a request for a rating. Presses the popup's cross as soon as the popup has come in,
// and then each second until the popup is gone. Does nothing while a full-screen ad is shown.
void Session::refusePopup() {
    constexpr int lookedAt = 20, pause = 60;
    const auto popup = std::ranges::find_if(popups, [](auto text) { return screen::findText(text); });
    if (popup == std::end(popups) || screen::buttons().empty() || FullScreenAd::isShown()) {
        popupFrames = 0;
    } else if (++popupFrames == lookedAt) {
        savePicture(*popup);
        // Saving the picture runs what waits for the main thread, which may remove the popup.
        if (screen::findText(*popup)) tap(crossOfPopup());
        popupFrames = lookedAt - pause;
    }
}

bool Session::playUntil(const std::function<bool()>& condition, int mostFrames) {
    for (int i = 0; i < mostFrames && !condition(); ++i) playFrames(1);
    return condition();
}

void Session::tap(Vec2 at) {
    constexpr intptr_t finger = 1;  // not the one that drags
    touchGame(TouchPhase::Began, finger, at);
    touchGame(TouchPhase::Ended, finger, at);
}

void Session::expect(const std::string& text) {
    if (!playUntil([&] { return screen::findText(text) != nullptr; }, patience))
        fail("\"" + text + "\" does not come");
}

// Presses the button again and again until the condition holds. A single press may not be enough, because a
// page that is still coming in ignores touches. Returns false when the condition does not hold in time.
bool Session::pressUntil(const std::function<bool()>& condition, const std::function<Vec2()>& button) {
    constexpr int pause = 60;
    for (int i = 0; i < patience / pause; ++i) {
        tap(button());
        if (playUntil(condition, pause)) return true;
    }
    return false;
}

void Session::leaveBy(const std::string& text) {
    leave(text, text);
}

void Session::leave(const std::string& page, const std::string& button) {
    expect(page);
    expect(button);
    const auto place = [&] {
        const Node* text = screen::findText(button);
        return text ? screen::middleOf(text) : Vec2();
    };
    if (!pressUntil([&] { return !screen::findText(page); }, place))
        fail("the page cannot be left by \"" + button + "\"");
}

void Session::closePopup(const std::string& text) {
    expect(text);
    if (!pressUntil([&] { return !screen::findText(text); }, crossOfPopup))
        fail("\"" + text + "\" cannot be closed");
}

void Session::openBy(Vec2 button, const std::string& text) {
    if (!pressUntil([&] { return screen::findText(text); }, [button] { return button; }))
        fail("no button opens \"" + text + "\"");
}

void Session::remember(const std::string& state) {
    std::ofstream(folder + "/state") << state;
}

void Session::recall(const std::string& state) {
    std::ifstream file(folder + "/state");
    const std::string before(std::istreambuf_iterator<char>(file), {});
    if (state != before) fail("after a restart the game shows " + state + ", before it " + before);
}

void Session::savePicture(const std::string& name) {
    Desktop::savePicture(folder + "/" + story + "-" + name + ".png");
}

void Session::fail(const std::string& fault) {
    if (Director::getInstance()->getView()) savePicture("fault");
    std::fprintf(stderr, "texts: %s\nautoplay: %s; story %s, frame %d, seed %u, picture %s/%s-fault.png\n",
                 textsShown().c_str(), fault.c_str(), story.c_str(), frame, seed, folder.c_str(),
                 story.c_str());
    std::fflush(nullptr);
    _exit(1);
}

void Session::close() {
    desktop.close();
}
