#pragma once
// An ad of the phone's Java side that covers the game, or what a phone opens for a button of the game: the
// store, texts to share, records. The game is in the background and the window shows a card that says what
// there would be, until a click or Escape closes it.

class FullScreenAd {
public:
    static bool isShown();
    static void close();

    // Asks Java whether one has come or gone, and tells the application.
    static void follow();

    // Once; again when the window has lost it.
    static void drawCard();
    static void forgetCard();
};
