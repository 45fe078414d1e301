/*
 * Describes searches for the strategies without running any. The `refreshBy…` functions all end in
 * `refreashByShapeType`, which joins the kind with a template's shapes from the controller and the
 * current level, so a subclass can change all of them by overriding that one method. The
 * controller must therefore be set before a search is named. The level is shared state: a value
 * stored for one search stays in force for later ones.
 */
#include "Classes/dealing/BlockShapeStrategyBase.h"

#include <utility>

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"
#include "Classes/dealing/DealingTools.h"
#include "engine/scene/scheduler.h"

namespace SS {
namespace {

const std::string frameTimer = "BlockShapeStrategy_update";

}  // namespace

BlockShapeStrategyBase::BlockShapeStrategyBase() {
    // Interval 0 means a call in every frame. The lambda holds a bare `this`, so the destructor
    // has to remove the timer, or it would run on a destroyed strategy. `updateTime` is called
    // through the lambda only later, which lets it reach the subclass.
    engine::scheduler().schedule([this](float seconds) { updateTime(seconds); }, this, 0, false, frameTimer);
}

BlockShapeStrategyBase::~BlockShapeStrategyBase() {
    engine::scheduler().unschedule(frameTimer, this);
}

void BlockShapeStrategyBase::initWithDataKey(const std::string& key) {
    setMainDataKey(key, false);
    setBackEvent("appEnterBackground");
}

void BlockShapeStrategyBase::toBackground() {
    saveData();
    flush();
}

void BlockShapeStrategyBase::onLevelEnd() {
    // The cleared state is flushed here rather than at the next move to the background.
    clearData();
    markDirty();
    flush();
}

bool BlockShapeStrategyBase::setMobanId(int templateId) {
    return controller->getShapeTemplate()->setTemplateID(templateId);
}

bool BlockShapeStrategyBase::happen(int percent) {
    return SS::happen(percent);
}

// ---- Searches

ShapeSearch BlockShapeStrategyBase::refreashByShapeType(RefreshShapeType kind, int templateId) {
    return {kind, controller->getShapeTemplate()->getShapesGroup(templateId), getHardLevel()};
}

ShapeSearch BlockShapeStrategyBase::refreashByTypeAndShape(RefreshShapeType kind, ShapesGroup group,
                                                           int level) {
    setHardLevel(level);
    // Asks `getHardLevel` instead of using `level` directly, so that a subclass overriding the
    // getter or the setter has the last word.
    return {kind, std::move(group), getHardLevel()};
}

ShapeSearch BlockShapeStrategyBase::refreshByTemplate(int templateId) {
    return refreashByShapeType(RefreshShapeType::Template, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByShuangKuai(int templateId) {
    return refreashByShapeType(RefreshShapeType::ShuangKuai, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByGaoShuang(int templateId, int level) {
    // After a call with level 4, a call with level 0 leaves the 4 in place and searches with it.
    if (level > 0) setHardLevel(level);
    return refreashByShapeType(RefreshShapeType::GaoShuang, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByBinSi(int templateId) {
    return refreashByShapeType(RefreshShapeType::BinSi, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByBiSi(int templateId) {
    return refreashByShapeType(RefreshShapeType::BiSi, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByBiHuo(int templateId) {
    return refreashByShapeType(RefreshShapeType::BiHuo, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByZhangKuai(int templateId, int level) {
    // Level 0 is ignored here, but level 5 leads to the same condition, since the director uses
    // the remainder by 5.
    if (level > 0) setHardLevel(level);
    return refreashByShapeType(RefreshShapeType::ZhangKuai, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByXianJing(int templateId, int level) {
    // Unlike above, 0 is accepted, because the director takes the level's remainder by 5 as the
    // trap number and 0 is one of the results.
    if (level >= 0) setHardLevel(level);
    return refreashByShapeType(RefreshShapeType::XianJing, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_GaoTianChong(int templateId) {
    return refreashByShapeType(RefreshShapeType::TianKuai_GaoTianChong, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_GaoOuHe(int templateId) {
    return refreashByShapeType(RefreshShapeType::TianKuai_GaoOuHe, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_GaoOuHeWuTianChong(int templateId) {
    return refreashByShapeType(RefreshShapeType::TianKuai_GaoOuHeWuTianChong, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_Blast(int templateId) {
    return refreashByShapeType(RefreshShapeType::TianKuai_Blast, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_GaoOuHeWuXiaoChu(int templateId) {
    return refreashByShapeType(RefreshShapeType::TianKuai_GaoOuHeWuXiaoChu, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_BlastWuXiaoChu(int templateId) {
    return refreashByShapeType(RefreshShapeType::TianKuai_BlastWuXiaoChu, templateId);
}

ShapeSearch BlockShapeStrategyBase::refreshByTianKuai_lowSkill_GaoOuHe(int templateId) {
    // The search carries whatever level was set before. For the TianKuai kinds this has no effect
    // in the director, which passes fixed numbers to `createFillingIndex`.
    return refreashByShapeType(RefreshShapeType::TianKuai_LowSkillGaoOuHe, templateId);
}

}  // namespace SS
