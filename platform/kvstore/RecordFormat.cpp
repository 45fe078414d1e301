#include "kvstore/RecordFormat.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <zlib.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <memory>
#include <optional>

static_assert(std::endian::native == std::endian::little, "the files are little-endian");

namespace {

constexpr char magic[] = {'K', 'V', 'S', '1'};
constexpr uint32_t sealedFlag = 1;
constexpr size_t nonceSize = 12, tagSize = 16;

struct FileHeader {
    char magic[4];
    uint32_t flags;
    RecordFormat::Counts counts;
};
static_assert(offsetof(FileHeader, counts) == RecordFormat::countsOffset);

struct RecordHeader {
    uint32_t keySize;
    uint32_t valueSize;
    uint32_t kind;
    uint32_t checksum;  // checksum of everything else in the record
};
constexpr size_t checkedHeaderSize = offsetof(RecordHeader, checksum);

uint32_t checksumOf(const RecordHeader& header, std::string_view body) {
    const uLong start = crc32_z(0, reinterpret_cast<const Bytef*>(&header), checkedHeaderSize);
    return static_cast<uint32_t>(crc32_z(start, reinterpret_cast<const Bytef*>(body.data()), body.size()));
}

// A record that was found in a file, with its bytes.
struct FoundRecord {
    RecordHeader header;
    std::string_view body;

    size_t size() const { return sizeof header + body.size(); }
};

// Returns the record at the start of the bytes, or nothing if no undamaged record is there.
std::optional<FoundRecord> recordAt(std::string_view bytes, bool sealed) {
    FoundRecord record;
    if (bytes.size() < sizeof record.header) return std::nullopt;
    std::memcpy(&record.header, bytes.data(), sizeof record.header);
    bytes.remove_prefix(sizeof record.header);
    const uint64_t size =
        uint64_t{record.header.keySize} + record.header.valueSize + (sealed ? nonceSize + tagSize : 0);
    if (size > bytes.size()) return std::nullopt;
    record.body = bytes.substr(0, size);
    if (checksumOf(record.header, record.body) != record.header.checksum) return std::nullopt;
    return record;
}

// Returns whether counts that were read from a file can be right. A `past` above 0 means that the records
// were being moved to the front of the file. In that case they must end within the file, and fit into the
// `past` bytes in front of them.
bool isPossible(const RecordFormat::Counts& counts, size_t size) {
    return counts.past == 0 ||
           (counts.past <= counts.used && counts.used <= size && counts.used - counts.past <= counts.past);
}

// Returns where the data ends. The rest of a file is filled with zeros.
size_t endOfData(std::string_view bytes) {
    return bytes.find_last_not_of('\0') + 1;
}

bool holdsRecords(std::string_view bytes, bool sealed) {
    for (size_t place = 0, end = endOfData(bytes); place < end; ++place) {
        if (recordAt(bytes.substr(place), sealed)) return true;
    }
    return false;
}

struct CipherDeleter {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, CipherDeleter>;

const uint8_t* asBytes(std::string_view text) {
    return reinterpret_cast<const uint8_t*>(text.data());
}

// Encrypts the key and the value of a record. The header stays readable, but is protected, too: `unseal`
// notices if the sizes or the kind were changed.
std::string seal(const std::array<uint8_t, 32>& key, const RecordHeader& header, std::string_view text) {
    std::string body(nonceSize + text.size() + tagSize, '\0');
    auto* const out = reinterpret_cast<uint8_t*>(body.data());
    RAND_bytes(out, nonceSize);
    const Cipher cipher(EVP_CIPHER_CTX_new());
    int size = 0;
    EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), out);
    EVP_EncryptUpdate(cipher.get(), nullptr, &size, reinterpret_cast<const uint8_t*>(&header),
                      checkedHeaderSize);
    EVP_EncryptUpdate(cipher.get(), out + nonceSize, &size, asBytes(text), static_cast<int>(text.size()));
    EVP_EncryptFinal_ex(cipher.get(), out + nonceSize + size, &size);
    EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, out + nonceSize + text.size());
    return body;
}

