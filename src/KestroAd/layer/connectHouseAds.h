#pragma once

// Connects the house ads to the ads of the networks and to the app's Java side. Call it before ads start.
void connectHouseAds();
