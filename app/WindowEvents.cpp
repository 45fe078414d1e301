/*
 * Takes SDL's events from the queue and passes them on as touches, keys and changes between
 * foreground and background. `readWindowEvents` gives each event to `handle`, which sends mouse
 * and finger events through `touchWindow` and `touchGame` to the view. While a card covers the
 * game, touches and keys can only close the card. The flag `focused` is shared: window events set
 * it, and `FullScreenAd::follow` asks for it through `hasFocus` before it wakes the game.
 */
#include "WindowEvents.h"

#include <SDL.h>

#include <map>

#include "FullScreenAd.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "engine/scene/GLView.h"

using namespace engine;

namespace {

// The mouse's finger number. Real fingers get their SDL number plus 1, so that SDL's finger 0 is
// not mixed up with the mouse.
constexpr intptr_t mouse = 0;
// Changes only with focus events, so it stays true where none arrive.
bool focused = true;

KeyCode keyCodeOf(SDL_Keycode key) {
    static const std::map<SDL_Keycode, KeyCode> codes = {
        {SDLK_ESCAPE, KeyCode::Back},  {SDLK_AC_BACK, KeyCode::Back},
        {SDLK_MENU, KeyCode::Menu},    {SDLK_APPLICATION, KeyCode::Menu},
        {SDLK_LSHIFT, KeyCode::Shift}, {SDLK_LALT, KeyCode::Alt},
        {SDLK_s, KeyCode::S},          {SDLK_t, KeyCode::T},
        {SDLK_EQUALS, KeyCode::Equal}, {SDLK_MINUS, KeyCode::Minus},
        {SDLK_LEFT, KeyCode::Left},    {SDLK_RIGHT, KeyCode::Right},
        {SDLK_UP, KeyCode::Up},        {SDLK_DOWN, KeyCode::Down},
    };
    const auto found = codes.find(key);
    return found == codes.end() ? KeyCode::None : found->second;
}

// Passes a key to the game, or to the card while one is shown. The card reacts to the press and
// not to the release, so one stroke of Escape closes it once.
void pressKey(SDL_Keycode key, bool down) {
    const KeyCode code = keyCodeOf(key);
    if (FullScreenAd::isShown()) {
        if (down && code == KeyCode::Back) FullScreenAd::close();
        return;
    }
    if (code == KeyCode::None) return;
    GLView* view = Director::getInstance()->getView();
    down ? view->keyDown(code) : view->keyUp(code);
}

// Sends the game to the background if its window does not have the focus. Does nothing during the first
// frames, so that the entrance of the home page is always played.
void restWithoutFocus() {
    constexpr unsigned entrance = 100;
    if (focused || Director::getInstance()->getTotalFrames() < entrance) return;
    Application::getInstance()->enterBackground();
}

void changeWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_LOST:
            focused = false;
            restWithoutFocus();
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            focused = true;
            // Under a card the game stays in the background. `FullScreenAd::follow` wakes it once
            // the card is gone, if the window still has the focus.
            if (!FullScreenAd::isShown()) Application::getInstance()->enterForeground();
            break;
        case SDL_WINDOWEVENT_EXPOSED:
            // The window's content may be lost. While no frames run, the game or the card is drawn
            // only if its picture is marked as missing, so both marks are reset here.
            Director::getInstance()->getRenderer()->forgetPicture();
            FullScreenAd::forgetCard();
            break;
    }
}

// Handles one event of the window. The mouse counts as a finger. SDL also reports every touch as a mouse
// event, and every mouse event as a touch: these copies are dropped.
void handle(const SDL_Event& event) {
    const auto finger = [&](TouchPhase phase) {
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;
        int width = 0, height = 0;
        SDL_GetWindowSize(Director::getInstance()->getView()->getWindow(), &width, &height);
        // SDL gives a finger's place as a fraction of the window: 0.5 in a window 540 wide becomes
        // 270.
        touchWindow(
            phase, static_cast<intptr_t>(event.tfinger.fingerId) + 1,
            {event.tfinger.x * static_cast<float>(width), event.tfinger.y * static_cast<float>(height)});
    };
    const auto button = [&](TouchPhase phase) {
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
        touchWindow(phase, mouse, {static_cast<float>(event.button.x), static_cast<float>(event.button.y)});
    };
    switch (event.type) {
        case SDL_QUIT:
            Application::getInstance()->enterBackground();
            Director::getInstance()->end();
            break;
        case SDL_WINDOWEVENT:
            changeWindow(event.window);
            break;
        case SDL_MOUSEBUTTONDOWN:
            button(TouchPhase::Began);
            break;
        case SDL_MOUSEBUTTONUP:
            button(TouchPhase::Ended);
            break;
        case SDL_MOUSEMOTION:
            // Motion counts as a touch only while the left button is held, because a finger that
            // is not down cannot move.
            if (event.motion.which == SDL_TOUCH_MOUSEID || !(event.motion.state & SDL_BUTTON_LMASK)) break;
            touchWindow(TouchPhase::Moved, mouse,
                        {static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)});
            break;
        case SDL_FINGERDOWN:
            finger(TouchPhase::Began);
            break;
        case SDL_FINGERMOTION:
            finger(TouchPhase::Moved);
            break;
        case SDL_FINGERUP:
            finger(TouchPhase::Ended);
            break;
        case SDL_KEYDOWN:
            pressKey(event.key.keysym.sym, true);
            break;
        case SDL_KEYUP:
            pressKey(event.key.keysym.sym, false);
            break;
    }
}

}  // namespace

void touchGame(TouchPhase phase, intptr_t finger, Vec2 point) {
    if (FullScreenAd::isShown()) {
        if (phase == TouchPhase::Began) FullScreenAd::close();
        return;
    }
    GLView* const view = Director::getInstance()->getView();
    // A touch can begin only in the picture, not in the space beside it.
    const bool isInside = view->getSafeAreaRect().containsPoint(point);
    // Moves and releases pass even outside the picture, so that a touch that began inside and slid
    // out can still end.
    if (phase != TouchPhase::Began || isInside) view->touch(phase, finger, point);
}

void touchWindow(TouchPhase phase, intptr_t finger, Vec2 place) {
    touchGame(phase, finger, Director::getInstance()->getView()->toPoint(place));
}

// The size comes first: the view follows the window before the events are handled, because
// `touchWindow` converts places with the view. If the window has changed, the card must be drawn
// again.
void readWindowEvents() {
    SDL_PumpEvents();  // brings the window's size up to date
    if (Director::getInstance()->getView()->followWindow()) FullScreenAd::forgetCard();
    SDL_Event event;
    while (SDL_PollEvent(&event)) handle(event);
    // Asked again on each call, because a loss of focus during the first 100 frames had no effect
    // when its event came. The game then goes to the background as soon as those frames are over.
    restWithoutFocus();
}

bool hasFocus() {
    return focused;
}
