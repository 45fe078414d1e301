#pragma once
// Functions that change the player's record and store it. Every class that keeps such a record uses them.

#include "Classes/dealing/GameRecords.h"
#include "storage/DataDefault.h"

void readStatInfo(SS::DataDefault& store, sStatInfo& info);
void writeStatInfo(SS::DataDefault& store, const sStatInfo& info);

// If `date` is not the date in the record, writes it there, sets the figures of the day to 0 and returns
// true. Otherwise returns false.
bool turnToDate(sStatInfo& info, int date);
// Notes the score if it is the best of this date. Returns whether the record has changed.
bool noteScoreOfDate(sStatInfo& info, int date, int score);

void noteFinalScore(sStatInfo& info, int score);
int averageFinalScore(const sStatInfo& info);  // average score of the last ten games; 0 before the first game
