/*
 * Checks baked animations from their exact bytes on disk to playback in a node. A file holds the
 * animations as protobuf messages, then an index of names and ranges, then two 32-bit numbers that
 * lead to the index. ZubBakeSpineIO writes and converts them, ZubSpineBakeManage keeps loaded
 * files and builds animations by name, and findMistake() refuses those whose numbers do not fit
 * together. The cache is shared by all tests, so a changed file must be released before it is
 * loaded again.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstring>
#include <random>
#include <thread>

#include "Puppet.h"
#include "bake/BakeFile.pb.h"
#include "bake/BakeMistakes.h"
#include "bake/ZubBakeNode.h"
#include "engine/base/EngineConfig.h"
#include "platform/jni/JavaTest.h"
#include "support/Screen.h"

using namespace engine;

namespace {

// Fetched anew at each use, because LoadsOnItsOwnThread destroys the instance midway and a kept
// reference would dangle.
ZubSpineBakeManage& cache() {
    return *ZubSpineBakeManage::getInstance();
}

// Full path of a bake file with this content.
std::string writeBakeFile(const std::string& fileKey, const std::string& content) {
    writePackageFile(fileKey + ".zb", content);
    // Drops what the cache knows under this key, a remembered failure included, so that the next
    // load reads the new content.
    cache().releaseAimationFile(fileKey);
    return folders::package() + fileKey + ".zb";
}

std::vector<std::string> animationsOf(const std::string& fileKey) {
    std::vector<std::string> names;
    cache().fetchAnimations(fileKey, names);
    return names;
}

std::string bytes(std::initializer_list<int> values) {
    std::string text;
    for (const int value : values) text += static_cast<char>(value);
    return text;
}

// Bytes with their tag and length in front; short ones only.
std::string field(int tag, const std::string& content) {
    // The length takes one byte, which holds up to 127 in protobuf's encoding. For example,
    // field(0x0a, "s") gives 0a 01 73: field 1 with a length, one byte, the letter.
    return bytes({tag, static_cast<int>(content.size())}) + content;
}

}  // namespace

// Stored files depend on every byte.
TEST(BakeFile, IsWrittenAsItAlwaysWas) {
    // Each map below gets a single entry, since protobuf does not promise any order of map entries
    // and the bytes could otherwise differ between runs.
    auto slot = std::make_unique<ZubSlotBakeModel>("s", 4);
    slot->setSlotTexName("t");
    slot->addPosArray({{1, 0}});
    slot->addBlendFuncToArray(BlendFunc::premultiplied);
    slot->addColorToArray({0, 2, 3});
    for (const uint8_t alpha : {255, 0, 128}) slot->addAlphaToArray(alpha);
    slot->addUvArray({{0, 1}});
    slot->addIndicesArray({1, 2, 300});
    for (const uint8_t changes : {0, 129}) slot->addFrameChangeToArr(changes);
    slot->setMaxXPos(5);
    slot->setMaxYPos(6);
    slot->setMinXPos(-1);
    slot->setMinYPos(7);
    ZubAnimationBakeModel::SlotMap slots;
    slots[4] = std::move(slot);
    const RefPtr<ZubAnimationBakeModel> animation = ZubAnimationBakeModel::create("f", "a");
    animation->setSlotArr(std::move(slots));
    animation->setBoneAttachs({{"b", {{1, 0}}}});
    animation->setDrawOrderArr({{4}});
    animation->setDrawOrderArrIndex({{1, 0}});
    animation->setTotalBakeFrame(2);
    animation->setCurrentFrameRate(15);
    animation->setLastDrawOverTime(1.5f);
    animation->setEventArr({{2, {"hit"}}});

    // The float 1 in little-endian order. Coordinates that are 0 are not written at all, so x1
    // holds only field 1 and y1 only field 2.
    const std::string one = bytes({0, 0, 0x80, 0x3f});
    const std::string x1 = field(0x0a, bytes({0x0d}) + one), y1 = field(0x0a, bytes({0x15}) + one);
    // Numbers above 127 take several bytes with the low seven bits first: 300 is 0xac 2, as 44 + 2
    // * 128, and the blend factor 771 is 0x83 6. The -1 of the smallest x takes ten bytes, nine
    // 0xff and a 1.
    const std::string slotBytes =
        field(0x0a, "s") + field(0x12, field(0x0a, x1)) + field(0x1a, bytes({8, 1, 0x10, 0x83, 6})) +
        field(0x22, bytes({0x10, 2, 0x18, 3})) + field(0x2a, bytes({0xff, 1, 0, 0x80, 1})) +
        field(0x32, field(0x0a, y1)) + field(0x3a, field(0x0a, field(0x0a, bytes({1, 2, 0xac, 2})))) +
        field(0x42, bytes({0, 0x81, 1})) + bytes({0x48, 5, 0x50, 6, 0x58}) + std::string(9, '\xff') +
        bytes({1, 0x60, 7, 0x70, 4}) + field(0x7a, "t");
    const std::string animationBytes =
        field(0x0a, "f") + field(0x12, "a") + field(0x1a, field(0x0a, "b") + field(0x12, x1)) +
        field(0x22, bytes({8, 4}) + field(0x12, slotBytes)) +
        field(0x2a, field(0x0a, field(0x0a, bytes({4})))) + field(0x32, bytes({8, 1})) + bytes({0x38, 2}) +
        field(0x62, "") + field(0x6a, "") + field(0x72, "") + field(0x7a, "") +
        bytes({0x80, 1, 15, 0x8d, 1}) + bytes({0, 0, 0xc0, 0x3f, 0x92, 1, 7, 8, 2}) + field(0x12, "hit");
    const auto size = static_cast<int>(animationBytes.size());
    // The index below spells the size as exactly two varint bytes, which is right only from 128 up
    // to 16383.
    ASSERT_GT(size, 127);
    const std::string index =
        field(0x0a, field(0x0a, "a") + field(0x12, bytes({0x10, size % 128 + 128, size / 128})));
    // The file ends with two little-endian numbers of four bytes: where the animations end and the
    // index begins, and how long the index is. The offset 0 of the only animation is not written
    // in the index.
    const std::string file = animationBytes + index + bytes({size % 256, size / 256, 0, 0}) +
                             bytes({static_cast<int>(index.size()), 0, 0, 0});

    const std::string path = folders::package() + "golden.zb";
    EXPECT_TRUE(spine::ZubBakeSpineIO::getInstance()->write(path, {{"a", animation}}));
    EXPECT_EQ(readFile(path), file);
    EXPECT_TRUE(spine::ZubBakeSpineIO::getInstance()->write(path, {}));
    EXPECT_EQ(readFile(path), file) << "without animations nothing is written";
    // "golden.zb" is a file and cannot serve as a folder, so opening the path fails.
    EXPECT_FALSE(spine::ZubBakeSpineIO::getInstance()->write(path + "/no/folder.zb", {{"a", animation}}));
}

TEST(BakeFile, KeepsTheLowestBitsOfOddNumbers) {
    ZubSpineBakeProto::ZubAnimationBakeModel message;
    ZubSpineBakeProto::ZubSlotBakeModel& entry = (*message.mutable_slotarr())[7];
    auto* const places = entry.mutable_posarray()->add_bakeposarr();
    // Places are cut towards zero and keep 16 bits: 70000 becomes 70000 - 65536 = 4464. What is no
    // number or far too large becomes 0.
    for (const float x : {2.9f, -2.9f, 70000.0f, std::nanf(""), 1e20f}) places->add_pos()->set_x(x);
    entry.add_colorarray()->set_r(300);
    entry.mutable_indicesarray()->add_indicesarr()->add_indices(65537);
    message.set_maxxpos(9);
    const RefPtr<ZubAnimationBakeModel> animation = ZubAnimationBakeModel::create();
    spine::ZubBakeSpineIO::getInstance()->readAnimationBakeModel(message, animation);
    const ZubSlotBakeModel& slot = *animation->findSlotFromKey(7);
    EXPECT_EQ(slot.getPosArray()[0], (ZubSlotBakeModel::Places{{2, 0}, {-2, 0}, {4464, 0}, {0, 0}, {0, 0}}));
    // Colours keep 8 bits, 300 - 256 = 44, and indices 16 bits, 65537 - 65536 = 1.
    EXPECT_EQ(slot.getColorArray()[0].r, 44);
    EXPECT_EQ(slot.getIndicesArray()[0][0], 1);
    // The 9 set in the message is not taken over into the model.
    EXPECT_EQ(animation->getMaxXPos(), 0);
    // The slot has no name, hence the two spaces. It is filed under key 7, but its own index was
    // never set and is 0.
    EXPECT_EQ(findMistake(*animation), "slot  has a wrong index");
}

TEST(BakeFile, IsLoadedOnceAndBuiltOnDemand) {
    const Screen screen;
    const std::string path = bakePuppet(), folder = path.substr(0, path.rfind('/') + 1);
    EXPECT_FALSE(cache().getAnimateByName("puppet", "wave")) << "not loaded";
    cache().loadAnimationFile("puppet", folder, false);
    EXPECT_EQ(animationsOf("puppet"), (std::vector<std::string>{"droop", "wave"}));
    ZubAnimationBakeModel* const wave = cache().getAnimateByName("puppet", "wave");
    ASSERT_TRUE(wave);
    EXPECT_EQ(wave->getFileName(), "puppet");
    EXPECT_EQ(wave->getSlotCount(), 3) << "without the slot that never showed anything";
    // The second request returns the same object; the animation is not built again.
    EXPECT_EQ(cache().getAnimateByName("puppet", "wave"), wave);
    EXPECT_FALSE(cache().getAnimateByName("puppet", "jump"));

    // Who plays an animation keeps it.
    const RefPtr<ZubAnimationBakeModel> kept = wave;
    cache().releaseAimationFile("puppet");
    EXPECT_EQ(kept->getSlotByDrawOrder(0, 1)->getSlotName(), "body");
    EXPECT_FALSE(cache().getAnimateByName("puppet", "wave"));
    cache().loadAnimationFile("puppet", folder, false);
    EXPECT_TRUE(cache().getAnimateByName("puppet", "wave"));

    // A tool that adds one animation leaves the others in the file.
    cache().releaseAimationFile("puppet");
    cache().loadAnimationFile("puppet", folder, false);
    // The model is filed under the new name "extra", but it still carries the file name "puppet",
    // and so it is saved into that file beside the others.
    cache().setCurrentAnimationBakeModel("extra", kept);
    cache().endBakeSaveToFile(folder);
    cache().releaseAimationFile("puppet");
    cache().loadAnimationFile("puppet", folder, false);
    EXPECT_EQ(animationsOf("puppet"), (std::vector<std::string>{"droop", "extra", "wave"}));
}

TEST(BakeFile, LoadsOnItsOwnThread) {
    const Screen screen;
    const std::string path = bakePuppet(), folder = path.substr(0, path.rfind('/') + 1);
    // The missing file comes first on purpose: its failure must not keep the next one from
    // loading.
    cache().loadAnimationFileAsync("missing", folder, false);
    cache().loadAnimationFileAsync("puppet", folder, false);
    EXPECT_TRUE(animationsOf("puppet").empty());
    // The loaded file becomes visible when the scheduler runs on this thread, so each round
    // updates it. The test gives up after 3000 rounds of 10 ms, about 30 seconds.
    for (int i = 0; i < 3000 && animationsOf("puppet").empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        Director::getInstance()->getScheduler()->update(0);
    }
    EXPECT_TRUE(cache().getAnimateByName("puppet", "wave"));
    ZubSpineBakeManage::destoryInstance();
    EXPECT_FALSE(cache().getAnimateByName("puppet", "wave"));
}

TEST(BakeFile, IsReadPartByPart) {
    startJava();
    const Screen screen;
    const std::string path = bakePuppet(), folder = path.substr(0, path.rfind('/') + 1);
    // Without this cache only the index is kept, and each animation is read from disk when it is
    // asked for. The setting is global, so it is turned on again at the end.
    EngineConfig::setCharacterZbCache(false);
    {
        const LogLines log;
        cache().loadAnimationFile("puppet", folder, true);
        const std::string file = readFile(path);
        int32_t end[2];
        // The last eight bytes are the two numbers that lead to the index. They are copied out
        // because they need not be aligned for an int32_t.
        std::memcpy(end, file.data() + file.size() - sizeof end, sizeof end);
        EXPECT_EQ(log.lines, std::vector<std::string>{format("bake: %d, %d", end[0], end[1])});
    }
    EXPECT_EQ(animationsOf("puppet").size(), 2u);
    std::filesystem::rename(path, path + "-");
    EXPECT_FALSE(cache().getAnimateByName("puppet", "wave")) << "was it in memory?";
    std::filesystem::rename(path + "-", path);
    // With the file back in place the animation is found, so the failed attempt before was not
    // remembered.
    EXPECT_TRUE(cache().getAnimateByName("puppet", "wave"));
    EngineConfig::setCharacterZbCache(true);
}

TEST(DamagedBakeFile, EndsInOneLine) {
    const Screen screen;
    const std::string good = readFile(bakePuppet());
    const size_t size = good.size();
    const auto changed = [&](size_t place, char value) {
        std::string file = good;
        file[place] = value;
        return file;
    };
    const struct {
        const char* fileKey;
        std::string content;
        const char* line;
    } cases[] = {
        {"empty", "", "engine: Damaged bake file assets/empty.zb"},
        {"short", "1234567", "engine: Damaged bake file assets/short.zb"},
        {"beyond", changed(size - 5, 1), "engine: Damaged bake file assets/beyond.zb"},
        {"long", changed(size - 1, 127), "engine: Damaged bake file assets/long.zb"},
        {"text", changed(0, 7), "engine: Damaged animation droop in bake file assets/text.zb"},
    };
    for (const auto& [fileKey, content, line] : cases) {
        writeBakeFile(fileKey, content);
        LogLines log;
        // The second round must add no line: a file that failed is remembered and not reported
        // again.
        for (int i = 0; i < 2; ++i) {
            cache().loadAnimationFile(fileKey, "", false);
            EXPECT_FALSE(cache().getAnimateByName(fileKey, "droop"));
        }
        EXPECT_EQ(log.lines, std::vector<std::string>{line});
    }
    LogLines log;
    cache().loadAnimationFile("nowhere", "", false);
    EXPECT_FALSE(cache().getAnimateByName("nowhere", "droop"));
    EXPECT_EQ(log.lines, std::vector<std::string>{"engine: No bake file nowhere.zb"});
}

// Each number of an animation that leads somewhere, led astray.
TEST(DamagedBakeFile, IsNotPlayed) {
    const Screen screen;
    const std::string good = readFile(bakePuppet());
    const BakeRange range = readBakeIndex(good)->at("wave");
    using Animation = ZubSpineBakeProto::ZubAnimationBakeModel;
    using Slot = ZubSpineBakeProto::ZubSlotBakeModel;
    const auto mistakeAfter = [&](const std::function<void(Animation&, Slot&)>& damage) {
        Animation message;
        const std::string_view part = *cutRange(good, range);
        EXPECT_TRUE(message.ParseFromArray(part.data(), static_cast<int>(part.size())));
        // The damage is done to the parsed message, so it is always valid protobuf and only
        // findMistake() can object. Slot 0 is "body".
        damage(message, (*message.mutable_slotarr())[0]);
        const RefPtr<ZubAnimationBakeModel> animation = ZubAnimationBakeModel::create();
        spine::ZubBakeSpineIO::getInstance()->readAnimationBakeModel(message, animation);
        return findMistake(*animation);
    };
    const std::string lacksValues = "slot body lacks values", wrongIndex = "slot body has a wrong index";
    EXPECT_EQ(mistakeAfter([](Animation&, Slot&) {}), "");
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) { slot.set_slotindex(1); }), wrongIndex);
    EXPECT_EQ(mistakeAfter([](Animation& all, Slot& slot) {
                  slot.set_slotindex(INT32_MAX);
                  (*all.mutable_slotarr())[INT32_MAX] = Slot(slot);
                  // Key and index agree here, yet the number is too large to be accepted. The slot
                  // is copied under its new key before the old entry goes, as the reference dies
                  // with it.
                  all.mutable_slotarr()->erase(0);
              }),
              wrongIndex);
    // The animation has 16 frames, numbered 0 to 15, so a 17th has no entry in the slot.
    EXPECT_EQ(mistakeAfter([](Animation& all, Slot&) { all.set_totalbakeframe(17); }),
              "slot body lacks frames");
    EXPECT_EQ(mistakeAfter([](Animation& all, Slot&) { all.set_totalbakeframe(-1); }), "negative numbers");
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) { slot.clear_posarray(); }), lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) {
                  // Positions are required even if no frame announces a change of them.
                  slot.clear_posarray();
                  for (uint32_t& changes : *slot.mutable_framechangearr())
                      changes = BAKE_CHANGE_SKIP | BAKE_CHANGE_BLEND;
              }),
              lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) { slot.clear_blendfuncarray(); }), lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation& all, Slot& slot) {
                  // Having no frames at all does not excuse a slot from having texture places.
                  all.set_totalbakeframe(0);
                  slot.clear_framechangearr();
                  slot.clear_uvarray();
              }),
              lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) { slot.mutable_colorarray()->RemoveLast(); }),
              lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) {
                  slot.mutable_uvarray()->mutable_texarr(0)->mutable_uv()->RemoveLast();
              }),
              lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) {
                  // An index has to name an existing corner of the slot, and 6 lies past the last
                  // one.
                  slot.mutable_indicesarray()->mutable_indicesarr(0)->set_indices(4, 6);
              }),
              lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation&, Slot& slot) {
                  // Each frame marked with a change takes the next stored set. One more mark on
                  // the last frame asks for a set that is not there.
                  slot.set_framechangearr(15, slot.framechangearr(15) | BAKE_CHANGE_UV);
              }),
              lacksValues);
    EXPECT_EQ(mistakeAfter([](Animation& all, Slot&) {
                  all.mutable_draworderarr()->mutable_drawordersarr(1)->set_draworder(0, 9);
              }),
              "a drawing order lacks slots or has too many");
    // There are two drawing orders, 0 and 1, so 2 leads nowhere.
    EXPECT_EQ(
        mistakeAfter([](Animation& all, Slot&) { all.mutable_draworderarrindex(1)->set_orderindex(2); }),
        "there is no such drawing order");
    EXPECT_EQ(mistakeAfter([](Animation& all, Slot&) { all.clear_draworderarrindex(); }),
              "there is no drawing order");
}

// Whatever the bytes are, they are refused or played.
TEST(DamagedBakeFile, DoesNoHarm) {
    const Screen screen;
    const std::string path = bakePuppet(), good = readFile(path);
    const LogLines log;
    // With a fixed seed the generator gives the same numbers in every run, so a failure can be
    // repeated.
    std::mt19937 random(1);
    int played = 0;
    for (int i = 0; i < 300; ++i) {
        // Each round starts from the good bytes, so damage does not pile up. Three bytes are
        // overwritten, and every tenth file is also cut short.
        std::string file = good;
        for (int changes = 0; changes < 3; ++changes)
            file[random() % file.size()] = static_cast<char>(random());
        std::ofstream(path, std::ios::binary)
            << (i % 10 == 0 ? file.substr(0, random() % file.size()) : file);
        // Otherwise the node would play what an earlier round had loaded under this name.
        cache().releaseAimationFile("puppet");
        ZubBakeNode* const node = ZubBakeNode::create();
        screen.scene->addChild(node);
        node->setBakeDataFile(path);
        for (const std::string& name : node->getAnimations()) {
            played += node->switchAnimation(name, true);
            node->_startSelfDraw();
            // The frames include one between two others, one far past the end and one that is no
            // number.
            for (const float frame : {1.0f, 8.5f, 15.5f, 100.0f, std::nanf("")}) {
                node->updateRealCurrentBakeFrame(frame);
                Director::getInstance()->runFrame(0.01f);
            }
            node->playMixAnimation("droop", false, 1);
            Director::getInstance()->runFrame(0.01f);
        }
        node->removeFromParent();
    }
    // Guards the test itself: if nearly everything were refused, the loop would prove nothing
    // about playing.
    EXPECT_GT(played, 100);
}
