#include "Classes/classic/settings/CbCfg.h"

#include "Classes/classic/settings/PlayerGroups.h"

bool CbCfg::useShapeSystem() const {
    return findDealtGroup(g_group) != nullptr;
}

bool CbCfg::shouldSendCustomInt5() const {
    return g_group < 2 || g_group > 4;
}

int CbCfg::getStategyGroupID() const {
    constexpr int usual = 11;
    const DealtGroup* const group = findDealtGroup(g_group);
    return group ? group->strategyGroup : usual;
}

bool CbCfg::useBlock3dLevel() const {
    return _group15.isCurrent || _group16.isCurrent || _group20.isCurrent || _group21.isCurrent ||
           _group22.isCurrent;
}
