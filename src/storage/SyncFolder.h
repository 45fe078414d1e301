#pragma once
// Replaces the sync folder as a whole. If the process is killed at any moment, there is either the old folder
// or the new one at the next start.

// Moves the sync folder into the folder `getDropedDir`, and puts the folder `getSyncTempDir` in its place.
// If that fails, moves the old sync folder back and returns false. If even this fails, there is no sync
// folder until the next start.
bool replaceSyncFolder();

// If there is no sync folder, puts back the one that was moved to `getDropedDir` last. This is needed after
// a process was killed in the middle of a replacement. Called at the start.
void recoverSyncFolder();

// Deletes the old sync folders in `getDropedDir`, in the background. Call this only while there is a sync
// folder. Without one, the newest of the old folders is still needed.
void cleanDroppedFolders();
