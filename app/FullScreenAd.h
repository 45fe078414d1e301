#pragma once
// Stands in for what would cover the game on a phone: an ad, or what a button of the game opens, such as the
// store. The window shows a card with a text about it until a click or Escape closes the card. Meanwhile the
// game is in the background.

class FullScreenAd {
public:
    static bool isShown();
    static void close();

    // Asks the Java side whether something covers the game now. If that has changed, sends the game to the
    // background or brings it back.
    static void follow();

    // Draws the card, unless the window still shows it.
    static void drawCard();
    // Makes the next `drawCard` draw the card again. Call this when the window has lost its picture.
    static void forgetCard();
};
