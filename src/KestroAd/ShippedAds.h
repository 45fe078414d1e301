#pragma once

// Unpacks the ads that come with the game, as "house_ads.json" lists them. Places for which no server has
// sent a list yet begin with these; without a server each start gives them those of the present version.
// Before the places are made.
void unpackShippedAds();
