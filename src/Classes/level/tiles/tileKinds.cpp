// The table of all kinds of level tiles and covers. A new kind needs a number in eEleTypeLv.h, a row in this
// table, a class and pictures.

#include "Classes/level/data/TileKind.h"

#include <algorithm>

#include "Classes/level/data/sLvlCfgLv.h"
#include "Classes/level/tiles/CSameTileManger.h"
#include "Classes/level/tiles/CTileBall.h"
#include "Classes/level/tiles/CTileBallBox.h"
#include "Classes/level/tiles/CTileBirdNest.h"
#include "Classes/level/tiles/CTileBomb.h"
#include "Classes/level/tiles/CTileCannon.h"
#include "Classes/level/tiles/CTileColorChange.h"
#include "Classes/level/tiles/CTileCover.h"
#include "Classes/level/tiles/CTileDice.h"
#include "Classes/level/tiles/CTileFlowerEat.h"
#include "Classes/level/tiles/CTileMail.h"
#include "Classes/level/tiles/CTileMusicBox.h"
#include "Classes/level/tiles/CTileRandom.h"

namespace {

// ---- Functions that make tiles and covers.

template <class Tile, int... Own>
CVexaTileLv* tile(const TileStart& start) {
    // `Own` holds further constructor arguments that are fixed by the row. `tile<CTileBallBox, 2>`
    // calls the constructor with board, cells, type and 2, while `tile<CTileBasic>` passes just
    // the first three. Each combination becomes a function of its own with the same signature, so
    // the table can store a plain pointer to it.
    return new Tile(start.board, start.cells, start.type, Own...);
}

CVexaTileLv* birdNest(const TileStart& start) {
    // The nest's constructor also takes the parameters of this one start, which are known only at
    // run time. The template `tile` can add nothing but constants, hence a separate function.
    return new CTileBirdNest(start.board, start.cells, start.type, start.params);
}

CVexaTileLv* prism(const TileStart& start) {
    auto* const made = new CTileColorChange(start.board, start.cells, start.type);
    // The colours belong to the level and not to the kind, so they are handed over after
    // construction. A prism made in another way would lack this step.
    made->setColorTypeArr(start.level.blockColors);
    return made;
}

CVexaTileLv* randomTile(const TileStart& start) {
    auto* const made = new CTileRandom(start.board, start.cells, start.type);
    // An empty list means that the level names no types of its own. The setter is then skipped,
    // and the tile keeps what its constructor has set up.
    if (!start.level.randomTypes.empty()) made->setRandomTypesVec(start.level.randomTypes);
    return made;
}

template <class Manger>
std::unique_ptr<CSameTileManger> manger() {
    // Each call makes a new object, and the caller owns it. The table holds this function rather
    // than an object, because its rows are constants and shared by whoever reads them.
    return std::make_unique<Manger>();
}

CTileCover* lid(CVexaTileLv* covered, const TileKind& /*kind*/) {
    // The kind is not needed here, but the parameter must stay: `lid` and `glass` are stored in
    // the same field `makeCover` and so need the same signature.
    return new CTileCoverSolid(covered);
}

CTileCover* glass(CVexaTileLv* covered, const TileKind& kind) {
    // One function serves the three ice rows, since what differs between them comes from the row.
    // For `eEleIce2` the cover is given 2 as its last argument, for `eEleIce3` it is given 3.
    // Changing `brings` in such a row therefore changes the cover as well as the table.
    return new CTileCoverIce(covered, kind.type, kind.brings);
}

// ---- The table.

constexpr int unlimited = TileKind::unlimited;

// clang-format off
constexpr TileKind kinds[] = {
    {.type = eEleNormal, .name = "Normal", .picture = "0orth1.png", .gemPicture = "orth1.png",
     .make = tile<CTileBasic>, .makeManger = manger<CTileBasicManger>},
    {.type = eEleSolid, .letter = '#', .name = "solid", .picture = "solid.png",
     .make = tile<CTileBasic>, .makeCover = lid},
    {.type = eEleMagnet, .letter = 'U', .name = "Magnet", .brings = 1, .picture = "magnet.png",
     .make = tile<CTileMagnet>, .makeManger = manger<CTileMagnetManger>},
    {.type = eEleBall, .letter = 'o', .name = "ball", .brings = 1, .picture = "goal_ball.png",
     .make = tile<CTileBall, eEleBall>, .makeManger = manger<CTileBallManger>},
    {.type = eEleMusicBox, .letter = 'M', .isLarge = true, .name = "music", .brings = unlimited,
     .isScarce = true, .make = tile<CTileMusicBox>},
    {.type = eEleBirdNest, .letter = 'N', .isLarge = true, .name = "bird", .sceneName = "能量球", .brings = 4,
     .isScarce = true, .make = birdNest},
    {.type = eEleCannon, .letter = 'K', .make = tile<CTileCannon>, .makeManger = manger<CTileCannonManger>},
    {.type = eEleBallBox, .letter = 'S', .name = "ball", .brings = 1,
     .make = tile<CTileBallBox, 1>, .makeManger = manger<CTileBallBoxManger>},
    {.type = eEleBallBoxClosed, .letter = 's', .becomes = eEleBallBox, .make = tile<CTileBallBox, 2>},
    {.type = eEleFlowerEat, .letter = 'F', .name = "flowerEat", .brings = 1, .picture = "flower.png",
     .make = tile<CTileFlowerEat>, .makeManger = manger<CTileFlowerEatManger>},
    {.type = eEleDice, .letter = 'D', .name = "Dice", .brings = unlimited, .make = tile<CTileDice>},
    {.type = eEleStar, .letter = '*', .name = "Star", .brings = 1, .picture = "MyStar.png",
     .make = tile<CTileStar>, .makeManger = manger<CTileStarManger>},
    {.type = eEleTimerBomb, .letter = 'X', .name = "TimerBomb", .brings = 1, .picture = "bomb.png",
     .make = tile<CTileBomb>, .makeManger = manger<CTileBombManger>},
    {.type = eEleColorChange, .letter = 'C', .name = "ColorChange", .picture = "ColorChange_Green.png",
     .make = prism, .makeManger = manger<CTileColorChangeManger>},
    {.type = eEleRandom, .letter = '?', .name = "Random", .picture = "Random.png", .make = randomTile},
    {.type = eElePinkGem, .name = "pinkGem", .brings = 1},
    {.type = eEleYellowGem, .name = "yellowGem", .brings = 1},
    {.type = eEleSilveryGem, .name = "silveryGem", .brings = 1},
    {.type = eEleBlueGem, .name = "blueGem", .brings = 1},
    {.type = eEleRedGem, .name = "redGem", .brings = 1},
    {.type = eEleRedGem2, .letter = 'r', .name = "ball1", .sceneName = "红色宝石", .brings = 1,
     .picture = "0orth1.png", .gemPicture = "borth1.png", .color = eEleColor1,
     .make = tile<TileRedGem2>, .makeManger = manger<TileRedGem2Manger>},
    {.type = eEleGreenGem2, .letter = 'g', .name = "ball2", .sceneName = "绿色宝石", .brings = 1,
     .picture = "0orth4.png", .gemPicture = "borth4.png", .color = eEleColor4,
     .make = tile<TileGreenGem2>, .makeManger = manger<TileGreenGem2Manger>},
    {.type = eElePinkGem2, .letter = 'p', .name = "ball3", .sceneName = "紫色宝石", .brings = 1,
     .picture = "0orth6.png", .gemPicture = "borth6.png", .color = eEleColor6,
     .make = tile<TilePinkGem2>, .makeManger = manger<TilePinkGem2Manger>},
    {.type = eEleYellowGem2, .letter = 'y', .name = "ball4", .sceneName = "黄色宝石", .brings = 1,
     .picture = "0orth3.png", .gemPicture = "borth3.png", .color = eEleColor3,
     .make = tile<TileYellowGem2>, .makeManger = manger<TileYellowGem2Manger>},
    {.type = eEleBlueGem2, .letter = 'b', .name = "ball5", .sceneName = "蓝色宝石", .brings = 1,
     .picture = "0orth5.png", .gemPicture = "borth5.png", .color = eEleColor5,
     .make = tile<TileBlueGem2>, .makeManger = manger<TileBlueGem2Manger>},
    {.type = eEleScore, .name = "score", .picture = "score"},
    {.type = eEleMail, .letter = 'Z', .name = "mail", .sceneName = "闪电能量", .brings = unlimited,
     .isScarce = true, .make = tile<CTileMail>},
    {.type = eEleIce2, .letter = '2', .name = "Ice", .brings = 2, .isScarce = true, .makeCover = glass},
    {.type = eEleIce1, .letter = '1', .name = "Ice", .brings = 1, .isScarce = true, .makeCover = glass},
    {.type = eEleIce3, .letter = '3', .name = "Ice", .brings = 3, .isScarce = true, .makeCover = glass},
    {.type = eEleBlue, .name = "Blue", .brings = 1, .broughtBy = eEleColorChange,
     .picture = "ColorChange_Blue.png"},
    {.type = eEleGreen, .name = "Green", .brings = 1, .broughtBy = eEleColorChange,
     .picture = "ColorChange_Green.png"},
    {.type = eEleRed, .name = "Red", .brings = 1, .broughtBy = eEleColorChange,
     .picture = "ColorChange_Red.png"},
    {.type = eEleOrange, .name = "Orange", .brings = 1, .broughtBy = eEleColorChange,
     .picture = "ColorChange_Orange.png"},
    {.type = eEleSpecialBlock, .name = "SpecialBlock", .brings = unlimited, .picture = "SpecialBlock.png",
     .make = tile<CTileSpecialBlock>, .makeManger = manger<CTileSpecialBlockManger>},
    {.type = eEleColor1, .numberInLevels = 45, .letter = 'R',
     .picture = "0orth1.png", .gemPicture = "borth7.png", .make = tile<CTileBasic>},
    {.type = eEleColor2, .numberInLevels = 44, .letter = 'O',
     .picture = "0orth2.png", .gemPicture = "borth2.png", .make = tile<CTileBasic>},
    {.type = eEleColor3, .numberInLevels = 42, .letter = 'Y',
     .picture = "0orth3.png", .gemPicture = "borth4.png", .make = tile<CTileBasic>},
    {.type = eEleColor4, .numberInLevels = 46, .letter = 'G',
     .picture = "0orth4.png", .gemPicture = "borth5.png", .make = tile<CTileBasic>},
    {.type = eEleColor5, .numberInLevels = 41, .letter = 'B',
     .picture = "0orth5.png", .gemPicture = "borth1.png", .make = tile<CTileBasic>},
    {.type = eEleColor6, .numberInLevels = 43, .letter = 'P',
     .picture = "0orth6.png", .gemPicture = "borth3.png", .make = tile<CTileBasic>},
};
// clang-format on

static_assert(std::ranges::adjacent_find(kinds, std::greater_equal(), &TileKind::type) == std::end(kinds),
              "they stand by their numbers, each once");

// Returns whether the kind's number suits level files. A tile that has a letter needs a number below 101 that
// no other kind has. Any number suits all other kinds.
constexpr bool fitsIntoLevels(const TileKind& kind) {
    const int number = kind.getNumberInLevels();
    // The count goes over the whole table, including kinds without a letter, and finds the kind
    // itself too. A result of 1 thus means that the number is its own. `eEleColor1`, for example,
    // has 45 in levels, so no other row may come to 45, be it by its `numberInLevels` or
    // otherwise.
    const bool isOwn = std::ranges::count(kinds, number, &TileKind::getNumberInLevels) == 1;
    // `make` comes last: under the sanitisers, comparing the address of a function is no constant.
    return !kind.letter || (number < 101 && isOwn) || !kind.make;
}
// Checked while compiling, so a row with an unsuitable number stops the build before a level can
// be misread. The ice rows have letters but no `make`, so they pass with any number.
static_assert(std::ranges::all_of(kinds, fitsIntoLevels),
              "a tile with a letter needs a number below 101 that no other has: set its `numberInLevels`");
static_assert(std::ranges::all_of(kinds,
                                  [](const TileKind& kind) {
                                      // Rows without a letter are let through first, as they share
                                      // the same empty value and would count as duplicates of one
                                      // another. Upper and lower case are different letters: 'S'
                                      // is the open ball box and 's' the closed one. Covers are
                                      // compared together with tiles, so a cover cannot take a
                                      // letter that a tile has.
                                      return !kind.letter ||
                                             std::ranges::count(kinds, kind.letter, &TileKind::letter) == 1;
                                  }),
              "a letter stands for one tile or cover");

}  // namespace

