#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "Classes/classic/settings/GameModes.h"
#include "engine/base/Vec2.h"
#include "json11/json11.hpp"

enum eOpType : int { eOpDeal = 0, eOpMove = 1, eOpRelive = 2 };

struct OpBase {
    explicit OpBase(int type) : type(type) {}
    virtual ~OpBase() = default;
    // Returns the operation as an array that begins with its type.
    virtual json11::Json serialize() const = 0;

    const int type;
};

struct OpShapeRefresh : OpBase {
    // For each shape the first two entries of its pattern record, which DealerBoard.h describes.
    using Shapes = std::vector<std::pair<int, int>>;
    explicit OpShapeRefresh(Shapes shapes) : OpBase(eOpDeal), shapes(std::move(shapes)) {}
    static std::unique_ptr<OpShapeRefresh> create(const json11::Json& item);
    json11::Json serialize() const override;

    Shapes shapes;
};

struct OpMoveShapeParams {
    // Seconds until the player picked up the shape, counted from the end of the previous move's animation.
    float wait = 0;
    int shapeIndex = 0;
    engine::Vec2 cell;   // the cell under the top left of the shape's grid when the shape was let go
    float duration = 0;  // seconds that the shape was in the hand
    int result = 0;      // 1: the shape was placed, 0: it flew back
    std::vector<engine::Vec2> path;  // the points through which the shape was moved
    std::vector<int> times;          // for each point of `path`, milliseconds since the pick-up
};

struct OpMoveShape : OpBase {
    explicit OpMoveShape(OpMoveShapeParams params) : OpBase(eOpMove), params(std::move(params)) {}
    static std::unique_ptr<OpMoveShape> create(const json11::Json& item);
    json11::Json serialize() const override;

    OpMoveShapeParams params;
};

struct OpRelive : OpBase {
    OpRelive() : OpBase(eOpRelive) {}
    json11::Json serialize() const override { return json11::Json::array{type}; }
};

// Reads an operation. Returns null for an unknown type, or for a move that no game can have.
std::unique_ptr<OpBase> createOpItem(const json11::Json& item);

// The log of one classic game.
struct Record {
    // Reads a log from its text, which may be packed. Any other text gives an empty log.
    static std::unique_ptr<Record> create(const std::string& text);

    void addAOp(std::unique_ptr<OpBase> operation) { operations.push_back(std::move(operation)); }
    json11::Json serialize() const;

    int dealCount = 0;  // number of deals; set only when a log is read
    bool restart = false;
    int playerLevel = 0;
    int boardType = 0;
    int endReason = 0;  // a CVexaBoardFailReason; 0 until the game ends
    eGameMode gameMode = eGameModeNormal;
    std::string startState;  // the state in which the board began, as text; "null" for a new game
    // The deals, moves and other operations of the game in order; null for each that could not be read.
    std::vector<std::unique_ptr<OpBase>> operations;
    int cursor = 0;  // the index of the next operation that a replay shows
};
