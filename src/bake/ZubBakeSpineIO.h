#pragma once

#include <map>
#include <string>

#include "bake/ZubAnimationBakeModel.h"

namespace ZubSpineBakeProto {
class ZubAnimationBakeModel;
class ZubSlotBakeModel;
}  // namespace ZubSpineBakeProto

// The animations of one bake file. The keys are their names.
using BakedAnimations = std::map<std::string, engine::RefPtr<ZubAnimationBakeModel>>;

namespace spine {

// Turns baked animations into the messages of bake files and back, and writes the files.
class ZubBakeSpineIO {
public:
    static ZubBakeSpineIO* getInstance();

    // Writes a bake file. An old file is replaced only once the new one is complete. Returns false when the
    // file would be too large or cannot be written. Without animations it writes nothing and returns true.
    bool write(const std::string& path, const BakedAnimations& animations);

    // Copies the message into the model without checking it. Before the model is played, findMistake has to
    // check it.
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
