#pragma once
// A way of choosing the next three shapes.

#include <memory>
#include <optional>
#include <string>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/dealing/BlockShapeDirector.h"
#include "storage/DataDefault.h"

namespace SS {

class BlockShapeStrategyCtrlBase;

// One search for three shapes.
struct ShapeSearch {
    RefreshShapeType kind;
    ShapesGroup candidates;
    int level;  // how hard it shall make it; what the numbers mean depends on the kind
};

// Answers each deal request of its controller with the search to run, whose outcome comes back through
// `chukuaiCallBack`. After a failed one it may name another; the controller ends a row of failures.
class BlockShapeStrategyBase : public DataDefault {
public:
    BlockShapeStrategyBase();
    ~BlockShapeStrategyBase() override;

    // Where its state is stored. The state is saved whenever the app goes to the background.
    void initWithDataKey(const std::string& key);
    void toBackground() override;

    virtual void onBeginGame() = 0;
    virtual void refreshData() {}  // before each deal
    virtual std::optional<ShapeSearch> calculateChukuai() = 0;
    virtual std::optional<ShapeSearch> reliveChukuai() = 0;
    virtual std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType /*kind*/, bool /*solvable*/) {
        return {};
    }
    virtual void onLevelEnd();  // forgets the stored state
    virtual void updateBySaveData() = 0;
    virtual void saveData() = 0;
    virtual void initStartegy(int group) { groupId = group; }
    virtual void updateTime(float /*seconds*/) {}  // every frame

    // Set by the controller.
    int groupId = 0;
    int subId = 0;
    BlockShapeDelegatePtr gameDelegate;
    BlockShapeStrategyCtrlBase* controller = nullptr;

protected:
    friend class BlockShapeStrategyCtrlBase;

    // The one way to name a search: of a kind, over a template's shapes or over any group.
    virtual ShapeSearch refreashByShapeType(RefreshShapeType kind, int templateId);
    virtual ShapeSearch refreashByTypeAndShape(RefreshShapeType kind, ShapesGroup group, int level);

    // Of the next search.
    virtual int getHardLevel() const { return hardLevel; }
    virtual void setHardLevel(int level) { hardLevel = level; }

    // By template id. A level given here stays for later requests; these three ignore a level of 0 or less,
    // XianJing one below 0.
    ShapeSearch refreshByTemplate(int templateId);
    ShapeSearch refreshByShuangKuai(int templateId);
    ShapeSearch refreshByGaoShuang(int templateId, int level);
    ShapeSearch refreshByBinSi(int templateId);
    ShapeSearch refreshByBiSi(int templateId);
    ShapeSearch refreshByBiHuo(int templateId);
    ShapeSearch refreshByZhangKuai(int templateId, int level);
    ShapeSearch refreshByXianJing(int templateId, int level);
    ShapeSearch refreshByTianKuai_GaoTianChong(int templateId);
    ShapeSearch refreshByTianKuai_GaoOuHe(int templateId);
    ShapeSearch refreshByTianKuai_GaoOuHeWuTianChong(int templateId);
    ShapeSearch refreshByTianKuai_Blast(int templateId);
    ShapeSearch refreshByTianKuai_GaoOuHeWuXiaoChu(int templateId);
    ShapeSearch refreshByTianKuai_BlastWuXiaoChu(int templateId);
    ShapeSearch refreshByTianKuai_lowSkill_GaoOuHe(int templateId);

    bool setMobanId(int templateId);  // makes the template current; false when there is none
    static bool happen(int percent);

private:
    int hardLevel = 0;
};

}  // namespace SS
