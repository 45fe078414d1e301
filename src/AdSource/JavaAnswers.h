#pragma once

// Sets the functions by which the app's Java side tells what it finds out about the installation's source.
// Call this once, on the main thread, before the SDK starts its parts.
void installAdSourceAnswers();
