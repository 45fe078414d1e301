/*
 * Finds baked animations through an index whose place is written in the last eight bytes of the
 * file. One path works on a file that is already in memory, the other asks the Java class for
 * those two numbers and for the bytes of a range. Both paths end in parse, which turns a protobuf
 * message into a map from names to ranges.
 */
#include "bake/BakeFile.h"

#include "bake/BakeFile.pb.h"
#include "engine/services/Log.h"
#include "jni/Java.h"

namespace {

constexpr char helper[] = "BinaryFileUtils";
constexpr size_t endLength = 8;

// The lowest byte comes first, so the bytes 16, 1, 0, 0 give 16 + 256 = 272. The result is widened
// from an unsigned number and is therefore not negative.
int64_t readNumber(std::string_view bytes) {
    uint32_t number = 0;
    for (int i = 0; i < 4; ++i)
        number |= uint32_t{static_cast<uint8_t>(bytes[static_cast<size_t>(i)])} << 8 * i;
    return number;
}

std::optional<BakeIndex> parse(std::string_view bytes) {
    ZubSpineBakeProto::BakeDataIndex message;
    if (!message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()))) return {};
    BakeIndex index;
    for (const auto& [name, place] : message.dataindex()) index[name] = {place.offset(), place.len()};
    return index;
}

}  // namespace

std::optional<BakeIndex> readBakeIndex(std::string_view file) {
    if (file.size() < endLength) return {};
    const std::string_view end = file.substr(file.size() - endLength);
    const auto bytes = cutRange(file, {readNumber(end), readNumber(end.substr(4))});
    return bytes ? parse(*bytes) : std::nullopt;
}

std::optional<std::string_view> cutRange(std::string_view file, BakeRange range) {
    const auto size = static_cast<int64_t>(file.size());
    // The offset is compared with the size first, so the subtraction cannot go below zero, and no
    // sum can overflow. In a file of 100 bytes, offset 90 allows a length of 10 but not 11.
    if (range.offset < 0 || range.length < 0 || range.length > INT32_MAX || range.offset > size ||
        range.length > size - range.offset)
        return {};
    return file.substr(static_cast<size_t>(range.offset), static_cast<size_t>(range.length));
}

std::optional<BakeIndex> readBakeIndexPartially(const std::string& path) {
    const auto end = engine::Java::call<std::vector<int32_t>>(helper, "getLastTwoIntegers", path);
    if (!end || end->size() < 2) return {};
    engine::androidLog(engine::LogPriority::Debug, "bake", "%d, %d", (*end)[0], (*end)[1]);
    const engine::Data bytes = readRangePartially(path, {(*end)[0], (*end)[1]});
    return bytes.isNull() ? std::nullopt : parse(bytes.view());
}

engine::Data readRangePartially(const std::string& path, BakeRange range) {
    // The Java method takes 32-bit numbers, so a larger value would be changed by the casts below.
    if (range.offset < 0 || range.offset > INT32_MAX || range.length < 0 || range.length > INT32_MAX)
        return {};
    const auto bytes = engine::Java::call<std::vector<uint8_t>>(
        helper, "loadData", path, static_cast<int32_t>(range.offset), static_cast<int32_t>(range.length));
    // A short read counts as a failure, and surplus bytes are cut off.
    if (!bytes || bytes->size() < static_cast<size_t>(range.length)) return {};
    return {bytes->data(), static_cast<size_t>(range.length)};
}
