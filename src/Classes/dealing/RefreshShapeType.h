#pragma once
// The kinds of deal that a strategy can ask for.

#include <map>
#include <string>

enum class RefreshShapeType : int {
    Template = 0,    // drawn by weight; at least one of them fits
    Template2 = 1,   // the same with fewer different shapes; its answer is reported as Template
    ShuangKuai = 2,  // two shapes prepare the board, the third completes a line
    GaoShuang = 3,   // three lines or more at once, where a shape can do that
    BinSi = 4,       // a narrow escape: they can only lead to one board
    BiSi = 5,        // the end of the game: they cannot all be placed
    BiHuo = 6,       // safe: they all fit, wherever the player puts them
    ZhangKuai = 7,   // few chances to complete a line
    XianJing = 8,    // a trap: as BinSi, but as hard as the hard level asks

    // These fill the board, each by a measure of its own. Two pairs run the same search.
    TianKuai_GaoTianChong = 9,         // how much of a shape's outline touches something
    TianKuai_GaoOuHe = 10,             // how tightly its sides close: its coupling
    TianKuai_GaoOuHeWuTianChong = 11,  // the same, but shapes that can complete a line come last
    TianKuai_Blast = 12,               // how compact the board becomes
    TianKuai_GaoOuHeWuXiaoChu = 13,    // as 11
    TianKuai_BlastWuXiaoChu = 14,      // as 12
    TianKuai_LowSkillGaoOuHe = 15,     // the three whose snug placements leave the most ragged boards
};

inline bool isTemplatePick(RefreshShapeType kind) {
    return kind == RefreshShapeType::Template || kind == RefreshShapeType::Template2;
}

// For the debug texts, by the kind's number.
inline const std::map<int, std::string> refreshTypeNames{
    {0, "模板"},        {1, "模板2"},        {2, "爽块"},         {3, "高爽"},
    {4, "濒死"},        {5, "必死"},         {6, "必活"},         {7, "涨块"},
    {8, "陷阱"},        {9, "填块_高填充"},  {10, "填块_高耦合"}, {11, "填块_高耦合无填充"},
    {12, "填块_Blast"}, {13, "填_高耦无消"}, {14, "Blast无消"},   {15, "低级高耦"},
};
