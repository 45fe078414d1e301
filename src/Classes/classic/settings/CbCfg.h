#pragma once

#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

// The settings of the classic boards and screens. Times are in seconds, speeds in points a second. Developers
// can switch some settings while the game runs.
struct CbCfg {
    // ---- Sounds.

    std::string sndButton = "btn.mp3";
    std::string sndPlay = "play.mp3";
    std::string sndAppear = "appear.mp3";
    std::string sndPut = "put1.mp3";
    std::string sndErase = "erase.mp3";
    std::string sndScore = "score.mp3";
    std::string sndOver = "over.mp3";

    // ---- Keys of the stored records. The names of board type and mode are added to the first two keys.

    std::string gameSaveKeyStem = "block_gamesave";
    std::string highScoreKeyStem = "block_gamehighscore";
    std::string dataCenterKey = "block_gameCfg";
    std::string playerStatKey = "block_statCfg";

    // The names of the leaderboards, by the game's key, then by mode and board type. An empty name means that
    // there is no leaderboard.
    std::map<std::string, std::vector<std::vector<std::string>>> leaderboardIds = {
        {"rizEzudur3",
         {std::vector<std::string>(5), std::vector<std::string>(4), std::vector<std::string>(4),
          std::vector<std::string>(4), std::vector<std::string>(4)}}};
    // Address of the privacy policy. This address is a placeholder: the company puts its own here.
    std::string levelPageUrl = "https://example.com/privacy";

    // ---- Deals that the board makes without the dealing layer.

    // True: the board deals again when the shapes of a random deal cannot all be placed. New shapes for a
    // video or for coins are always tested in this way.
    bool dealSolveCheck = false;
    // If the shapes of a deal cannot all be placed, the board makes up to this many other deals. After that
    // it takes any deal of which at least one shape fits.
    int dealSolveTries = 3;
    // The small shapes that the player gets for a watched video if the reward is eRewardRefreshSmall: for
    // each slot a record whose second number is the position of the shape in PATTERNS_1.
    std::vector<std::vector<int>> rebornEraseCfg = {{8, 0}, {-1, 0}, {-1, 0}};

    // ---- Boards that play by themselves, and records of games.

    // Whether boards play by themselves. They do so only if `dumpWaveFiles` and `autoSolveCheck` are on, too;
    // otherwise they just refuse touches.
    bool autoPlay = false;
    float autoPlayTimeScale = 5;
    bool autoSolveCheck = true;  // whether to show how many ways there are to place a deal; off in releases
    bool recordGames = false;    // whether new boards keep a log of their games
    // Whether to write a picture of every deal and a file about every game; needs `autoSolveCheck`.
    bool dumpWaveFiles = false;

    // ---- Guide levels.

    int guideLevelCount = 3;
    int playGuideLevels = 1;
    int guideOn = 1;

    int adMinLevel = 4;      // advertisements are offered only in games with a higher number than this
    int tileColorCount = 6;  // random tiles have a colour from 1 to this number

    // ---- Tiles.

    // In a cleared line, each tile starts to leave this many seconds after the one before.
    float tileDisappearStep = 0.05f;
    float tileCreateTime = 0.1f;  // seconds until a new tile has grown from `tileScale` to its full size
    // How many seconds the board waits for cleared tiles to leave. Some animations of these tiles also take
    // their speed from this number.
    float eraseAniTime = 2.0f / 3;
    float tileScale = 0.85f;     // scale of a new tile at first, and of the tiles of a shape in the hand
    int effectStyle = 4;         // how cleared tiles leave the board: see CVexaTile::disappearAni
    int animateTileRemoval = 0;  // 1: tiles leave with an animation even when the whole board is emptied
    int shakeNeighbours = 0;     // 1: tiles beside a cleared line shake
    int useStateImages = 1;      // 1: tiles that the shape in the hand would clear look different
    int useTileColor = 1;        // 1: tiles that the shape in the hand would clear take this shape's colour
    int customColor = 0;         // 1: all tiles have the same picture, tinted
    int colorBkTiles = 0;        // 1: a new colour style also changes the tiles and shapes on the screen
    std::map<std::string, std::string> tileStateSuffix = {
        {"none", ""}, {"select", "s"}, {"gray", "g"}, {"bomb", "b"}};

    // ---- Shapes.

    float shapeCreateTime = 0.3f;
    int shapeAppearType = 4;  // how new shapes come in: see CVexaBoard::letShapeIn
    // Seconds in which a shape changes its size when it is picked up or let go. 0: at once.
    float shapeStatusTime = 0.1f;
    float shapeUpTime = 0.03f;      // seconds until a picked-up shape is above the finger
    float shapeBackSpeed = 2000;    // speed of a shape on its way back to the slot, in points a second
    float shapeFollowTime = 0.08f;  // seconds that a shape takes from the finger to the board
    int shapeGhost = 1;             // 1: a ghost shows where the shape would land
    int shapeShadow = 1;
    int shapeCenterOffset = 1;     // 1: a shape's cells stand in the middle of the slot
    int grayOpacity = 128;         // opacity of the ghost, from 0 to 255
    int markUnplaceable = 1;       // 1: shapes that fit nowhere are dimmed
    int unplaceableOpacity = 128;  // opacity of dimmed shapes, from 0 to 255
    float unplaceableFadeTime = 0.15f;
    int tipShown = 0;  // 1 once the board has shown the player the only place where a shape fits

    // ---- The light that runs over the tiles.

    int hintOn = 1;
    int hintInterval = 10;  // seconds until the light runs over the tiles again

    // ---- The end of a game.

    int overAniType = 5;  // how the tiles show that the game is over: see CVexaBoard::playTilesOver
    // The direction in which tiles turn grey at the end of a game: an eDir, or -1 for a random one. Only
    // `overAniType` 2 uses it.
    int overAniDir = -1;
    int overHoldHides = 0;  // 1: the game-over page is hidden while a finger presses it
    int dayRankOn = 0;      // 1: the game-over page tells which share of today's players the score beats
    float overInputDelay = 1.5f;  // seconds from the opening of the game-over page until it reacts to touches

    struct GiftRange {
        int low, high;  // the fewest and the most coins in a gift of this size
        int percent;    // chance in percent that a gift has this size or an earlier one in the list
    };
    std::vector<GiftRange> giftRanges = {{1, 2, 50}, {2, 3, 80}, {3, 4, 90}, {5, 8, 98}, {8, 20, 100}};

    // Sets `dealSolveCheck` and `dealSolveTries` as this value of `g_shapeAlg` needs them.
    void setDealTests(int shapeAlgorithm);

    // ---- Settings that depend on the player's group.

    bool useShapeSystem() const;  // returns whether the dealing layer chooses the shapes and counts the score
    bool shouldSendCustomInt5() const;
    int getStategyGroupID() const;
    bool useBlock3dLevel() const;
};

inline CbCfg g_bCfg;
