#pragma once
// Makes tracking known to the services below it.

// On the main thread, once, before the SDK starts its parts.
void connectTracking();
