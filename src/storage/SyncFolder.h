#pragma once
// Replaces the sync folder as a whole. If the process is killed at any moment, there is either the old folder
// or the new one at the next start.

// Moves the sync folder to the dropped folders, and puts the waiting folder in its place. If that fails,
// moves the old sync folder back and returns false. If even this fails, there is no sync folder until the
// next start.
bool replaceSyncFolder();

// Moves the old sync folder back from the dropped folders if there is no sync folder, because a process was
// killed in the middle of a replacement. Called at the start.
void recoverSyncFolder();

// Deletes all dropped folders in the background. Call it only while there is a sync folder: otherwise the
// newest dropped folder is still needed.
void cleanDroppedFolders();
