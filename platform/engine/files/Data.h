#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Holds a number of bytes. A copy has bytes of its own. Data made without arguments is null, which is not the
// same as empty.
class Data {
public:
    Data() = default;
    Data(const void* bytes, size_t size) : content_(std::in_place, static_cast<const char*>(bytes), size) {}
    explicit Data(std::string content) : content_(std::move(content)) {}

    bool isNull() const { return !content_; }
    size_t size() const { return content_ ? content_->size() : 0; }

    // Returns the address of the first byte. It is a null pointer only for null data, not for empty data.
    const uint8_t* bytes() const {
        return content_ ? reinterpret_cast<const uint8_t*>(content_->data()) : nullptr;
    }
    uint8_t* bytes() { return content_ ? reinterpret_cast<uint8_t*>(content_->data()) : nullptr; }

    std::string_view view() const { return content_ ? std::string_view(*content_) : std::string_view(); }

    // Returns the bytes as a text. They are moved, not copied.
    std::string takeText() && { return content_ ? std::move(*content_) : std::string(); }

    bool operator==(const Data&) const = default;

private:
    std::optional<std::string> content_;
};

}  // namespace engine