std::optional<std::string> unseal(const std::array<uint8_t, 32>& key, const RecordHeader& header,
                                  std::string_view body) {
    std::string text(body.size() - nonceSize - tagSize, '\0');
    std::string tag(body.substr(nonceSize + text.size()));
    auto* const out = reinterpret_cast<uint8_t*>(text.data());
    const Cipher cipher(EVP_CIPHER_CTX_new());
    int size = 0;
    EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), asBytes(body));
    EVP_DecryptUpdate(cipher.get(), nullptr, &size, reinterpret_cast<const uint8_t*>(&header),
                      checkedHeaderSize);
    EVP_DecryptUpdate(cipher.get(), out, &size, asBytes(body) + nonceSize, static_cast<int>(text.size()));
    EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data());
    if (EVP_DecryptFinal_ex(cipher.get(), out + size, &size) <= 0) return std::nullopt;
    return text;
}

void apply(const RecordHeader& header, const std::string& keyAndValue, StoredValues& records) {
    std::string key = keyAndValue.substr(0, header.keySize);
    if (header.kind == 0) {
        records.erase(key);
    } else {
        const auto kind = static_cast<KeyValueStore::Kind>(header.kind);
        records.insert_or_assign(std::move(key), StoredValue{kind, keyAndValue.substr(header.keySize)});
    }
}

}  // namespace

RecordFormat::RecordFormat(const std::string& cryptKey) : sealed_(!cryptKey.empty()) {
    if (sealed_) SHA256(asBytes(cryptKey), cryptKey.size(), cipherKey_.data());
}

size_t RecordFormat::encodedSize(const std::string& key, const StoredValue& record) const {
    return sizeof(RecordHeader) + key.size() + record.value.size() + (sealed_ ? nonceSize + tagSize : 0);
}

std::string RecordFormat::encode(const std::string& key, const StoredValue& record) const {
    RecordHeader header{static_cast<uint32_t>(key.size()), static_cast<uint32_t>(record.value.size()),
                        static_cast<uint32_t>(record.kind), 0};
    std::string body = key + record.value;
    if (sealed_) body = seal(cipherKey_, header, body);
    header.checksum = checksumOf(header, body);
    return std::string(reinterpret_cast<const char*>(&header), sizeof header) + body;
}

std::string RecordFormat::encodeFile(const StoredValues& records) const {
    std::string file(headerSize, '\0');
    for (const auto& [key, record] : records) file += encode(key, record);
    FileHeader header{{}, sealed_ ? sealedFlag : 0, {0, file.size() - headerSize}};
    std::memcpy(header.magic, magic, sizeof magic);
    std::memcpy(file.data(), &header, sizeof header);
    return file;
}

RecordFormat::Content RecordFormat::decodeFile(std::string_view file) const {
    FileHeader header{};
    std::memcpy(&header, file.data(), std::min(file.size(), sizeof header));
    const std::string_view bytes = file.substr(std::min(file.size(), headerSize));
    const uint32_t ownFlags = sealed_ ? sealedFlag : 0;

    Content content;
    content.isWhole = file.size() >= headerSize && std::memcmp(header.magic, magic, sizeof magic) == 0 &&
                      (header.flags == ownFlags || header.counts.used == 0) &&
                      isPossible(header.counts, bytes.size());
    if (content.isWhole) content.counts.past = header.counts.past;
    // One more record may follow the counted ones: a process may have been killed before it could count its
    // record.
    size_t place = content.counts.past, end = content.isWhole ? header.counts.used : endOfData(bytes);
    while (true) {
        if (const auto record = recordAt(bytes.substr(place), sealed_)) {
            const std::optional<std::string> text =
                sealed_ ? unseal(cipherKey_, record->header, record->body) : std::string(record->body);
            if (!text) {
                content.isWhole = false;
                content.wrongKey = true;
                return content;
            }
            apply(record->header, *text, content.records);
            place += record->size();
        } else if (place >= end) {
            break;
        } else if (content.isWhole) {
            content.isWhole = false;
            place = 0, end = endOfData(bytes);  // the counts may be wrong, so search the whole file
        } else {
            ++place;
        }
    }
    content.counts.used = place;
    content.leftover = std::max(endOfData(bytes), place) - place;
    content.wrongKey = !content.isWhole && content.records.empty() && holdsRecords(bytes, !sealed_);
    return content;
}
