#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// The comic strips ask it for every text that they show.
class LocalizerBase : public Component {
public:
    ~LocalizerBase() override;
    virtual void SetLanguage(std::string_view language) {}
    // Gives the key itself when there is no text.
    virtual std::string GetLocalizedText(std::string_view key) const = 0;
};

class L10NLocalizer : public LocalizerBase {
public:
    ~L10NLocalizer() override;
    std::string GetLocalizedText(std::string_view key) const override;
    BOOST_DESCRIBE_CLASS(L10NLocalizer, (LocalizerBase), (), (), ())
};

struct LocalizationPair {
    std::string key, value;
};
BOOST_DESCRIBE_STRUCT(LocalizationPair, (), (key, value))

class LocalizationMap : public DataAsset {
public:
    ~LocalizationMap() override;
    std::vector<LocalizationPair> Map;
    // Gives the text of the first pair with this key.
    std::string GetLocalizedText(std::string_view key) const;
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
