#pragma once
// How the player's record grows and is stored. Every class that keeps such a record uses these functions.

#include "Classes/dealing/GameRecords.h"
#include "storage/DataDefault.h"

void readStatInfo(SS::DataDefault& store, sStatInfo& info);
void writeStatInfo(SS::DataDefault& store, const sStatInfo& info);

// Sets the counters of the day to 0 when the date is a new one. Returns whether it is.
bool turnToDate(sStatInfo& info, int date);
// Notes the best score of the date. Returns whether the record has changed.
bool noteScoreOfDate(sStatInfo& info, int date, int score);

void noteFinalScore(sStatInfo& info, int score);
int averageFinalScore(const sStatInfo& info);  // average score of the last ten games; 0 before the first
