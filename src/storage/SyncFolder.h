#pragma once
// Replaces the whole sync folder by another, so that a process killed at any moment leaves the old one or the
// new one.

// Puts the waiting folder in the place of the sync folder, which joins the dropped ones. On failure the old
// one stays; if even that is refused, there is none until the next start.
bool replaceSyncFolder();

// For the start: a process killed in the middle has left the old folder among the dropped ones.
void recoverSyncFolder();

// Deletes in the background what has been dropped by now. Only while there is a sync folder.
void cleanDroppedFolders();
