#pragma once
// Makes the search for the installation's source known to the rest of the SDK and to the app's Java side.

// On the main thread, once, before the SDK starts its parts.
void connectAttribution();
