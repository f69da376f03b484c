/*
 * Packs a request into the table that goes to the scripts. Each derived request takes the table of
 * the base and adds its own fields, so the common ones are written in one place.
 */
#include "scripting/lua/MapObjectValueRequest.h"

namespace orvanta {

static Value ListOf(const std::vector<int32_t>& codes) {
    const Ref<List> list = New<List>(ValueKind::Int);
    for (const int32_t code : codes) list->Add(code);
    return list;
}

ICacheable::~ICacheable() = default;
MapObjectValueRequest::~MapObjectValueRequest() = default;
HeroValueRequest::~HeroValueRequest() = default;
ZergValueRequest::~ZergValueRequest() = default;

// The keys stay in the table even when an optional field is unset. Unset cards go as none and an
// empty set as an empty list; likewise a time of 0 differs from no time.
Ref<Dictionary> MapObjectValueRequest::ToDictionary() const {
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"configSection", NameOf(ConfigSection)},
        {"raw", Raw},
        {"isOpponent", IsOpponent},
        {"disableWorldBuffs", DisableWorldBuffs},
        {"code", Code},
        {"mapId", MapId},
        {"modulesCodes", ListOf(ModulesCodes)},
        {"activeCardsCodes", ActiveCardsCodes ? ListOf(*ActiveCardsCodes) : Value()},
        {"at", At ? Value(*At) : Value()}});
}

Ref<Dictionary> HeroValueRequest::ToDictionary() const {
    // The qualified name calls the base version; a plain call would come back here without end.
    Ref<Dictionary> table = MapObjectValueRequest::ToDictionary();
    table->Set("skinCode", SkinCode);
    table->Set("heroId", HeroId);
    return table;
}

Ref<Dictionary> ZergValueRequest::ToDictionary() const {
    Ref<Dictionary> table = MapObjectValueRequest::ToDictionary();
    table->Set("zergCellId", ZergCellId);
    return table;
}

} // namespace orvanta
