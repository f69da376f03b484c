#pragma once
// The code of info cards reads the configuration with these. A record that is missing reads as an empty one.

#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "localisation/TextHelper.h"

namespace orvanta {

class Hero;
class MapObject;

namespace cards {

constexpr int32_t cellSize = GlobalConstants::CellSizeUnit; // The configuration gives distances in parts of a cell.

inline int32_t Number(const Dictionary* config, std::string_view key, int32_t otherwise = 0) {
    return DictionaryUtils::GetIntOrDefault(config, key, otherwise);
}

inline int32_t Number(const Ref<Dictionary>& config, std::string_view key, int32_t otherwise = 0) {
    return Number(config.get(), key, otherwise);
}

inline const ConfigQueryHelpers& Configs() {
    return *StaticDependenciesHolder::ConfigQueryHelpers;
}

// These two give the record whose code stands under the key.
inline Dictionary* UnitAt(const Dictionary* config, std::string_view key) {
    return Configs().GetConfigAllUnitsByCode(Number(config, key));
}

inline Dictionary* ItemAt(const Dictionary* config, std::string_view key) {
    return Configs().GetConfigItemByCode(Number(config, key));
}

inline std::string Digits(int32_t number) {
    return TextHelper::ToDigitNumber(number);
}

inline std::string Digits(float number) {
    return TextHelper::ToDigitNumber(number, /*smallSpaceSeparator=*/false, 2);
}

template <class List, class T> bool Holds(const List& list, const T& wanted) {
    return std::ranges::find(list, wanted) != std::ranges::end(list);
}

Hero* HeroOf(const MapObject* place);                         // none for anything but a hero's place with its hero
std::vector<int32_t> UnitsMadeBy(const Dictionary* building); // empty for other buildings
bool IsVisiting();
bool IsAtHome();

} // namespace cards
} // namespace orvanta
