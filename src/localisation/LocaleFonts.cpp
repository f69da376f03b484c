/*
 * Loads fallback fonts by language and adds them to the list in the current TextSettings. Load
 * picks the groups that name the locale exactly, LoadAll takes each group in turn, and both leave
 * the work to LoadGroup, which logs a failure instead of passing it on.
 */
#include "localisation/LocaleFonts.h"

#include "core/log/zoLog.h"
#include "engine/ui/text/FontAsset.h"

namespace orvanta {

LocaleFonts::LocaleFonts()
    : _groups{{"Fonts/DroidSansFallback-ja-zh", {"ja", "zh"}},
              {"Fonts/DroidSansFallback-ko", {"ko"}},
              {"Fonts/BYekan-fa", {"fa", "ar"}},
              {"Fonts/DroidSansFallbackIndic-hi", {"hi"}},
              {"Fonts/DroidSansMono-vi", {"vi"}}} {}

LocaleFonts::~LocaleFonts() = default;

Task<> LocaleFonts::Load(std::string locale) {
    for (size_t place = 0; place < _groups.size(); ++place)
        if (std::ranges::find(_groups[place].Locales, locale) != _groups[place].Locales.end())
            co_await LoadGroup(place);
}

Task<> LocaleFonts::LoadAll() {
    for (size_t place = 0; place < _groups.size(); ++place) co_await LoadGroup(place);
}

Task<> LocaleFonts::LoadGroup(size_t place) {
    LocaleLoadConfig& group = _groups[place];
    // A failed load is tried again. While one is under way, a second caller returns at once,
    // before the font is there.
    if (group.Load.IsValid() && group.Load.Status() != LoadStatus::Failed) co_return; // loaded, or soon
    try {
        group.Load = AssetCatalogue::Load<FontAsset>(std::string(group.Key));
        const Handle<FontAsset> font = co_await group.Load.Wait();
        const Handle<TextSettings> settings = TextSettings::Current();
        if (!font) co_return;
        auto& fonts = settings->FallbackFonts;
        // Keeps a font from entering the shared list twice.
        if (std::ranges::find(fonts, font) == fonts.end()) fonts.push_back(font);
    } catch (...) {
        zoLog::Error("LocaleManager", "No font " + std::string(group.Key), std::current_exception());
    }
}

} // namespace orvanta
