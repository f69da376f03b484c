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
    Task<> Load(std::string locale); // never fails; nothing to do for most languages
    Task<> LoadAll();                // one after another

private:
    struct LocaleLoadConfig {
        std::string_view Key; // of the font in the asset catalogue
        std::vector<std::string_view> Locales;
        AssetLoad<Handle<FontAsset>> Load; // a font ends with the last use of its load
    };
    Task<> LoadGroup(size_t place);

    std::vector<LocaleLoadConfig> _groups;
};

} // namespace orvanta
