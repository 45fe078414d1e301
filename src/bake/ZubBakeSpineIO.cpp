/*
 * Turns baked animations into the bytes of one bake file, and turns parsed protobuf messages back
 * into models. A file holds the messages of the animations one after the other, then an index with
 * the offset and length of each by name, then eight bytes with the offset and length of that
 * index. A reader can therefore start at the end and parse a single animation. `write` builds all
 * this in memory and stores it in one go. Reading begins at a message that is already parsed and
 * fills a model that the caller provides.
 */
#include "bake/ZubBakeSpineIO.h"

#include <cmath>
#include <filesystem>

#include "bake/BakeFile.pb.h"
#include "engine/files/FileUtils.h"
#include "engine/services/Log.h"

namespace proto = ZubSpineBakeProto;
using engine::Vec2;

namespace spine {

namespace {

// The methods below call this as `spine::write`, because inside the class the plain name means
// `ZubBakeSpineIO::write`.
void write(Vec2 point, proto::Vec2* message) {
    message->set_x(point.x);
    message->set_y(point.y);
}

// Adds four bytes, the lowest first: 300 becomes 2c 01 00 00 in hexadecimal. Bits above the lowest
// 32 are lost, but `write` stores no file that is large enough to need them.
void append(std::string& bytes, size_t number) {
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(number >> shift & 0xff);
}

// Returns the lowest 16 bits of the value's whole part, or 0 when the value is not a number or needs more
// than 32 bits.
int16_t toPlace(float value) {
    // The test comes first because converting a float that does not fit into `int32_t` is
    // undefined; it also fails for a value that is not a number. Then 70000.9 becomes 70000 and,
    // in 16 bits, 70000 - 65536 = 4464.
    return std::abs(value) < 0x1p31f ? static_cast<int16_t>(static_cast<int32_t>(value)) : int16_t{0};
}

}  // namespace

ZubBakeSpineIO* ZubBakeSpineIO::getInstance() {
    static ZubBakeSpineIO only;
    return &only;
}

// ---- Writing

bool ZubBakeSpineIO::write(const std::string& path, const BakedAnimations& animations) {
    // Without animations no file is written and one that is already at `path` stays, yet the
    // result is true.
    if (animations.empty()) return true;
    std::string file;
    proto::BakeDataIndex index;
    for (const auto& [name, animation] : animations) {
        proto::ZubAnimationBakeModel message;
        _writeAnimationBakeModel(*animation, &message);
        proto::DataInfo& place = (*index.mutable_dataindex())[name];
        // `AppendToString` adds to the end, so the size before it is the offset and the growth is
        // the length. Messages of 100 and 40 bytes get the offsets 0 and 100, and the index begins
        // at 140.
        place.set_offset(static_cast<int64_t>(file.size()));
        message.AppendToString(&file);
        place.set_len(static_cast<int64_t>(file.size()) - place.offset());
    }
    const size_t indexOffset = file.size();
    index.AppendToString(&file);
    const size_t indexLength = file.size() - indexOffset;
    // These two numbers must stay last and in this order, since nothing else in the file tells
    // where the index is. After an index of 30 bytes at 140 they are 140 and 30, and the file has
    // 178 bytes.
    append(file, indexOffset);
    append(file, indexLength);

    if (file.size() > INT32_MAX) {
        engine::log("Bake file %s would be too large", path.c_str());
        return false;
    }
    return engine::FileUtils::getInstance()->writeBytes(engine::Data(std::move(file)),
                                                        std::filesystem::absolute(path).string());
}

void ZubBakeSpineIO::_writeAnimationBakeModel(const ZubAnimationBakeModel& model,
                                              proto::ZubAnimationBakeModel* message) {
    message->set_filename(model.getFileName());
    message->set_animatename(model.getAimationName());
    for (const auto& [name, points] : model.getBoneAttachs()) {
        // `[]` makes the entry even if there are no points, so the name of the attach point is
        // kept.
        proto::Vec2Array& list = (*message->mutable_boneattachs())[name];
        for (const Vec2 point : points) spine::write(point, list.add_vec2arr());
    }
    for (const auto& [key, slot] : model.getSlotArr())
        _writeSlotBakeModel(*slot, &(*message->mutable_slotarr())[key]);
    proto::DrawOrderArray* const orders = message->mutable_draworderarr();
    for (const std::vector<int>& order : model.getDrawOrderArr())
        orders->add_drawordersarr()->mutable_draworder()->Add(order.begin(), order.end());
    for (const DrawOrderMD& change : model.getDrawOrderArrIndex()) {
        proto::DrawOrderMD* const entry = message->add_draworderarrindex();
        entry->set_frame(change.frame);
        entry->set_orderindex(change.orderIndex);
    }
    for (const EventMD& event : model.getEventArr()) {
        proto::EventMD* const entry = message->add_eventarr();
        entry->set_frame(event.frame);
        for (const std::string& name : event.eventName) entry->add_eventname(name);
    }
    message->set_totalbakeframe(model.getTotalBakeFrame());
    message->set_maxxpos(model.getMaxXPos());
    message->set_maxypos(model.getMaxYPos());
    message->set_minxpos(model.getMinXPos());
    message->set_minypos(model.getMinYPos());
    spine::write(model.getLeftBottom(), message->mutable_leftbottompos());
    spine::write(model.getRightTopPos(), message->mutable_righttoppos());
    spine::write(model.getLeftBottomSubSizePos(), message->mutable_leftbottomsubsizepos());
    spine::write(model.getRightTopSubSizePos(), message->mutable_righttopsubsizepos());
    message->set_currentframerate(model.getCurrentFrameRate());
    message->set_lastdrawovertime(model.getLastDrawOverTime());
}

void ZubBakeSpineIO::_writeSlotBakeModel(const ZubSlotBakeModel& slot, proto::ZubSlotBakeModel* message) {
    message->set_slotname(slot.getSlotName());
    message->set_slottexname(slot.getSlotTexName());
    message->set_slotindex(slot.getSlotIndex());
    proto::PosArray* const positions = message->mutable_posarray();
    for (const auto& places : slot.getPosArray()) {
        proto::PosArray::BakePosArray* const list = positions->add_bakeposarr();
        // Floats hold whole numbers of this size exactly, so `toPlace` gives back the same 16-bit
        // places.
        for (const BAKE_POS_INT place : places) spine::write(Vec2(place.x, place.y), list->add_pos());
    }
    for (const engine::BlendFunc blend : slot.getBlendFuncArray()) {
        proto::BlendFunc* const entry = message->add_blendfuncarray();
        entry->set_src(blend.src);
        entry->set_dst(blend.dst);
    }
    for (const engine::Color3 color : slot.getColorArray()) {
        proto::Color3B* const entry = message->add_colorarray();
        entry->set_r(color.r);
        entry->set_g(color.g);
        entry->set_b(color.b);
    }
    // Protobuf has no 8-bit numbers. These go out as wider ones, and `byte` narrows them again in
    // `_readSlotBakeModel`.
    for (const uint8_t alpha : slot.getAlphaArray()) message->add_alphaarray(alpha);
    proto::UVArray* const meshes = message->mutable_uvarray();
    // An empty list gets an entry too, or the lists after it would move to a lower index.
    for (const auto& coordinates : slot.getUvArray()) {
        proto::UVArray::TexArray* const list = meshes->add_texarr();
        for (const Vec2 coordinate : coordinates) {
            proto::Tex2F* const entry = list->add_uv();
            entry->set_u(coordinate.x);
            entry->set_v(coordinate.y);
        }
    }
    proto::IndicesArray* const triangles = message->mutable_indicesarray();
    for (const auto& indices : slot.getIndicesArray())
        triangles->add_indicesarr()->mutable_indices()->Add(indices.begin(), indices.end());
    for (const uint8_t changes : slot.getFrameChangeArr()) message->add_framechangearr(changes);
    message->set_maxxpos(slot.getMaxXPos());
    message->set_maxypos(slot.getMaxYPos());
    message->set_minxpos(slot.getMinXPos());
    message->set_minypos(slot.getMinYPos());
    for (const auto& texture : slot.getTextureArray()) {
        const std::string& path = texture->getPath();
        // Keeps only what follows the last slash. Without a slash `rfind` returns `npos`, and
        // adding 1 wraps it to 0, so the whole path stays.
        message->add_texfilenamearr(path.substr(path.rfind('/') + 1));
    }
}

// ---- Reading

void ZubBakeSpineIO::readAnimationBakeModel(const proto::ZubAnimationBakeModel& message,
                                            ZubAnimationBakeModel* model) {
    model->setFileName(message.filename());
    model->setAimationName(message.animatename());
    ZubAnimationBakeModel::PointMap attachPoints;
    for (const auto& [name, list] : message.boneattachs()) {
        std::vector<Vec2>& points = attachPoints[name];
        for (const proto::Vec2& point : list.vec2arr()) points.emplace_back(point.x(), point.y());
    }
    model->setBoneAttachs(std::move(attachPoints));
    model->setTotalBakeFrame(message.totalbakeframe());

    ZubAnimationBakeModel::SlotMap slots;
    // A protobuf map has no fixed order, which does not matter here because each slot goes in
    // under its own key.
    for (const auto& [key, entry] : message.slotarr()) {
        // `_readSlotBakeModel` does not set the name and the index, so they have to be given here.
        auto slot = std::make_unique<ZubSlotBakeModel>(entry.slotname(), entry.slotindex());
        _readSlotBakeModel(entry, slot.get());
        slots[key] = std::move(slot);
    }
    model->setSlotArr(std::move(slots));

    std::vector<std::vector<int>> orders;
    for (const auto& list : message.draworderarr().drawordersarr())
        orders.emplace_back(list.draworder().begin(), list.draworder().end());
    model->setDrawOrderArr(std::move(orders));
    std::vector<DrawOrderMD> changes;
    for (const proto::DrawOrderMD& change : message.draworderarrindex())
        changes.push_back({change.frame(), change.orderindex()});
    model->setDrawOrderArrIndex(std::move(changes));
    std::vector<EventMD> events;
    for (const proto::EventMD& event : message.eventarr())
        events.push_back({event.frame(), {event.eventname().begin(), event.eventname().end()}});
    model->setEventArr(std::move(events));
    model->setCurrentFrameRate(message.currentframerate());
    model->setLastDrawOverTime(message.lastdrawovertime());
}

// Adds to the lists of the slot without clearing them first, so it needs a new slot, as
// `readAnimationBakeModel` makes for each entry.
void ZubBakeSpineIO::_readSlotBakeModel(const proto::ZubSlotBakeModel& message, ZubSlotBakeModel* slot) {
    slot->setSlotTexName(message.slottexname());
    for (const auto& list : message.posarray().bakeposarr()) {
        ZubSlotBakeModel::Places places;
        for (const proto::Vec2& place : list.pos())
            places.push_back({toPlace(place.x()), toPlace(place.y())});
        slot->addPosArray(std::move(places));
    }
    const auto byte = [](uint32_t value) { return static_cast<uint8_t>(value); };
    for (const proto::BlendFunc& blend : message.blendfuncarray())
        slot->addBlendFuncToArray({blend.src(), blend.dst()});
    for (const proto::Color3B& color : message.colorarray())
        slot->addColorToArray({byte(color.r()), byte(color.g()), byte(color.b())});
    for (const uint32_t alpha : message.alphaarray()) slot->addAlphaToArray(byte(alpha));
    for (const auto& list : message.uvarray().texarr()) {
        ZubSlotBakeModel::Coordinates coordinates;
        for (const proto::Tex2F& coordinate : list.uv())
            coordinates.emplace_back(coordinate.u(), coordinate.v());
        slot->addUvArray(std::move(coordinates));
    }
    for (const auto& list : message.indicesarray().indicesarr()) {
        ZubSlotBakeModel::Indices indices;
        // Only 16 bits are kept, so an index must be below 65536; 65537 would turn into 1.
        for (const uint32_t index : list.indices()) indices.push_back(static_cast<uint16_t>(index));
        slot->addIndicesArray(std::move(indices));
    }
    for (const uint32_t changes : message.framechangearr()) slot->addFrameChangeToArr(byte(changes));
    slot->setMaxXPos(message.maxxpos());
    slot->setMaxYPos(message.maxypos());
    slot->setMinXPos(message.minxpos());
    slot->setMinYPos(message.minypos());
    // Comes last, when the lists and bounds of the slot are in place.
    slot->initBakeFrameInfos();
}

}  // namespace spine
