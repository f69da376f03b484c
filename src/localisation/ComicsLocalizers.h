#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class LocalizerBase : public Component { // whom the comic strips ask for every text that they show
public:
    ~LocalizerBase() override;
    virtual void SetLanguage(std::string_view language) {}
    virtual std::string GetLocalizedText(std::string_view key) const = 0; // the key itself when there is none
};

class L10NLocalizer : public LocalizerBase { // the game's own texts
public:
    ~L10NLocalizer() override;
    std::string GetLocalizedText(std::string_view key) const override;
    BOOST_DESCRIBE_CLASS(L10NLocalizer, (LocalizerBase), (), (), ())
};

struct LocalizationPair {
    std::string key, value;
};
BOOST_DESCRIBE_STRUCT(LocalizationPair, (), (key, value))

class LocalizationMap : public DataAsset { // texts that belong to one strip
public:
    ~LocalizationMap() override;
    std::vector<LocalizationPair> Map;
    std::string GetLocalizedText(std::string_view key) const; // of the first pair with this key
    BOOST_DESCRIBE_CLASS(LocalizationMap, (), (Map), (), ())
};

class LocalLocalizer : public LocalizerBase {
public:
    ~LocalLocalizer() override;
    Handle<LocalizationMap> Map;
    std::string GetLocalizedText(std::string_view key) const override;
    BOOST_DESCRIBE_CLASS(LocalLocalizer, (LocalizerBase), (Map), (), ())
};

} // namespace orvanta
