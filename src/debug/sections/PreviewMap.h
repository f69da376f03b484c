#pragma once

#include "core/values/Int2.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace orvanta {

class ConfigQueryHelpers;

// A base that shows all levels of some buildings side by side, column by column.
class PreviewMap {
public:
    // A class, and how many levels of it; 0: the object of that code itself.
    using Levels = OrderedMap<int32_t, int32_t>;
    using Offsets = OrderedMap<int32_t, Int2>; // extra room, by code or by class

    explicit PreviewMap(const ConfigQueryHelpers& config) : _config(config) {}

    Ref<Dictionary> GenerateMapForPreview(const Dictionary& world, const Levels& levels, const Offsets& offsets);
    static Int2 GetOffset(int32_t classId, int32_t code, const Offsets& offsets);
    Levels AllLevels(std::initializer_list<int32_t> classes) const;
    int32_t GetMaxLevel(int32_t code) const; // the last that its upgrades lead to; 0 for an unknown one

private:
    static constexpr int32_t Low = -22, High = 17;
    void Place(int32_t code, Int2 offset);

    const ConfigQueryHelpers& _config;
    Ref<Dictionary> _map;
    Int2 _cursor{Low, Low};
    int32_t _columnWidth = 0;
};

} // namespace orvanta
