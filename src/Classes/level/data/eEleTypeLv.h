#pragma once

// What can lie on the board of a level, by the numbers that level files and saved games use.
enum eEleTypeLv : int {
    eEleNone = 0,

    eEleNormal = 1,
    // In a list of tiles: a tile under a lid. In a list of covers: the lid itself.
    eEleSolid = 2,
    eEleMagnet = 3,
    eEleBall = 4,
    eEleMusicBox = 7,
    eEleBirdNest = 13,
    eEleCannon = 15,
    eEleBallBox = 16,
    eEleBallBoxClosed = 17,  // a ball box that begins closed; it becomes an eEleBallBox
    eEleFlowerEat = 18,
    eEleDice = 19,
    eEleStar = 20,
    eEleTimerBomb = 21,
    eEleColorChange = 22,
    eEleRandom = 23,

    // ---- Gems that exist only as goals: no tile has these types.

    eElePinkGem = 24,
    eEleYellowGem = 25,
    eEleSilveryGem = 26,
    eEleBlueGem = 27,
    eEleRedGem = 28,

    // ---- Gems, each on a tile of its colour.

    eEleRedGem2 = 31,
    eEleGreenGem2 = 32,
    eElePinkGem2 = 33,
    eEleYellowGem2 = 34,
    eEleBlueGem2 = 35,

    eEleScore = 36,  // the goal to reach a score; no tile has this type
    eEleMail = 37,

    // ---- Covers of glass. The number in the name tells how many hits they take.

    eEleIce2 = 101,
    eEleIce1 = 102,
    eEleIce3 = 103,

    // ---- The colours of tiles that change their colour.

    eEleBlue = 200,
    eEleGreen = 201,
    eEleRed = 202,
    eEleOrange = 203,

    eEleSpecialBlock = 204,

    // ---- Normal tiles in the six colours: see `isColor`.

    eEleColor1 = 301,
    eEleColor2 = 302,
    eEleColor3 = 303,
    eEleColor4 = 304,
    eEleColor5 = 305,
    eEleColor6 = 306,
};

inline constexpr bool isColor(int type) {
    return type >= eEleColor1 && type <= eEleColor6;
}
