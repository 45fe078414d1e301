#pragma once
// Replaces the sync folder as a whole. If the process is killed at any moment, there is either the old folder
// or the new one at the next start.

// Moves the sync folder to the dropped folders, and puts the waiting folder in its place. If that fails,
// moves the old sync folder back and returns false. If even this fails, there is no sync folder until the
// next start.
bool replaceSyncFolder();

// If there is no sync folder, puts the newest dropped folder back in its place. This is needed after a
// process was killed in the middle of a replacement. Called at the start.
void recoverSyncFolder();

// Deletes all dropped folders in the background. Call it only while there is a sync folder: otherwise the
// newest dropped folder is still needed.
void cleanDroppedFolders();
