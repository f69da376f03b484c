/*
 * Answers the text requests of the comic strips from either the game's own texts or a map made for
 * one strip. A LocalLocalizer hands the key on to its LocalizationMap, which searches its pairs in
 * order. Where the map has no such pair, the key itself comes back and shows up in the strip.
 */
#include "localisation/ComicsLocalizers.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Describe.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"

namespace orvanta {

// Registration happens in static initialisation, without a call from elsewhere. LocalizerBase is
// abstract and has no entry.
static const Registered<L10NLocalizer> l10nLocalizer;
static const Registered<LocalizationMap> localizationMap;
static const Registered<LocalLocalizer> localLocalizer;

LocalizerBase::~LocalizerBase() = default;
L10NLocalizer::~L10NLocalizer() = default;
LocalizationMap::~LocalizationMap() = default;
LocalLocalizer::~LocalLocalizer() = default;

std::string L10NLocalizer::GetLocalizedText(std::string_view key) const {
    return L10N::GetLocalizedOrInputValue(key);
}

std::string LocalizationMap::GetLocalizedText(std::string_view key) const {
    // A linear search in the order of the asset, so the first of several equal keys wins.
    const auto pair = std::ranges::find(Map, key, &LocalizationPair::key);
    return pair != Map.end() ? pair->value : std::string(key);
}

std::string LocalLocalizer::GetLocalizedText(std::string_view key) const {
    // With no map assigned, the key serves as the text.
    return Map ? Map->GetLocalizedText(key) : std::string(key);
}

} // namespace orvanta
