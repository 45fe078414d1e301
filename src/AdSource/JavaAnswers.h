#pragma once
// Takes what the app's Java side finds out about the installation's source.

// Sets the functions that the Java side calls about the installation's source. Call this once, on the main
// thread, before the SDK starts its parts.
void installAdSourceAnswers();
