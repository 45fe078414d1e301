#pragma once
// What covers the game: an ad of the phone's Java side, or what a phone opens for a button of the game, such
// as the store, texts to share or records. Meanwhile the game is in the background. The window shows a card
// that says what there would be, until a click or Escape closes it.

class FullScreenAd {
public:
    static bool isShown();
    static void close();

    // Asks the Java side whether something covers the game now. If that has changed, sends the game to the
    // background or brings it back.
    static void follow();

    // Draws the card, unless the window still shows it.
    static void drawCard();
    // Lets the next `drawCard` draw again, because the window has lost its picture.
    static void forgetCard();
};
