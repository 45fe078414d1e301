/*
 * Sends window touches and SDL key events into the app and checks what a listener on a 90 by 160
 * scene is told. Both tests restart the animation, put up a screen, add a listener to its scene
 * and only then send input.
 */
#include "app/WindowEvents.h"

#include <SDL.h>

#include <string>

#include "engine/events/EventDispatcher.h"
#include "support/Screen.h"

using namespace engine;

TEST(WindowEvents, AFingerMayEndBesideThePictureButNotBeginThere) {
    Director::getInstance()->startAnimation();  // another test may have left the game in the background
    const ScreenOf<90, 160> screen;
    std::string told;
    auto* const finger = TouchListener::create();
    finger->onTouchBegan = [&](Touch*, Event*) { return told += "down ", true; };
    finger->onTouchEnded = [&](Touch*, Event*) { told += "up "; };
    Director::getInstance()->getEventDispatcher()->addListener(finger, screen.scene);
    // The touch that begins at x 5 lies in the picture, so its end at -5 is still told. The one
    // that begins at -5 is dropped together with its end, which leaves a single pair.
    for (const float begin : {5, -5}) {
        touchWindow(TouchPhase::Began, 1, {begin, 5});
        touchWindow(TouchPhase::Ended, 1, {-5, 5});
    }
    EXPECT_EQ(told, "down up ");
}

TEST(WindowEvents, EscapeIsThePhonesBackKey) {
    Director::getInstance()->startAnimation();  // another test may have left the game in the background
    const ScreenOf<90, 160> screen;
    KeyCode released = KeyCode::None;
    auto* const listener = KeyboardListener::create();
    listener->onKeyReleased = [&](KeyCode code, Event*) { released = code; };
    Director::getInstance()->getEventDispatcher()->addListener(listener, screen.scene);
    for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = SDLK_ESCAPE;
        SDL_PushEvent(&event);
    }
    // SDL_PushEvent() only queues a copy of each event; the listener hears of them when this call
    // reads the queue.
    readWindowEvents();
    EXPECT_EQ(released, KeyCode::Back);
}
