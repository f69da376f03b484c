/*
 * Picks material presets by font size and makes new styles from old ones.
 */
#include "ui/text/ZoFontStyle.h"

#include "engine/draw/Material.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ZoFontBestFitTable> registeredTable;
static const Registered<ZoFontStyle> registeredStyle;
static const Registered<ZoTextSettings> registeredSettings;

ZoFontBestFitTable::~ZoFontBestFitTable() = default;
ZoFontStyle::~ZoFontStyle() = default;
ZoTextSettings::~ZoTextSettings() = default;

// The first entry after sorting that is large enough is the closest one: with sizes 20 and 30, 24
// finds 30 and 31 finds none. The pointer lies inside SizeToPresetMaps, so it is good only until
// that list changes.
const ZoFontBestFitTable::SizeToPresetMap* ZoFontBestFitTable::GetMap(float size) {
    std::ranges::stable_sort(SizeToPresetMaps, {}, &SizeToPresetMap::size);
    const auto found =
        std::ranges::find_if(SizeToPresetMaps, [&](const SizeToPresetMap& entry) { return float(entry.size) >= size; });
    return found == SizeToPresetMaps.end() ? nullptr : &*found;
}

ZoFontStyle& ZoFontStyle::CreateClone(const ZoFontStyle& source) {
    ZoFontStyle& clone = NewObject<ZoFontStyle>();
    clone.Color = source.Color;
    clone.FontSize = source.FontSize;
    clone.FontStyle = source.FontStyle;
    clone.LineSpacing = source.LineSpacing;
    return clone;
}

} // namespace orvanta
