#include "Classes/dealing/BlockShapeStrategyBase.h"

#include "Classes/dealing/BlockShapeStrategyCtrlBase.h"
#include "Classes/dealing/DealingTools.h"
#include "engine/scene/Director.h"

namespace SS {
namespace {

const std::string frameTimer = "BlockShapeStrategy_update";

engine::Scheduler& scheduler() {
    return *engine::Director::getInstance()->getScheduler();
}

}  // namespace

BlockShapeStrategyBase::BlockShapeStrategyBase() {
    scheduler().schedule([this](float seconds) { updateTime(seconds); }, this, 0, false, frameTimer);
}

BlockShapeStrategyBase::~BlockShapeStrategyBase() {
    scheduler().unschedule(frameTimer, this);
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

// ---- Requests

void BlockShapeStrategyBase::refreashByShapeType(RefreshShapeType kind, int templateId) {
    const ShapesGroup group = controller->getShapeTemplate()->getShapesGroup(templateId);
    director->setBoardAndShapesGroup(controller->getDataFs()->getGameInfo().board, group, getHardLevel());
    director->refreshBy(kind);
}

void BlockShapeStrategyBase::refreashByTypeAndShape(RefreshShapeType kind, const ShapesGroup& group,
                                                    int level) {
    setHardLevel(level);
    director->setBoardAndShapesGroup(controller->getDataFs()->getGameInfo().board, group, getHardLevel());
    director->refreshBy(kind);
}

void BlockShapeStrategyBase::refreshByTemplate(int templateId) {
    refreashByShapeType(RefreshShapeType::Template, templateId);
}

void BlockShapeStrategyBase::refreshByShuangKuai(int templateId) {
    refreashByShapeType(RefreshShapeType::ShuangKuai, templateId);
}

void BlockShapeStrategyBase::refreshByGaoShuang(int templateId, int level) {
    if (level > 0) setHardLevel(level);
    refreashByShapeType(RefreshShapeType::GaoShuang, templateId);
}

void BlockShapeStrategyBase::refreshByBinSi(int templateId) {
    refreashByShapeType(RefreshShapeType::BinSi, templateId);
}

void BlockShapeStrategyBase::refreshByBiSi(int templateId) {
    refreashByShapeType(RefreshShapeType::BiSi, templateId);
}

void BlockShapeStrategyBase::refreshByBiHuo(int templateId) {
    refreashByShapeType(RefreshShapeType::BiHuo, templateId);
}

void BlockShapeStrategyBase::refreshByZhangKuai(int templateId, int level) {
    if (level > 0) setHardLevel(level);
    refreashByShapeType(RefreshShapeType::ZhangKuai, templateId);
}

void BlockShapeStrategyBase::refreshByXianJing(int templateId, int level) {
    if (level >= 0) setHardLevel(level);
    refreashByShapeType(RefreshShapeType::XianJing, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_GaoTianChong(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_GaoTianChong, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_GaoOuHe(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_GaoOuHe, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_GaoOuHeWuTianChong(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_GaoOuHeWuTianChong, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_Blast(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_Blast, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_GaoOuHeWuXiaoChu(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_GaoOuHeWuXiaoChu, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_BlastWuXiaoChu(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_BlastWuXiaoChu, templateId);
}

void BlockShapeStrategyBase::refreshByTianKuai_lowSkill_GaoOuHe(int templateId) {
    refreashByShapeType(RefreshShapeType::TianKuai_LowSkillGaoOuHe, templateId);
}

}  // namespace SS
