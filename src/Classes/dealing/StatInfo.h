#pragma once
// How the player's record grows and is stored. Everything that keeps one works through these.

#include "Classes/dealing/GameRecords.h"
#include "storage/DataDefault.h"

void readStatInfo(SS::DataDefault& store, sStatInfo& info);
void writeStatInfo(SS::DataDefault& store, const sStatInfo& info);

// On a new date the counters of the day begin at 0. These two tell whether anything has changed.
bool turnToDate(sStatInfo& info, int date);
bool noteScoreOfDate(sStatInfo& info, int date, int score);

void noteFinalScore(sStatInfo& info, int score);
int averageFinalScore(const sStatInfo& info);  // 0 before the first game
