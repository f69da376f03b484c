#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Cancellation.h"

namespace orvanta {

class Configs;
class ConfigData;
class EncryptedFile;
class ICompressHelper;
class LocaleManager;
class ProtocolCryptAsyncHelper;
class SyncData;

// The game's rule data: one tree, merged from the parts that the server lists, and the texts of the player's language.
// Lookups hand out the tree's own nodes: read them, never change them. A load replaces the tree as a whole.
class ConfigLoader {
public:
    using Keys = std::initializer_list<std::string_view>;
    using Codes = std::vector<std::string>;
    using LocaleParts = OrderedMap<std::string, Ref<ConfigData>>; // by locale code

    ConfigLoader(ICompressHelper& compressHelper, ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                 EncryptedFile& encryptedFile, Lazy<LocaleManager>& localeManager);

    // The node under "configs" and these keys, as it stands there; none when there is no such one.
    orvanta::Value Value(Keys keys) const;
    Dictionary* Section(Keys keys) const;        // the same when it is a dictionary
    orvanta::Value DirectValue(Keys keys) const; // from the root
    static orvanta::Value GetValue(const Dictionary* from, Keys keys);

    // One value of a record, converted. When it can't be, that is logged, and the default holds. T: int32_t, float,
    // bool, std::string, or a vector of float or std::string.
    template <class T> static T GetValueFromConfig(const Dictionary* config, std::string_view key) {
        return GetValueFromConfigWithDefault<T>(config, key, T());
    }
    template <class T>
    static T GetValueFromConfigWithDefault(const Dictionary* config, std::string_view key, T missing);

    Dictionary* GetConfig(std::string_view table, bool localization) const;
    Dictionary* GetFromConfigItems(std::string_view code) const { return Section({"items", code}); }
    Dictionary* GetPerksConfig() const { return Section({"Perks"}); }
    Dictionary* GetSkillCostItem(std::string_view code) const { return Section({"PerksUpg", code}); }
    Dictionary* GetConfigConstantByCode(std::string_view code) const { return Section({"constants", code}); }
    void SetValue(std::string_view p1, std::string_view p2, std::string_view p3, orvanta::Value value);
    void __DangerouslyResetConfigFromJson(std::string_view json); // the class maps stay

    // Which records name a class ("classes"), and which carry its number ("class_id")
    OrderedMap<std::string, Codes> ClassToCode;
    OrderedMap<int32_t, Codes> ClassIdToCode;
    void RemapClasses(); // both, from the tree as it is now

    // Loading
    const Ref<Dictionary>& Config() const { return _config; } // none before the first load
    bool ConfigLoaded() const { return _config != nullptr; }
    bool Dirty() const { return _dirty; } // load again, whatever the checksums say
    void SetDirty(bool dirty);
    bool CheckConfig(const SyncData* response) const; // all parts that it lists are loaded
    Task<bool> LoadMainConfig(CancellationToken token, Ref<Configs> settings);
    Task<> LoadMainConfigAsync(CancellationToken token, Ref<Configs> settings);

    // Texts
    std::string LoadedLocale, LocaleHash;
    bool LocalizationLoaded() const { return _localization && _localization->Count() > 0; }
    bool CheckLocale(const SyncData* response) const;
    Task<bool> LoadCurrentLocale(CancellationToken token, LocaleParts locales, std::string userLocale);
    void __DangerouslyResetLocale(Ref<Dictionary> texts) { _localization = std::move(texts); }
    Dictionary* Locale(std::string_view key) const; // language to text
    std::optional<std::string> GetLocale(std::string_view key, std::string_view locale) const;

private:
    struct ClassMaps {
        OrderedMap<std::string, Codes> classToCode;
        OrderedMap<int32_t, Codes> classIdToCode;
    };
    static ClassMaps MapClasses(const Dictionary& tree);

    ICompressHelper& _compressHelper;
    ProtocolCryptAsyncHelper& _protocolCryptAsyncHelper;
    EncryptedFile& _encryptedFile;
    Lazy<LocaleManager>& _localeManager;
    Ref<Dictionary> _config, _localization;
    std::vector<std::string> _configsCaches; // checksums of the loaded parts
    bool _dirty = false;
};

} // namespace orvanta
