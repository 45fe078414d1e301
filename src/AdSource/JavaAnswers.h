#pragma once
// What the app's Java side tells the search for the installation's source.

// Sets the functions that take these answers. Call it once, on the main thread, before the SDK starts its
// parts.
void installAdSourceAnswers();
