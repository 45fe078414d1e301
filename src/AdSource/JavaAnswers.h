#pragma once
// What the app's Java side tells the search for the installation's source.

// On the main thread, once, before the SDK starts its parts.
void installAdSourceAnswers();
