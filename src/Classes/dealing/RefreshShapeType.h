#pragma once
// The kinds of deal that a strategy can ask for.

#include <map>
#include <string>

enum class RefreshShapeType : int {
    Template = 0,   // drawn by weight; the first shape fits
    Template2 = 1,  // the same with fewer different shapes; its answer is reported as Template
    ShuangKuai = 2,
    GaoShuang = 3,
    BinSi = 4,
    BiSi = 5,
    BiHuo = 6,
    ZhangKuai = 7,
    XianJing = 8,
    TianKuai_GaoTianChong = 9,
    TianKuai_GaoOuHe = 10,
    TianKuai_GaoOuHeWuTianChong = 11,
    TianKuai_Blast = 12,
    TianKuai_GaoOuHeWuXiaoChu = 13,
    TianKuai_BlastWuXiaoChu = 14,
    TianKuai_LowSkillGaoOuHe = 15,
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