// The rows come in ascending order of their type, not in the order of their numbers in levels. The
// span points to a constant table that lives as long as the program, so it may be kept.
std::span<const TileKind> tileKinds() {
    return kinds;
}

// Returns the row of this element type, or null if there is none, so callers must check the result
// before they use it. The pointer leads into the constant table: it stays valid and must not be
// deleted.
const TileKind* findTileKind(int type) {
    // This binary search works only because the rows are sorted by type, which the first assertion
    // below the table enforces. It takes the type itself, not the number that level files use.
    const auto found = std::ranges::lower_bound(kinds, type, {}, &TileKind::type);
    // The search returns the first row whose type is not below the one sought. If the table had 3
    // and then 7, a search for 5 would stop at 7, so the type must be compared. For a number above
    // the last row it returns the end, which must be ruled out before `found` is read.
    return found != std::end(kinds) && found->type == type ? found : nullptr;
}

bool isGem(int type) {
    const TileKind* const kind = findTileKind(type);
    // A gem is a kind whose row names a colour, which holds for the five rows from `eEleRedGem2`
    // to `eEleBlueGem2`. The older-looking rows such as `eElePinkGem` have no `color` and give
    // false, and so do the plain colours like `eEleColor1`. An unknown type gives false as well.
    // Setting `color` in a new row makes that kind a gem here.
    return kind && kind->color;
}
