/*
 * Translates between layer names, their indexes and bit masks. The lookups share one cached list,
 * in which a name's position is its index; the list is read from layers.json on first use and
 * again when the asset folder has changed.
 */
#include "engine/scene/Layers.h"

#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

static const std::vector<std::string>& Names() {
    static std::vector<std::string>& names = *new std::vector<std::string>;
    static std::string& folder = *new std::string;
    if (!names.empty() && folder == AssetStore::Folder()) return names;
    folder = AssetStore::Folder();
    names.clear();
    const std::string text = AssetStore::TopFile("layers.json");
    Value content;
    std::string error;
    if (!text.empty() && !Json::TryRead(text, content, &error))
        Log::Write(LogKind::Error, nullptr, "layers.json: {0}", error);
    if (const List* list = content.AsList())
        for (const Value& name : *list) names.push_back(name.ToText());
    // The list is never left empty, so an empty one above means "not read yet".
    if (names.empty()) names.push_back("Default");
    // A mask has 32 bits, so index 31 is the last that Mask can shift by.
    if (names.size() > 32) names.resize(32);
    return names;
}

int32_t Layers::Index(std::string_view name) {
    const std::vector<std::string>& names = Names();
    const auto found = std::find(names.begin(), names.end(), name);
    // An empty name is no layer, even if the list has blank entries.
    return found == names.end() || name.empty() ? -1 : int32_t(found - names.begin());
}

std::string_view Layers::Name(int32_t index) {
    return index >= 0 && size_t(index) < Names().size() ? std::string_view(Names()[size_t(index)]) : std::string_view();
}

int32_t Layers::Mask(std::initializer_list<std::string_view> names) {
    // Layers 0 and 3 give 1 | 8 = 9; unsigned, so that bit 31 can be set as well.
    uint32_t mask = 0;
    for (const std::string_view name : names)
        if (const int32_t index = Index(name); index >= 0) mask |= 1u << index;
    return int32_t(mask);
}

} // namespace orvanta
