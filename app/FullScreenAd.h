#pragma once

// Shows a card in place of the ads, store pages and other screens that would cover the game on a phone. The
// card names what the phone would show. The game stays in the background until a click or Escape closes the
// card.
class FullScreenAd {
public:
    static bool isShown();
    static void close();

    // Asks the Java side whether something covers the game now. If that has changed, sends the game to the
    // background or brings it back.
    static void follow();

    // Draws the card that stands for an ad or a page, unless the window still shows it.
    static void drawCard();
    // Makes the next `drawCard` draw the card again. Call this when the window has lost its picture.
    static void forgetCard();
};
