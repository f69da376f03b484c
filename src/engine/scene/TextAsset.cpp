/*
 * Keeps the bytes as they came and skips the mark when text is asked for; the view points into
 * them and ends with the asset.
 */
#include "engine/scene/TextAsset.h"

namespace orvanta {

TextAsset::TextAsset(Bytes data) : _data(std::move(data)) {}
TextAsset::~TextAsset() = default;

std::string_view TextAsset::Text() const {
    std::string_view text(reinterpret_cast<const char*>(_data.data()), _data.size());
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    return text;
}

int64_t TextAsset::SizeInMemory() const {
    return int64_t(sizeof(TextAsset) + _data.capacity());
}

} // namespace orvanta
