#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Classes/dealing/BlockShapeDelegate.h"
#include "Classes/dealing/BlockShapeDirector.h"
#include "storage/DataDefault.h"

namespace SS {

class BlockShapeStrategyCtrlBase;

// The search for three shapes that a strategy asks for.
struct ShapeSearch {
    RefreshShapeType kind;
    ShapesGroup candidates;
    int level;  // how hard the deal shall be; what a number means depends on the kind of search
};

// The base of all strategies. For each deal, a strategy names the search that shall find the next three
// shapes. `chukuaiCallBack` tells the strategy how the search has ended. After a failed search the strategy
// may name another one, four times at most for each deal.
class BlockShapeStrategyBase : public DataDefault {
public:
    BlockShapeStrategyBase();
    ~BlockShapeStrategyBase() override;

    // Sets the key under which the strategy's state is stored. The state is saved whenever the app goes to
    // the background.
    void initWithDataKey(const std::string& key);
    void toBackground() override;

    virtual void onBeginGame() = 0;
    virtual void refreshData() {}  // called before each deal, to read the state of the game
    virtual std::optional<ShapeSearch> calculateChukuai() = 0;
    virtual std::optional<ShapeSearch> reliveChukuai() = 0;
    virtual std::optional<ShapeSearch> chukuaiCallBack(RefreshShapeType /*kind*/, bool /*solvable*/) {
        return {};
    }
    virtual void onLevelEnd();  // deletes the stored state
    virtual void updateBySaveData() = 0;
    virtual void saveData() = 0;
    virtual void initStartegy(int group) { groupId = group; }
    virtual void updateTime(float /*seconds*/) {}  // called every frame

    // ---- Members that the controller sets.

    int groupId = 0;
    int subId = 0;
    BlockShapeDelegatePtr gameDelegate;
    BlockShapeStrategyCtrlBase* controller = nullptr;

protected:
    friend class BlockShapeStrategyCtrlBase;

    // Returns a search of this kind among the shapes of a template. Every search that a strategy names is
    // made here or by `refreashByTypeAndShape`.
    virtual ShapeSearch refreashByShapeType(RefreshShapeType kind, int templateId);
    virtual ShapeSearch refreashByTypeAndShape(RefreshShapeType kind, ShapesGroup group, int level);

    // How hard the next search shall make the deal. What a number means depends on the kind of search.
    virtual int getHardLevel() const { return hardLevel; }
    virtual void setHardLevel(int level) { hardLevel = level; }

    // The functions `refreshBy…` return a search of the kind that they are named after, among the shapes of a
    // template. A `level` sets how hard this search and later ones shall be. GaoShuang and ZhangKuai ignore
    // levels below 1, XianJing those below 0.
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

    // Makes the template the current one: before the next deal, its shapes are tested for whether they can
    // complete three lines at once. Returns false when there is no such template.
    bool setMobanId(int templateId);
    static bool happen(int percent);

private:
    int hardLevel = 0;
};

}  // namespace SS
