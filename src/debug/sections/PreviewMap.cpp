/*
 * Copies a world and replaces its map with the requested buildings, set out by a cursor that fills
 * one column after another. GenerateMapForPreview resets the map, cursor and column width before
 * Place advances them, so one object can make several previews. AllLevels prepares the list of
 * levels for it.
 */
#include "debug/sections/PreviewMap.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/ObjectCopy.h"
#include "model/world/ConfigSearchHelper.h"

namespace orvanta {

Ref<Dictionary> PreviewMap::GenerateMapForPreview(const Dictionary& world, const Levels& levels,
                                                  const Offsets& offsets) {
    const Ref<Dictionary> copy = ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(&world);
    _map = New<Dictionary>();
    _cursor = {Low, Low};
    _columnWidth = 0;
    for (const auto& [classId, count] : levels) {
        // With a count of 0 the loop below does not run. Class 100 with count 3 gives 101, 102 and
        // 103.
        if (count == 0) Place(classId, GetOffset(classId, classId, offsets));
        for (int32_t code = classId + 1; code <= classId + count; ++code)
            Place(code, GetOffset(classId, code, offsets));
    }
    copy->Remove("heroes");
    copy->Set("map", _map);
    return copy;
}

void PreviewMap::Place(int32_t code, Int2 offset) {
    const Dictionary* item = _config.GetConfigItemByCode(code);
    // An item without a width takes no room and leaves the cursor alone.
    const int32_t width = DictionaryUtils::GetIntOrDefault(item, "Width", 0);
    if (width == 0) return;
    _columnWidth = std::max(_columnWidth, width + offset.x);
    _map->Set(IntKey(_map->Count()),
              New<Dictionary>(Dictionary{{"code", code},
                                         {"x", _cursor.x + offset.x / 2 + width / 2},
                                         {"y", _cursor.y + offset.y / 2 + width / 2},
                                         {"state", 2},
                                         {"attacks_left", DictionaryUtils::GetIntOrDefault(item, "max_attacks", 0)}}));
    // With width 3 and no offset, the first centre is at -21 and the cursor moves from -22 to -19.
    // After 13 such buildings it reaches 17, and the next column begins 3 further on.
    _cursor.y += offset.y + width;
    if (_cursor.y < High) return;
    _cursor = {_cursor.x + _columnWidth, Low};
    _columnWidth = 0;
}

Int2 PreviewMap::GetOffset(int32_t classId, int32_t code, const Offsets& offsets) {
    // Room given for one code wins over that of its class.
    if (const Int2* own = offsets.Find(code)) return *own;
    return DictionaryUtils::GetValueOrDefault(offsets, classId);
}

PreviewMap::Levels PreviewMap::AllLevels(std::initializer_list<int32_t> classes) const {
    Levels levels;
    for (const int32_t classId : classes) levels.Set(classId, GetMaxLevel(classId + 1));
    return levels;
}

int32_t PreviewMap::GetMaxLevel(int32_t code) const {
    Dictionary* item = _config.GetConfigItemByCode(code);
    if (!item) return 0;
    return DictionaryUtils::GetIntOrDefault(ConfigSearchHelper::GetBuildingConfigChain("UpgradeTo", item), "level", 0);
}

} // namespace orvanta
