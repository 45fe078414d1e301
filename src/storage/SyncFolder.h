#pragma once
// Replaces the sync folder as a whole. A process that is killed at any moment leaves either the old folder or
// the new one.

// Puts the waiting folder in the place of the sync folder, which is moved to the dropped folders. Returns
// false on failure, and moves the old folder back. If even that fails, there is no sync folder until the next
// start.
bool replaceSyncFolder();

// Called at the start. If a process was killed in the middle of a replacement, moves the old sync folder back
// from the dropped folders.
void recoverSyncFolder();

// Deletes all dropped folders in the background. Call it only while there is a sync folder: otherwise the
// newest dropped folder is still needed.
void cleanDroppedFolders();
