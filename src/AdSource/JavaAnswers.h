#pragma once
// Takes what the app's Java side finds out about the installation's source.

// Sets the functions that take the answers of the Java side. Call it once, on the main thread, before the SDK
// starts its parts.
void installAdSourceAnswers();
