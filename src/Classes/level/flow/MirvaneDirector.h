#pragma once
// The levels to play, and how far the player is.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Classes/level/Block3dLevelDelegate.h"
#include "_Lib/LibData.h"
#include "_Lib/LibTime.h"
#include "engine/scene/Node.h"

// Every seven days brings the next journey, a list of levels; after the last one comes the first again, where
// the player left it. As a node it stands on no scene, it only hears when the game goes to the background.
class MirvaneDirector : public Block3dLevelDelegate, public engine::Node {
public:
    static std::shared_ptr<MirvaneDirector> create();
    void initSelf();

    void setThemeFile(const std::string& path);                 // the journeys
    void setConfigFile(const std::string& path, bool useFile);  // else the journey of these seven days
    void setGroup(int playerGroup) { group = playerGroup; }     // for reports
    void refreshLevelList(const std::string& path, bool useFile);
    void saveData();

    // ---- Levels count from 1. The present one is above the count when all are finished.
    int getNowLevelID();  // of the journey for today
    std::string getNowLevelFile() const;
    std::string getRootFile() const { return rootFile; }  // of the journey
    int getLevelCount() const { return static_cast<int>(levelFiles.size()); }
    bool isAllFinish() const { return getLevelCount() < nowLevel; }

    // The last level was finished, and the level list has not shown it yet.
    bool isFirstFinish() const { return firstFinish; }
    void setFirstFinish();  // it has now

    // Time left of the seven days. When they are over it goes on to the next journey.
    LibTime getDeltaBy7();

    // Until a journey begins that has levels to play. Nothing when the player has finished all journeys.
    std::optional<int> getHoursToNextLevels();

    // ---- How often a level was lost.
    int getReplayCount(int level) const;
    int triggerReplayCount(int level);  // adds one, and gives the new count

    // ---- What happens on the board.
    void onEvent_blockStart(int level) override;
    void onEvent_blockQuit(int level) override;
    void onEvent_blockFinish(int level, int step, int score) override;
    void onEvent_blockFail(int level) override;
    void onEvent_blockReplay(int level) override;
    void onAD_blockFail() override;
    void onAD_blockSuccess() override;

    int getGTID(int level) const;  // how reports number a level: a hundred for each journey

    // ---- For whoever makes levels.

    // Plays a level of the list from this file. False: the list has none of that name.
    bool setLevelFileForEditor(const std::string& path);
    std::string getNowLevelFileForEditor() const;
    static std::string removePathFast(const std::string& path);

    // ---- What the player has tried so far; the screens point at the rest.
    bool _clickBackToHomeTask = false;
    bool _clickEnterListTask = false;
    bool _clickSetTask = false;

private:
    std::string chooseList(const std::string& path) const;
    const std::string& listOfPeriod(int period) const;  // needs themes
    std::string getListedLevelFile() const;
    int getReportNumber(int level) const;
    bool isPlayedNow() const;  // the level on the board belongs to the present journey
    void followClockBack(const LibTime& now);
    void turnTo(int period);

    std::shared_ptr<LibData> store;  // null before the first list
    int group = 0;

    std::vector<std::string> themeFiles;
    int periods = 1;     // of seven days, with the present one
    LibTime firstLogin;  // in this period
    LibTime laterLogin;  // the same before the clock was set back behind it; zero if it never was

    std::string listPath, rootFile;
    std::string dataId;  // the player's progress is stored under it
    std::vector<std::string> levelFiles;
    int nowLevel = 1;
    bool firstFinish = false;
    std::vector<int> replays;  // by level; may be longer than the list

    // The journey of the level on the board, whose seven days may end before the level does.
    struct Played {
        std::string dataId;  // empty before the first level
        int levels = 0;
        int reportBase = 0;  // reports add the level
    };
    Played played;

    std::string editorPath, editorFile;  // empty: as the list says
};
