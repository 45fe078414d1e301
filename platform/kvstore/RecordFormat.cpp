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

struct RecordHeader {
    uint32_t keySize;
    uint32_t valueSize;
    uint32_t kind;
    uint32_t checksum;  // of everything else in the record
};
constexpr size_t checkedHeaderSize = offsetof(RecordHeader, checksum);

uint32_t checksumOf(const RecordHeader& header, std::string_view body) {
    const uLong start = crc32_z(0, reinterpret_cast<const Bytef*>(&header), checkedHeaderSize);
    return static_cast<uint32_t>(crc32_z(start, reinterpret_cast<const Bytef*>(body.data()), body.size()));
}

struct CipherDeleter {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, CipherDeleter>;

const uint8_t* asBytes(std::string_view text) {
    return reinterpret_cast<const uint8_t*>(text.data());
}

// The record's sizes and kind are not secret, but may not be changed either: they go into the tag.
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
    const uint32_t flags = sealed_ ? sealedFlag : 0;
    const uint64_t used = file.size() - headerSize;
    std::memcpy(file.data(), magic, sizeof magic);
    std::memcpy(file.data() + sizeof magic, &flags, sizeof flags);
    std::memcpy(file.data() + usedOffset, &used, sizeof used);
    return file;
}

RecordFormat::Content RecordFormat::decodeFile(std::string_view file) const {
    Content content;
    if (file.size() < headerSize || std::memcmp(file.data(), magic, sizeof magic) != 0) return content;
    content.isStore = true;
    uint32_t flags;
    uint64_t used;
    std::memcpy(&flags, file.data() + sizeof magic, sizeof flags);
    std::memcpy(&used, file.data() + usedOffset, sizeof used);
    if (((flags & sealedFlag) != 0) != sealed_) {
        content.wrongKey = used > 0;
        return content;
    }

    const std::string_view all = file.substr(headerSize, used);
    while (all.size() - content.used >= sizeof(RecordHeader)) {
        std::string_view rest = all.substr(content.used);
        RecordHeader header;
        std::memcpy(&header, rest.data(), sizeof header);
        rest.remove_prefix(sizeof header);
        const uint64_t bodySize =
            uint64_t{header.keySize} + header.valueSize + (sealed_ ? nonceSize + tagSize : 0);
        if (bodySize > rest.size()) break;
        std::string_view body = rest.substr(0, bodySize);
        if (checksumOf(header, body) != header.checksum) break;

        std::optional<std::string> opened;
        if (sealed_) {
            opened = unseal(cipherKey_, header, body);
            content.wrongKey = !opened && content.used == 0;
            if (!opened) break;
            body = *opened;
        }
        std::string key(body.substr(0, header.keySize));
        if (header.kind == 0) {
            content.records.erase(key);
        } else {
            content.records.insert_or_assign(std::move(key),
                                             StoredValue{static_cast<KeyValueStore::Kind>(header.kind),
                                                         std::string(body.substr(header.keySize))});
        }
        content.used += sizeof header + bodySize;
    }
    content.isWhole = content.used == used;
    return content;
}
