#pragma once
// A way of choosing the next three shapes.

#include <memory>
#include <string>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/dealing/BlockShapeDirector.h"
#include "storage/DataDefault.h"

namespace SS {

class BlockShapeStrategyCtrlBase;

// Answers each deal request of its controller with one refresh request, whose outcome comes back through
// `chukuaiCallBack`. After a failed search it may ask again; the controller ends a row of failures.
class BlockShapeStrategyBase : public DataDefault {
public:
    BlockShapeStrategyBase();
    ~BlockShapeStrategyBase() override;

    // Where its state is stored. The state is saved whenever the app goes to the background.
    void initWithDataKey(const std::string& key);
    void toBackground() override;

    virtual void onBeginGame() = 0;
    virtual void refreshData() {}  // before each deal
    virtual void calculateChukuai() = 0;
    virtual void reliveChukuai() = 0;
    virtual void chukuaiCallBack(RefreshShapeType /*kind*/, bool /*solvable*/) {}
    virtual void onLevelEnd();  // forgets the stored state
    virtual void updateBySaveData() = 0;
    virtual void saveData() = 0;
    virtual void initStartegy(int group) { groupId = group; }
    virtual void updateTime(float /*seconds*/) {}  // every frame

    // Set by the controller.
    int groupId = 0;
    int subId = 0;
    BlockShapeDelegatePtr gameDelegate;
    std::shared_ptr<BlockShapeDirector> director;
    BlockShapeStrategyCtrlBase* controller = nullptr;

protected:
    friend class BlockShapeStrategyCtrlBase;

    // The one way to ask for shapes: a kind of search over a template's shapes, or over any group.
    virtual void refreashByShapeType(RefreshShapeType kind, int templateId);
    virtual void refreashByTypeAndShape(RefreshShapeType kind, const ShapesGroup& group, int level);

    // How hard a search shall make it. What the numbers mean depends on the kind.
    virtual int getHardLevel() const { return hardLevel; }
    virtual void setHardLevel(int level) { hardLevel = level; }

    // By template id. A level given here stays for later requests; these three ignore a level of 0 or less,
    // XianJing one below 0.
    void refreshByTemplate(int templateId);
    void refreshByShuangKuai(int templateId);
    void refreshByGaoShuang(int templateId, int level);
    void refreshByBinSi(int templateId);
    void refreshByBiSi(int templateId);
    void refreshByBiHuo(int templateId);
    void refreshByZhangKuai(int templateId, int level);
    void refreshByXianJing(int templateId, int level);
    void refreshByTianKuai_GaoTianChong(int templateId);
    void refreshByTianKuai_GaoOuHe(int templateId);
    void refreshByTianKuai_GaoOuHeWuTianChong(int templateId);
    void refreshByTianKuai_Blast(int templateId);
    void refreshByTianKuai_GaoOuHeWuXiaoChu(int templateId);
    void refreshByTianKuai_BlastWuXiaoChu(int templateId);
    void refreshByTianKuai_lowSkill_GaoOuHe(int templateId);

    bool setMobanId(int templateId);  // makes the template current; false when there is none
    static bool happen(int percent);

private:
    int hardLevel = 0;
};

}  // namespace SS
