/*
 * Declares the computed texts, limits and colours that go with the text tables. Everything is
 * static, so no object is needed; the constants are fixed at compile time, and
 * localizedActionNames is the one piece of state that changes while the program runs. Callers pass
 * a platform-independent request, such as a month or a rarity, and get back a view, a new string
 * or a colour.
 */
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"

// What some text tables have besides their texts.

namespace orvanta {

// The fixed underlying type lets the functions below take the enum by value without its
// enumerators being known here. It must match the type in the full definition.
enum class RarityType : int32_t;

namespace GlobalConstants {

struct ShareStringsPart {
    static std::string_view FBMessengerURL(); // the messenger's page in this platform's store
};

struct DialogStringsPart { // the game services of this platform
    static std::string_view ConnectToGCTitle();
    static std::string_view GCConnectionNeeded();
    static std::string_view ErrorConnectingToGC();
};

struct RouletteConstantsPart {
    // Returned by value because the text is put together on each call.
    static std::string GetRouletteEventName(int32_t eventIndex);
};

struct FormResourcesInBattleConstantsPart {
    static std::string DamagePercentsFormat(); // takes the percentage
};

// Numbered like the calendar, so a month number from 1 to 12 can be cast directly. The lower-case
// names are also the endings of the localisation keys.
enum class Months : int32_t {
    january = 1,
    february,
    march,
    april,
    may,
    june,
    july,
    august,
    september,
    october,
    november,
    december
};
// Makes the enumerators' names available to code at compile time. The list repeats the enum by
// hand, so a change to one needs the same change in the other.
BOOST_DESCRIBE_ENUM(Months, january, february, march, april, may, june, july, august, september, october, november,
                    december)

struct FormUtilityConstantsPart {
    static std::string AgoFormat(); // takes the time
    static std::string GetMonthStr(Months month);
    // A scoped enum does not convert to an integer implicitly, so a plain number picks this
    // checked overload and a Months value the one above.
    static std::string GetMonthStr(int32_t month); // empty outside 1 to 12
    // Borrows the numbers without copying them, keeps their order and repeats duplicates.
    static std::string GetMonthsStr(std::span<const int32_t> months);
};

struct FormEngineerConstantsPart { // what is new: the latest release, or the one before while it has no text
    static std::string_view UpdateText();
    static std::string_view UpdateMiniTitle();
    // Returns one of its two arguments, so the text behind both must outlive the result.
    static std::string_view SelectUpdateText(std::string_view latest, std::string_view previous);
};

struct FormAltarInfoPart {
    static std::string GetAltarItemText(std::string_view name);
};

struct FormSelectedObjectConstantsPart {
    // One map for the whole program. It starts empty, so a lookup made before it is filled finds
    // nothing.
    inline static OrderedMap<std::string, std::string> localizedActionNames; // filled by the selected object's panel
};

struct FormLoginInputConstantsPart {
    static constexpr int32_t MinLoginSymbolsCount = 3;
    static constexpr int32_t MaxLoginSymbolsCount = 15;
    static constexpr float RestartDelayInSeconds = 0.2f;
    static constexpr int32_t SplitErrorStrCount = 1;
    static constexpr int32_t MaxErrorStrSymbolsCountForSplit = 70;
};

struct CardsFragmentsConstantsPart {
    static constexpr std::string_view CardNameLocalizationPrefix = "card_";
    // Also begins with CardNameLocalizationPrefix, so code that sorts keys by prefix has to test
    // this one first: "card_desc_7" starts with "card_" as well.
    static constexpr std::string_view CardDescriptionLocalizationPrefix = "card_desc_";
    static constexpr std::string_view DefaultCardSetImageId = "ui_icon_cards_bronze";
    static constexpr std::string_view RareCardSetImageId = "ui_icon_cards_natural";
    static constexpr std::string_view EpicCardSetImageId = "ui_icon_cards_gold";
    static constexpr std::string_view LegendaryCardSetImageId = "ui_icon_cards_platinum";
    // The fourth component is below 1 in the LevelBack colours, so what lies behind them shows
    // through; the container colours and their fades further down have 1 there and are opaque.
    static constexpr Color ColorRarityCommonLevelBack{0.859f, 0.83f, 0.83f, 0.28f};
    static constexpr Color ColorRarityRareLevelBack{0.19f, 0.48f, 0.176f, 0.37f};
    static constexpr Color ColorRarityEpicLevelBack{0.41f, 0.67f, 0.66f, 0.43f};
    static constexpr Color ColorRarityLegendaryLevelBack{0.81f, 0.36f, 0.33f, 0.43f};
    static constexpr Color ColorUpgradeLevelBack{0.99f, 0.49f, 0, 0.92f};
    static constexpr Color LevelMaxedProgressColor{1, 0.46f, 0.46f, 1};
    static constexpr Color ColorRarityCommon{0.1415f, 0.1415f, 0.1415f, 1};
    static constexpr Color ColorRarityCommonFade{0.3302f, 0.3302f, 0.3302f, 1};
    static constexpr Color ColorRarityRare{0.1576f, 0.1391f, 0.2358f, 1};
    static constexpr Color ColorRarityRareFade{0.2369f, 0.2225f, 0.3774f, 1};
    static constexpr Color ColorRarityEpic{0.2642f, 0.2222f, 0.1458f, 1};
    static constexpr Color ColorRarityEpicFade{0.4906f, 0.4409f, 0.2059f, 1};
    static constexpr Color ColorRarityLegendary{0.2453f, 0.1284f, 0.2295f, 1};
    static constexpr Color ColorRarityLegendaryFade{0.3962f, 0.1925f, 0.3441f, 1};
    static constexpr Color ColorLegendaryBorderColor{0.9918f, 0.362f, 1, 1};

    static Color GetColorByRarity(RarityType rarity);
    // Both elements have the same type, so the compiler does not notice when they are unpacked in
    // the wrong order.
    static std::pair<Color, Color> GetContainerItemColorsByRarity(RarityType rarity); // colour, fade colour
    static std::string_view GetCardIconSetIdByRarity(RarityType rarity);
};

} // namespace GlobalConstants
} // namespace orvanta
