#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class FontAsset;

// Fonts for scripts that the game's own fonts lack. One that is loaded serves all texts from then on.
class LocaleFonts : public RefCounted {
public:
    LocaleFonts();
    ~LocaleFonts() override;
    // Never fails, and has nothing to do for most languages.
    Task<> Load(std::string locale);
    Task<> LoadAll();

private:
    struct LocaleLoadConfig {
        // Is the key of the font in the asset catalogue.
        std::string_view Key;
        std::vector<std::string_view> Locales;
        // A font ends with the last use of its load.
        AssetLoad<Handle<FontAsset>> Load;
    };
    Task<> LoadGroup(size_t place);

    std::vector<LocaleLoadConfig> _groups;
};

} // namespace orvanta
