/*
 * Keeps the player's finished games and install data as one packed JSON text under a single
 * storage key. Loading unpacks that text into `lvlstats` and lets a second thread pack the games
 * again, so that the first save has less to do. From then on a finished game is appended both to
 * the packed text and to `lvlstats`, and a save only supplies the closing part. The two must hold
 * the same games in the same order, because the stored text is made from the packed one alone.
 */
#include "Classes/classic/player/CPlayerStat.h"

#include <cmath>

#include "Classes/classic/settings/CbCfg.h"
#include "engine/base/Clock.h"
#include "json11/parseOrNull.h"
#include "sdk/bridge/ActivityBridge.h"
#include "ui/core/CDataJsonSer.h"
#include "ui/qj/http.h"

using json11::Json;
using qj::http::GrowingZip;

namespace {

using Game = CPlayerStat::sLvlStat;

struct Field {
    const char* name;
    int Game::*value;
};
// The names are the keys in the stored record. If one is renamed, that number reads as 0 from
// records that were stored before.
constexpr Field fields[] = {{"l", &Game::l},   {"d", &Game::d},   {"s", &Game::s},   {"n", &Game::n},
                            {"e1", &Game::e1}, {"e2", &Game::e2}, {"e3", &Game::e3}, {"e4", &Game::e4},
                            {"e5", &Game::e5}, {"e6", &Game::e6}, {"pi", &Game::pi}, {"ei", &Game::ei},
                            {"tu", &Game::tu}};

// A key that is missing or not a number gives 0, so records without some of the fields can still
// be read.
Game fromJson(const Json& stored) {
    Game game;
    for (const Field& field : fields) game.*field.value = stored[field.name].int_value();
    return game;
}

void add(const Game& game, bool isFirst, GrowingZip& record) {
    record.add((isFirst ? "" : ", ") + Json(game.toMap()).dump());
}

// Leaves the array and the object open, as in `{"lvlstats": [{...}, {...}`, so that more games can
// follow. `saveData` closes both.
GrowingZip pack(const std::vector<Game>& games) {
    GrowingZip record;
    record.add("{\"lvlstats\": [");
    for (size_t i = 0; i < games.size(); ++i) add(games[i], i == 0, record);
    return record;
}

}  // namespace

std::map<std::string, int> CPlayerStat::sLvlStat::toMap() const {
    std::map<std::string, int> numbers;
    for (const Field& field : fields) numbers[field.name] = this->*field.value;
    return numbers;
}

CPlayerStat::CPlayerStat() {
    loadData();
}

// Adds a finished game, but never the same game twice. A game ends twice if the program was killed before the
// board had stored that the game is over.
void CPlayerStat::finishOneLvl(const sLvlStat& game) {
    if (!lvlstats.empty() && lvlstats.back().l == game.l && lvlstats.back().s == game.s) return;
    // Must come before `push_back`: whether the list is still empty decides if a comma goes before
    // the game.
    add(game, lvlstats.empty(), packedGames());
    lvlstats.push_back(game);
    saveData();
}

void CPlayerStat::loadData() {
    const Json text = CDataJsonSer::_loadData(g_bCfg.playerStatKey, false);
    const Json stored = json11::parseOrNull(qj::http::unzipBase64Content(text.string_value()));
    lvlstats.clear();
    for (const Json& game : stored["lvlstats"].array_items()) lvlstats.push_back(fromJson(game));
    // The thread gets its own copy of the list, so games may be added to `lvlstats` while it runs.
    packing = std::async(std::launch::async, pack, lvlstats);
    if (!stored["uuid"].is_string()) {  // this is the first start, or the stored record is damaged
        uuid = getOpenUUid();
        installTime = std::floor(engine::Clock::seconds());
        installVer = getCurVersion();
        saveData();
        return;
    }
    uuid = stored["uuid"].string_value();
    installTime = stored["installTime"].number_value();
    installVer = stored["installVer"].string_value();
    guideInterval = stored["guideInterval"].number_value();
}

GrowingZip& CPlayerStat::packedGames() {
    // Waits for the thread if it is still packing. `get` leaves the future invalid, so the result
    // is fetched once for each load.
    if (packing.valid()) packed = packing.get();
    return packed;
}

void CPlayerStat::saveData() {
    const Json others = Json::object{{"uuid", uuid},
                                     {"installTime", installTime},
                                     {"installVer", installVer},
                                     {"guideInterval", guideInterval}};
    // `substr(1)` drops the opening brace, so the text goes on as `], "guideInterval": 0, ...}`
    // within the object that `pack` opened.
    const std::string record = packedGames().contentBase64("], " + others.dump().substr(1));
    CDataJsonSer::_saveData(g_bCfg.playerStatKey, record, false);
}
