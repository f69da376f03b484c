/*
 * Looks up which card sits in a building's slot and builds the module that the card's
 * configuration describes. The path runs from the map record to the card id, from there to the
 * card's code, and with that code to the configuration; a gap at any step yields no module.
 * Nothing is kept between calls, so the result reflects the world that is passed in.
 */
#include "battle/results/WorldModules.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"

namespace orvanta {

namespace {

int32_t CardIn(const Dictionary& world, int32_t mapObjectId, int32_t slot) {
    return DictionaryUtils::Get(world, "map", std::to_string(mapObjectId), "slot_" + std::to_string(slot));
}

} // namespace

std::optional<int32_t> WorldModules::GetModuleCode(const Ref<Dictionary>& world, int32_t mapObjectId, int32_t slot) {
    const int32_t cardId = world ? CardIn(*world, mapObjectId, slot) : 0;
    const int32_t code = cardId > 0 ? DictionaryUtils::Get(*world, "cards", std::to_string(cardId), "code") : 0;
    return code > 0 ? std::optional(code) : std::nullopt;
}

std::optional<ModuleData> WorldModules::GetModuleData(const Ref<Dictionary>& world, int32_t mapObjectId,
                                                      int32_t slot) const {
    const auto code = GetModuleCode(world, mapObjectId, slot);
    const auto config = code ? ModuleConfig::Create(_configQueryHelpers.GetConfigCardByCode(*code)) : std::nullopt;
    if (!config) return std::nullopt;
    // A code was found, so `world` is not null here.
    const int32_t cardId = CardIn(*world, mapObjectId, slot);
    const int32_t state = DictionaryUtils::Get(*world, "cards", std::to_string(cardId), "state");
    // State 0 is replaced by Normal; other values pass unchanged.
    return ModuleData{cardId, *config, state == 0 ? ObjectStates::Normal : state};
}

std::vector<Ref<Module>> WorldModules::CreateModules(const Ref<Dictionary>& world, int32_t mapObjectId) const {
    if (const auto data = GetModuleData(world, mapObjectId, /*slot=*/1)) return {New<Module>(*data)};
    return {};
}

std::vector<std::string> WorldModules::GetPrewarmLabels(const Ref<Dictionary>& world) const {
    std::vector<std::string> labels;
    const Dictionary* map = DictionaryUtils::GetSection(world.get(), {"map"});
    if (!map) return labels;
    for (const auto& [key, record] : *map) {
        // These modules are built just to be asked for labels and are dropped without Setup. A key
        // that is no number is looked up as id 0.
        for (const auto& module : CreateModules(world, Strings::ParseInt(key).value_or(0)))
            module->AddPrewarmLabels(labels);
    }
    return labels;
}

static const RegisteredService<WorldModules> service;

} // namespace orvanta
