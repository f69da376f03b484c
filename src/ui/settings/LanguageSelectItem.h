#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

class LanguageSelectItem : public RefCounted, public IScrollItemData { // a row of the list of languages
public:
    LanguageSelectItem(std::string localeName, std::string languageName, int32_t flagId, int32_t scrollIndex,
                       bool translator);
    std::string Name() const override { return {}; }

    std::string LocaleName, LanguageName; // the language in its own words
    int32_t IconCode = -1, ScrollIndex = -1, FlagId = -1;
    bool Translator = false; // It leads to the page of those who translate.
};

} // namespace orvanta
