#pragma once

#include <string>
#include <vector>

#include "kparticle/ParticleQuadInfo.h"
#include "kparticle/curves/MinMaxCurve.h"
#include "kparticle/modules/ParticleSystemModule.h"

namespace KQV {

// Chooses the tile or sprite frame that each particle shows.
class UVModule : public ParticleSystemModule {
public:
    int32_t mode = 0;  // what particles show: 0 a tile of a grid, 1 a sprite frame
    MinMaxCurve frameOverTime;
    int32_t tilesX = 1, tilesY = 1;
    int32_t animationType = 0;  // which tiles the animation shows: 0 all, 1 those of one row
    int32_t rowIndex = 0;
    float cycles = 1;  // how often a particle shows the whole animation in its life
    bool randomRow = true;
    std::string frameNamePrefix;  // frames are named prefix + number + ".png"
    int32_t frameStartIndex = 0, frameEndIndex = 0;
    bool framesDirty = true;

    // Writes into `sheetIndices` which picture each particle shows: from 0 for the first picture to just
    // under 1 for the last.
    void Update(const ParticleSystemParticles& particles, float* sheetIndices, size_t first, size_t end);

    // Looks up the sprite frames if they may have changed since the last call.
    void RefreshFrames(std::vector<KQV_PARTICLEQUAD_VERTEX_INFO>& frames);

    void GetNumTiles(int& x, int& y) const;
    void CheckConsistency();

    template <class TransferFunction>
    void Transfer(TransferFunction& transfer) {
        ParticleSystemModule::Transfer(transfer);
        transfer.Transfer(frameOverTime, "frameOverTime");
        transfer.Transfer(tilesX, "tilesX");
        transfer.Transfer(tilesY, "tilesY");
        transfer.Transfer(animationType, "animationType");
        transfer.Transfer(rowIndex, "rowIndex");
        transfer.Transfer(cycles, "cycles");
        transfer.Transfer(randomRow, "randomRow");
    }
};

}  // namespace KQV
