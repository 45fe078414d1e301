#include "Classes/classic/settings/CbCfg.h"

#include "Classes/classic/settings/PlayerGroups.h"

bool CbCfg::useShapeSystem() const {
    return g_group >= 5 && g_group <= 30;
}

bool CbCfg::shouldSendCustomInt5() const {
    return g_group < 2 || g_group > 4;
}

int CbCfg::getStategyGroupID() const {
    switch (g_group) {
        case 14:
        case 15:
        case 16:
            return 14;
        case 19:
        case 20:
        case 22:
        case 26:
            return 13;
        case 23:
            return 103;
        case 24:
            return 104;
        case 25:
            return 105;
        case 27:
            return 201;
        case 28:
            return 202;
        case 29:
            return 203;
        case 30:
            return 204;
        default:
            return g_group >= 5 && g_group <= 21 ? g_group : 11;
    }
}

bool CbCfg::useBlock3dLevel() const {
    return _group15.isCurrent || _group16.isCurrent || _group20.isCurrent || _group21.isCurrent ||
           _group22.isCurrent;
}
