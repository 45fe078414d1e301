#pragma once
// An ad of the phone's Java side that covers the game: the game is in the background and the window shows a
// plain card, until a click or Escape closes it.

class FullScreenAd {
public:
    static bool isShown();
    static void close();

    // Asks Java whether an ad has come or gone, and tells the application.
    static void follow();

    // Once; again when the window has lost it.
    static void drawCard();
    static void forgetCard();
};
