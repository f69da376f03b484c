/*
 * Lists the card codes carried in a world, with the overrides laid on top. Overrides stay in the
 * service until they are cleared, so a preview must end with ClearCardsOverride.
 */
#include "features/skins/WorldCardsHelper.h"

#include "engine/base/Container.h"

namespace orvanta {

void WorldCardsHelper::SetActiveHeroCardsOverride(int32_t heroId, int32_t cardCode) {
    _heroCardOverride[heroId] = cardCode;
}

void WorldCardsHelper::SetActiveMapCardsOverrides(int32_t mapObjectId, int32_t cardCode) {
    // Skipped only if neither number is positive, so code 0 can be laid over a real object.
    if (mapObjectId > 0 || cardCode > 0) _mapCardOverride[mapObjectId] = cardCode;
}

void WorldCardsHelper::ClearCardsOverride() {
    _heroCardOverride.Clear();
    _mapCardOverride.Clear();
}

std::vector<int32_t> WorldCardsHelper::GetActiveCardCodes(const Dictionary* world) const {
    const Dictionary* cards = world ? (*world)["cards"].AsDictionary() : nullptr;
    if (!cards) return {};
    OrderedMap<int32_t, int32_t> ofHeroes, ofObjects;
    for (const auto& [classId, entry] : *cards) {
        const Dictionary* card = entry.AsDictionary();
        if (!card) continue;
        // The mere presence of hero_id marks a hero's card, even if its value is 0.
        const bool isOfHero = card->Contains("hero_id");
        const int32_t carrier = (*card)[isOfHero ? "hero_id" : "map_id"].ToInt();
        if (carrier > 0) (isOfHero ? ofHeroes : ofObjects)[carrier] = (*card)["code"].ToInt();
    }
    // Written last, so that overrides win and can add carriers that the world lacks.
    for (const auto& [id, code] : _heroCardOverride) ofHeroes[id] = code;
    for (const auto& [id, code] : _mapCardOverride) ofObjects[id] = code;

    std::vector<int32_t> codes;
    for (const auto* carriers : {&ofHeroes, &ofObjects})
        for (const auto& [id, code] : *carriers) codes.push_back(code);
    return codes;
}

static const RegisteredService<WorldCardsHelper> service;

} // namespace orvanta
