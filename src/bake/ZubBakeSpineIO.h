#pragma once
// Turns baked animations into the messages of bake files and back, and writes the files.

#include <map>
#include <string>

#include "bake/ZubAnimationBakeModel.h"

namespace ZubSpineBakeProto {
class ZubAnimationBakeModel;
class ZubSlotBakeModel;
}  // namespace ZubSpineBakeProto

// By name. The animations of one bake file.
using BakedAnimations = std::map<std::string, engine::RefPtr<ZubAnimationBakeModel>>;

namespace spine {

class ZubBakeSpineIO {
public:
    static ZubBakeSpineIO* getInstance();

    // Replaces the file once the new one is complete. False, and a line in the log, when that fails; without
    // animations nothing is written.
    bool write(const std::string& path, const BakedAnimations& animations);

    // The message may hold anything: who plays the model checks it first, see findMistake.
    void readAnimationBakeModel(const ZubSpineBakeProto::ZubAnimationBakeModel& message,
                                ZubAnimationBakeModel* model);

private:
    ZubBakeSpineIO() = default;

    void _writeAnimationBakeModel(const ZubAnimationBakeModel& model,
                                  ZubSpineBakeProto::ZubAnimationBakeModel* message);
    void _writeSlotBakeModel(const ZubSlotBakeModel& slot, ZubSpineBakeProto::ZubSlotBakeModel* message);
    void _readSlotBakeModel(const ZubSpineBakeProto::ZubSlotBakeModel& message, ZubSlotBakeModel* slot);
};

}  // namespace spine
