#pragma once

// Unpacks the ads that come with the game, which "house_ads.json" lists. Places show these ads until a server
// sends them a list. If the game has no server, every start sets the lists anew, so that an update of the
// game brings its own ads. Call this function before the places are made.
void unpackShippedAds();
