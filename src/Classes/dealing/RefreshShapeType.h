#pragma once

#include <map>
#include <string>

// The kinds of deal that a strategy can ask for. Strategies make a game harder by BiSi, ZhangKuai, XianJing
// and TianKuai_GaoOuHeWuXiaoChu. By most of the others they help the player.
enum class RefreshShapeType : int {
    Template = 0,   // three shapes picked at random, by weight; at least one of them fits
    Template2 = 1,  // like Template, but all three may be the same shape; results name Template as their kind
    ShuangKuai = 2,  // two shapes prepare the board, the third completes a line
    GaoShuang = 3,   // shapes that complete three lines or more at once, if there are any
    BinSi = 4,       // a narrow escape: all ways to place the three shapes end on the same board
    BiSi = 5,        // the end of the game: the three shapes cannot all be placed
    BiHuo = 6,       // safe: all three shapes fit, wherever the player puts them
    ZhangKuai = 7,   // shapes with few chances to complete a line
    // a trap: all ways to place the shapes end on one board; the level sets how hard they are to find
    XianJing = 8,

    // ---- Shapes that fill the board. Each kind measures in its own way how well a shape does that.

    TianKuai_GaoTianChong = 9,  // shapes that touch as many filled cells and edges of the board as possible
    TianKuai_GaoOuHe = 10,      // shapes that fit tightly against what is around them: high coupling
    // shapes that fit tightly; those that can complete a line come last
    TianKuai_GaoOuHeWuTianChong = 11,
    TianKuai_Blast = 12,             // shapes that leave the board compact
    TianKuai_GaoOuHeWuXiaoChu = 13,  // the same search as TianKuai_GaoOuHeWuTianChong
    TianKuai_BlastWuXiaoChu = 14,    // the same search as TianKuai_Blast
    TianKuai_LowSkillGaoOuHe = 15,   // shapes that leave a ragged board even when placed snugly
};

inline bool isTemplatePick(RefreshShapeType kind) {
    return kind == RefreshShapeType::Template || kind == RefreshShapeType::Template2;
}

// The names of the kinds of deal, for debug texts.
inline const std::map<int, std::string> refreshTypeNames{
    {0, "模板"},        {1, "模板2"},        {2, "爽块"},         {3, "高爽"},
    {4, "濒死"},        {5, "必死"},         {6, "必活"},         {7, "涨块"},
    {8, "陷阱"},        {9, "填块_高填充"},  {10, "填块_高耦合"}, {11, "填块_高耦合无填充"},
    {12, "填块_Blast"}, {13, "填_高耦无消"}, {14, "Blast无消"},   {15, "低级高耦"},
};
