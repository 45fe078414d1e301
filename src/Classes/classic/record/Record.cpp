/*
 * Turns the log of a game into JSON and back. Each operation is an array whose first entry is its
 * type, by which `createOpItem` chooses the reader. The other entries are found by position alone,
 * so `create` and `serialize` of an operation must change together. An operation that can't be
 * read stays in the list as null, but is left out when the log is written again.
 */
#include "Classes/classic/record/Record.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/classic/record/LibPlayer.h"
#include "json11/parseOrNull.h"
#include "ui/qj/http.h"

using engine::Vec2;
using json11::Json;

namespace {

// Packs a cell into one number: the column from bit 8 on, and the row in the low 4 bits. Bit 4 is set if the
// row is negative.
int packCell(Vec2 cell) {
    const int row = static_cast<int>(cell.y);
    // Column 3 and row -2 give 768 | 16 | 2 = 786. The row must lie between -15 and 15, or it
    // would spill into the sign bit and the column. A negative column survives: -1 with row 2
    // gives -254, and -254 >> 8 is -1 again.
    return static_cast<int>(cell.x) * 256 | (row < 0 ? 16 : 0) | std::abs(row);
}

Vec2 unpackCell(int packed) {
    const int row = packed & 15;
    return {static_cast<float>(packed >> 8), static_cast<float>(packed & 16 ? -row : row)};
}

}  // namespace

// ---- Deals. The two numbers of a shape are packed into one, the second in the low 8 bits.

std::unique_ptr<OpShapeRefresh> OpShapeRefresh::create(const Json& item) {
    Shapes shapes;
    // 1283 gives the pair 5 and 3, since 5 * 256 + 3 = 1283. If the list is missing, the deal has
    // no shapes.
    for (const Json& packed : item[1].array_items())
        shapes.emplace_back(packed.int_value() >> 8, packed.int_value() & 255);
    return std::make_unique<OpShapeRefresh>(std::move(shapes));
}

Json OpShapeRefresh::serialize() const {
    Json::array packed;
    for (const auto& [first, second] : shapes) packed.emplace_back(first * 256 | second);
    return Json::array{type, packed};
}

// ---- Moves of shapes.

std::unique_ptr<OpMoveShape> OpMoveShape::create(const Json& item) {
    OpMoveShapeParams params;
    params.wait = static_cast<float>(item[1].number_value());
    params.shapeIndex = item[2].int_value();
    params.cell = unpackCell(item[3].int_value());
    params.duration = static_cast<float>(item[4].number_value());
    params.result = item[5].int_value();
    for (const Json& point : item[6].array_items())
        params.path.push_back(LibPlayer::decompress(point.int_value()));
    for (const Json& time : item[7].array_items()) params.times.push_back(time.int_value());

    // The replay relies on these checks: it uses `shapeIndex` to look up a shape, and reads one
    // time for each point of the path. More times than points do no harm.
    const bool hasSlot = params.shapeIndex >= 0 && params.shapeIndex <= 2;
    const bool isInOrder = std::ranges::is_sorted(params.times);
    if (!hasSlot || !isInOrder || params.times.size() < params.path.size()) return nullptr;
    return std::make_unique<OpMoveShape>(std::move(params));
}

Json OpMoveShape::serialize() const {
    Json::array path;
    for (const Vec2 point : params.path) path.emplace_back(LibPlayer::compress(point));
    return Json::array{type,          params.wait, params.shapeIndex, packCell(params.cell), params.duration,
                       params.result, path,        params.times};
}

std::unique_ptr<OpBase> createOpItem(const Json& item) {
    // A missing type would read as 0, which is `eOpDeal`, so without this test a damaged entry
    // would pass for a deal.
    if (!item[0].is_number()) return nullptr;
    switch (item[0].int_value()) {
        case eOpDeal:
            return OpShapeRefresh::create(item);
        case eOpMove:
            return OpMoveShape::create(item);
        case eOpRelive:
            return std::make_unique<OpRelive>();
        default:
            return nullptr;
    }
}

// ---- The log as a whole.

std::unique_ptr<Record> Record::create(const std::string& text) {
    Json log = json11::parseOrNull(text);
    // Plain JSON is tried first, then packed text. If both fail, `log` stays null and the lookups
    // below give 0, empty texts and no operations.
    if (log.is_null()) log = json11::parseOrNull(qj::http::unzipBase64Content(text));

    auto record = std::make_unique<Record>();
    record->restart = log["n"].int_value() != 0;
    record->playerLevel = log["l"].int_value();
    record->boardType = log["b"].int_value();
    record->gameMode = static_cast<eGameMode>(log["g"].int_value());
    record->startState = log["p"].string_value();
    record->endReason = log["r"].int_value();
    for (const Json& item : log["o"].array_items()) {
        // Null is added as well, so an unreadable operation keeps its place in the order and a
        // replay can't run past it unnoticed.
        record->addAOp(createOpItem(item));
        const auto& last = record->operations.back();
        if (last && last->type == eOpDeal) ++record->dealCount;
    }
    return record;
}

Json Record::serialize() const {
    Json::array items;
    for (const auto& operation : operations)
        if (operation) items.push_back(operation->serialize());
    return Json::object{{"n", restart ? 1 : 0}, {"l", playerLevel}, {"b", boardType}, {"g", gameMode},
                        {"p", startState},      {"r", endReason},   {"o", items}};
}
