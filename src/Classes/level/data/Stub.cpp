// local only
#include "Classes/level/data/CDataCenterLv.h"
#include "Classes/level/data/CbCfgLv.h"
#include "Classes/level/data/block3dLevelHelper.h"
CbCfgLv* _block3dLevelConfig() {
    static CbCfgLv c = [] {
        CbCfgLv c;
        c.eleTypeNames = {
            {1, "Normal"},     {2, "solid"},        {3, "Magnet"},     {4, "ball"},          {7, "music"},
            {13, "bird"},      {16, "ball"},        {18, "flowerEat"}, {19, "Dice"},         {20, "Star"},
            {21, "TimerBomb"}, {22, "ColorChange"}, {23, "Random"},    {24, "pinkGem"},      {31, "ball1"},
            {32, "ball2"},     {33, "ball3"},       {34, "ball4"},     {35, "ball5"},        {36, "score"},
            {37, "mail"},      {101, "Ice"},        {102, "Ice"},      {103, "Ice"},         {200, "Blue"},
            {201, "Green"},    {202, "Red"},        {203, "Orange"},   {204, "SpecialBlock"}};
        // The map runs in ascending order and emplace keeps an existing entry, so a shared name
        // maps to its lowest type: "ball" to 4, not 16.
        for (auto& [t, n] : c.eleTypeNames) c.eleNameTypes.emplace(n, t);
        return c;
    }();
    return &c;
}
int getPerLineAddScoreByCntLv(int n) {
    // Two lines give 15 points each, so scoreOfLines(2) is 30.
    return 5 * n + 5;
}
int getLevelScoreLv(int n) {
    int s = 0;
    // Adds the step for each level from n down to 2 onto the 80 of level 1: level 2 ends at 80 +
    // 100 = 180, level 3 at 180 + 130 = 310.
    for (int k = n; k > 1; --k) s += 40 * (k / 10) + 30 * k + 40;
    return n ? s + 80 : 0;
}
CDataCenterLv* _block3dLevelData() {
    // Starts with a score of 0; the stored one arrives only through init() or loadData().
    static CDataCenterLv d;
    return &d;
}
void CDataCenterLv::loadData() {
    bestScore = _loadData("block3dLevel_gameCfg", false)["_bestScore"].int_value();
}
void CDataCenterLv::saveData() const {
    _saveData("block3dLevel_gameCfg", json11::Json::object{{"_bestScore", bestScore}}, false);
}
void CDataCenterLv::setBestScore(int s) {
    bestScore = s;
    saveData();
}

#include "engine/files/FileUtils.h"
static sLvlCfgLv readIt(std::string name, bool skip, bool daily) {
    sLvlCfgLv c; auto* f = engine::FileUtils::getInstance();
    // Cuts off the five characters of ".json", so the name must end in them: "a_level3.json"
    // becomes "a_level3_guide.json".
    std::string g = name.substr(0, name.size() - 5) + "_guide.json";
    // An existing guide file replaces the level's own file entirely.
    if (!skip && !daily && f->fileExists(g)) { c.isGuideFile = true; name = g; }
    // Text that cannot be parsed gives a null tree, so the lookups below find nothing and the
    // level comes out empty, with size 0 x 0.
    std::string e; auto j = json11::Json::parse(f->readText(name), e);
    auto& p = j["properties"];
    int w = j["width"].int_value(); c.mapSize = {(float)w, (float)j["height"].int_value()};
    for (int n = 1; n <= 5; ++n) { auto t = p["goal" + std::to_string(n)].string_value(); auto h = t.find('#'); if (h != t.npos) c.goals.emplace_back(t.substr(0, h), atoi(t.c_str() + h + 1)); }
    int layer = 0;
    for (auto& l : j["layers"].array_items()) {
        int k = 0; int added = 0;
        // k advances before empty cells are skipped, so positions stay right.
        for (auto& v : l["data"].array_items()) { int t = v.int_value(); int x = k % w, y = k / w; ++k; if (!t) continue;
            // The place of a layer decides its meaning: first tiles, then covers, then shapes to
            // deal, where 203 becomes {-1, 2}. blockParams gets one entry for each block, so both
            // lists share their indices.
            if (layer == 0) { c.blocks.push_back({t, x, y}); c.blockParams.push_back({0,1,2,3}); }
            else if (layer == 1) c.covers.push_back({t, x, y});
            else { c.dealList.push_back({-1, t - 201}); ++added; } }
        if (layer == 2 && p["guide"].int_value()) { c.guideRead = 1; auto& q = l["properties"]; c.guideBlankMode = q["sBlanks"].int_value();
            // Each character of "order" is one digit: "201" gives 2, 0, 1. "spos0" holds the
            // column and row digits for the first shape, so "34" gives (3, 4).
            for (int i = 0; i < added; ++i) { auto o = q["order"].string_value(); if (i < (int)o.size()) c.guideOrder.push_back(o[i] - '0'); auto s = q["spos" + std::to_string(i)].string_value(); if (!s.empty()) c.guidePositions.emplace_back(s[0] - '0', s[1] - '0'); }
            // rfind with position 0 tests only the start of the key.
            for (auto& [key, val] : q.object_items()) if (key.rfind("se", 0) == 0) c.guideCellElements[key] = val.string_value(); }
        ++layer;
    }
    return c;
}
sLvlCfgLv block3dLevelHelper::getLevelConfig(const std::string& f, bool s) { return readIt(f, s, false); }
sLvlCfgLv block3dLevelHelper::getCatLevelCfgLv(const std::string& c, int l, bool s) { return readIt(c + "_level" + std::to_string(l) + ".json", s, false); }
// Passing true for both flags means a guide file is not looked for, whatever the caller's bool.
sLvlCfgLv block3dLevelHelper::getLevelCfgLv(int l, bool) { return readIt("dc_v2_" + std::to_string(l) + ".json", true, true); }
