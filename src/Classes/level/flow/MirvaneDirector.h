#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Classes/level/Block3dLevelDelegate.h"
#include "_Lib/LibData.h"
#include "_Lib/LibTime.h"
#include "engine/scene/Node.h"

// Chooses the levels and keeps the player's progress. A journey is a list of levels. Every seven days the
// next journey begins. After the last journey the first one goes on where the player left it. The director is
// a node only to hear when the game goes to the background: it stands in no scene.
class MirvaneDirector : public Block3dLevelDelegate, public engine::Node {
public:
    static std::shared_ptr<MirvaneDirector> create();
    void initSelf();

    void setThemeFile(const std::string& path);  // sets the file that lists the journeys
    // Opens the journey of the present seven days. With `useFile`, or without a theme file, opens the journey
    // in the file `path`.
    void setConfigFile(const std::string& path, bool useFile);
    void setGroup(int playerGroup) { group = playerGroup; }  // sets the player's group for reports
    void refreshLevelList(const std::string& path, bool useFile);
    void saveData();

    // ---- The levels of the present journey, counted from 1. When all are finished, the present level is one
    // more than their number.

    int getNowLevelID();  // returns the present level; may begin the next journey first
    std::string getNowLevelFile() const;
    std::string getRootFile() const { return rootFile; }  // the file that lists the journey's levels
    int getLevelCount() const { return static_cast<int>(levelFiles.size()); }
    bool isAllFinish() const { return getLevelCount() < nowLevel; }

    // Whether the player has finished the last level, and the level list has not shown that yet.
    bool isFirstFinish() const { return firstFinish; }
    // Notes that the level list has shown that all levels are finished. Despite its name it makes
    // `isFirstFinish` return false, so that the list shows this only once.
    void setFirstFinish();

    // Returns the time that is left of the present journey. If its seven days are over, begins the next
    // journey first.
    LibTime getDeltaBy7();

    // Returns the hours until a journey begins that still has levels to play. Empty when the player has
    // finished all other journeys.
    std::optional<int> getHoursToNextLevels();

    // ---- How often a level was lost.

    int getReplayCount(int level) const;
    // Adds one to the number of times that this level was lost, and returns that number. Returns 0 when the
    // level's journey is over.
    int triggerReplayCount(int level);

    // ---- Events of the level on the board.

    void onEvent_blockStart(int level) override;
    void onEvent_blockQuit(int level) override;
    void onEvent_blockFinish(int level, int step, int score) override;
    void onEvent_blockFail(int level) override;
    void onEvent_blockReplay(int level) override;
    void onAD_blockFail() override;
    void onAD_blockSuccess() override;

    // Returns the number by which reports name a level of the present journey. Each journey has a hundred
    // numbers of its own. Once the first journey comes round again, all journeys use the numbers of the last
    // one.
    int getGTID(int level) const;

    // ---- For makers of levels.

    // Makes the level whose file has the same name as `path` the present one, and reads `path` in place of
    // that file. Returns false when there is no such level.
    bool setLevelFileForEditor(const std::string& path);
    std::string getNowLevelFileForEditor() const;
    static std::string removePathFast(const std::string& path);

    // ---- What the player has opened before. The pages can mark what is still new.

    bool _clickBackToHomeTask = false;
    bool _clickEnterListTask = false;
    bool _clickSetTask = false;

private:
    std::string chooseList(const std::string& path) const;
    // Returns the file of a period's journey. Needs the theme file, which lists the journeys.
    const std::string& listOfPeriod(int period) const;
    std::string getListedLevelFile() const;
    int getReportNumber(int level) const;
    bool isPlayedNow() const;  // whether the level on the board belongs to the present journey
    void followClockBack(const LibTime& now);
    void turnTo(int period);

    // The stored progress in all journeys; null until `setConfigFile` is called.
    std::shared_ptr<LibData> store;
    int group = 0;

    std::vector<std::string> themeFiles;
    // The number of the present period of seven days, counted from 1.
    int periods = 1;
    LibTime firstLogin;  // when the seven days of the present journey began
    // The true start of the present journey, if the clock has since been set back to a time before it. Zero
    // while the clock is right.
    LibTime laterLogin;

    std::string listPath, rootFile;
    std::string dataId;  // the key under which the journey's progress is stored
    std::vector<std::string> levelFiles;
    int nowLevel = 1;
    bool firstFinish = false;
    std::vector<int> replays;  // how often each level was lost; may have more entries than there are levels

    // The journey to which the level on the board belongs. This need not be the present journey, because the
    // next one may begin before the level ends.
    struct Played {
        std::string dataId;  // the key of the journey's stored progress; empty before the first level
        int levels = 0;
        int reportBase = 0;  // added to a level's number to get its number in reports
    };
    Played played;

    std::string editorPath, editorFile;  // a level file chosen in the editor; empty: none
};
