#pragma once
// The settings of the classic boards and screens.

#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

// Times in seconds, speeds in points a second. Developers switch some of them while the game runs.
struct CbCfg {
    // ---- Sounds.
    std::string sndButton = "btn.mp3";
    std::string sndPlay = "play.mp3";
    std::string sndAppear = "appear.mp3";
    std::string sndPut = "put1.mp3";
    std::string sndErase = "erase.mp3";
    std::string sndScore = "score.mp3";
    std::string sndOver = "over.mp3";

    // ---- Names in the stores. The first two get the board's type and mode behind them.
    std::string gameSaveKeyStem = "block_gamesave";
    std::string highScoreKeyStem = "block_gamehighscore";
    std::string dataCenterKey = "block_gameCfg";
    std::string playerStatKey = "block_statCfg";

    // By the game's key, then by mode and board type. Empty names have no list of best scores.
    std::map<std::string, std::vector<std::vector<std::string>>> leaderboardIds = {
        {"rizEzudur3",
         {std::vector<std::string>(5), std::vector<std::string>(4), std::vector<std::string>(4),
          std::vector<std::string>(4), std::vector<std::string>(4)}}};
    std::string levelPageUrl = "https://example.com/privacy";  // the policy; the company has its own

    // ---- The board's own dealer.
    bool dealSolveCheck = false;  // every deal can be placed completely, if that many draws are enough
    int dealSolveTries = 3;
    // Dealt for a watched advertisement with reward type 9, one pattern a slot.
    std::vector<std::vector<int>> rebornEraseCfg = {{8, 0}, {-1, 0}, {-1, 0}};

    // ---- The board plays by itself.
    bool autoPlay = false;
    float autoPlayTimeScale = 5;
    bool autoSolveCheck = true;  // shows how many ways there are to place a deal; off in releases
    bool recordGames = false;    // new boards keep a log of their games
    bool dumpWaveFiles = false;  // writes pictures and files of every deal

    // ---- Guide levels.
    int guideLevelCount = 3;
    int playGuideLevels = 1;
    int guideOn = 1;

    int adMinLevel = 4;      // offers begin above it
    int tileColorCount = 6;  // the colours of random tiles are 1 to this

    // ---- Tiles.
    float tileDisappearStep = 0.05f;  // from one tile of a cleared line to the next
    float tileCreateTime = 0.1f;      // a new tile grows from `tileScale`
    float eraseAniTime = 2.0f / 3;    // a tile leaves
    float tileScale = 0.85f;          // also that of the tiles of a shape in the hand
    int effectStyle = 4;              // how tiles leave: see CVexaTile::disappearAni
    int animateTileRemoval = 0;       // also when the whole board is emptied
    int shakeNeighbours = 0;          // tiles beside a cleared line
    int useStateImages = 1;           // tiles that are about to clear look different:
    int useTileColor = 1;             // they take the colour of the shape in the hand
    int customColor = 0;              // one tinted picture for all tiles
    int colorBkTiles = 0;             // a new colour of the background goes for tiles and shapes too
    std::map<std::string, std::string> tileStateSuffix = {
        {"none", ""}, {"select", "s"}, {"gray", "g"}, {"bomb", "b"}};

    // ---- Shapes.
    float shapeCreateTime = 0.3f;
    int shapeAppearType = 4;        // how they come in: see CVexaBoard::letShapeIn
    float shapeStatusTime = 0.1f;   // between the sizes in the slot and in the hand; 0 is at once
    float shapeUpTime = 0.03f;      // lifted above the finger
    float shapeBackSpeed = 2000;    // back to the slot
    float shapeFollowTime = 0.08f;  // onto the board
    int shapeGhost = 1;             // shows where the shape would land
    int shapeShadow = 1;
    int shapeCenterOffset = 1;  // its cells stand in the middle of the slot
    int grayOpacity = 128;      // of the ghost
    int markUnplaceable = 1;    // shapes that fit nowhere are dimmed:
    int unplaceableOpacity = 128;
    float unplaceableFadeTime = 0.15f;
    int tipShown = 0;  // 1 once a shape with a single place was picked up

    // ---- Light sweeps over the tiles.
    int hintOn = 1;
    int hintInterval = 10;

    // ---- The end of a game.
    int overAniType = 5;  // see CVexaBoard::playTilesOver
    int overAniDir = -1;  // an eDir; -1 draws one
    int overHoldHides = 0;
    int dayRankOn = 0;
    float overInputDelay = 1.5f;

    struct GiftRange {
        int low, high;  // coins
        int percent;    // of this row and all before it
    };
    std::vector<GiftRange> giftRanges = {{1, 2, 50}, {2, 3, 80}, {3, 4, 90}, {5, 8, 98}, {8, 20, 100}};

    // ---- What follows from the player's group.
    bool useShapeSystem() const;  // the dealing layer chooses the shapes and scores
    bool shouldSendCustomInt5() const;
    int getStategyGroupID() const;
    bool useBlock3dLevel() const;
};

inline CbCfg g_bCfg;
