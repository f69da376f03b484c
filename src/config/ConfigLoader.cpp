/*
 * Holds the configuration tree and the locale texts, answers lookups in them and decides whether a
 * server answer calls for a new load. LoadMainConfigAsync lets MainConfigDownloader build a tree,
 * maps its classes and only then replaces the current one; LoadCurrentLocale does the like for
 * texts. Both keep the checksums that CheckConfig and CheckLocale compare with later answers. The
 * locale is chosen through locales_map in the main configuration, so that must be loaded first for
 * any choice but English. Several lookups hand out pointers into trees that a later load replaces.
 */
#include "config/ConfigLoader.h"

#include "config/ConfigDownloader.h"
#include "config/HintsStrings.h"
#include "core/log/Guarded.h"
#include "core/log/Misfits.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Task.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "localisation/LocaleManager.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {
namespace {

using Keys = ConfigLoader::Keys;

// With last set, the separator follows each key: items and 40101 joined by a space give "items
// 40101 ". Otherwise it stands only between them, as in "items,40101".
std::string Joined(Keys keys, std::string_view separator, bool last) {
    std::string text;
    for (std::string_view key : keys) {
        if (!text.empty() && !last) text += separator;
        text += key;
        if (last) text += separator;
    }
    return text;
}

// "The first code of a class" relies on this order of sections.
constexpr std::array SectionsWithClasses{"items", "units", "heroes", "heroes_perks"};
// Codes of cards come before those of items under the same class id.
constexpr std::array SectionsWithClassIds{"cards", "items"};

const Dictionary& RecordsIn(const Dictionary& tree, std::string_view section) {
    const Value* records = FindPath(&tree, {"configs", section});
    if (records != nullptr && records->AsDictionary() != nullptr) return *records->AsDictionary();
    throw FormatError("The configuration has no section " + std::string(section));
}

// The section is looked up outside Guarded, so a missing one throws to the caller, while each
// record is checked and read inside a Guarded call of its own.
void ForEachRecord(const Dictionary& tree, std::string_view section, const auto& read) {
    for (const auto& [code, record] : RecordsIn(tree, section)) {
        Guarded("ConfigLoader", code, [&] {
            if (record.AsDictionary() == nullptr)
                throw FormatError(Format("{0} holds a {1}", section, record.TypeName()));
            read(code, *record.AsDictionary());
        });
    }
}

// Appends the record's code to the list of each class it names: 40101 with the classes building
// and upgradeable lands in both. Appending keeps the order of sections and records, so the
// caller's order of calls matters.
void MapClassToCodes(const Dictionary& tree, std::string_view section,
                     OrderedMap<std::string, ConfigLoader::Codes>& map) {
    ForEachRecord(tree, section, [&](const std::string& code, const Dictionary& record) {
        const Value* classes = record.Find("classes");
        if (classes == nullptr) return;
        const List* names = classes->AsList();
        // Tested before the element kind, because an empty list has none and would be reported as
        // a misfit. A record may belong to no class.
        if (names != nullptr && names->Count() == 0) return;
        if (names == nullptr || names->ElementKind() != ValueKind::Text)
            throw FormatError("its classes are a " + std::string(classes->TypeName()));
        for (const Value& name : *names) map[*name.AsText()].push_back(code);
    });
}

void MapClassIdToCodes(const Dictionary& tree, std::string_view section,
                       OrderedMap<int32_t, ConfigLoader::Codes>& map) {
    ForEachRecord(tree, section, [&](const std::string& code, const Dictionary& record) {
        const Value* classId = record.Find("class_id");
        const int32_t id = classId != nullptr ? classId->ToInt() : 0;
        // 0 means no class id, whether it was written in the record or stands for a missing field.
        if (id != 0) map[id].push_back(code);
    });
}

std::optional<std::string> BuiltInText(std::string_view key, std::string_view locale) {
    const auto* texts = GlobalConstants::HintsStrings::PreloaderMessages().Find(locale);
    const std::string* text = texts != nullptr ? texts->Find(key) : nullptr;
    return text != nullptr ? std::optional(*text) : std::nullopt;
}

} // namespace

ConfigLoader::ConfigLoader(ICompressHelper& compressHelper, ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                           EncryptedFile& encryptedFile, Lazy<LocaleManager>& localeManager)
    : _compressHelper(compressHelper)
    , _protocolCryptAsyncHelper(protocolCryptAsyncHelper)
    , _encryptedFile(encryptedFile)
    , _localeManager(localeManager) {}

// A path that leads nowhere gives none silently; only a missing dictionary or an empty list of
// keys is logged, as a mistake of the caller.
orvanta::Value ConfigLoader::GetValue(const Dictionary* from, Keys keys) {
    if (from == nullptr || keys.size() == 0) {
        zoLog::Error("ConfigLoader", "Tried to find keys " + Joined(keys, " ", true) + " " + Joined(keys, ",", false));
        return {};
    }
    const orvanta::Value* found = FindPath(from, keys);
    return found != nullptr ? *found : orvanta::Value();
}

// Keys start below configs, so {"items", "40101"} finds a record. Before a configuration is loaded
// this returns none without the error that GetValue would log.
orvanta::Value ConfigLoader::Value(Keys keys) const {
    const orvanta::Value* configs = _config ? _config->Find("configs") : nullptr;
    const Dictionary* sections = configs != nullptr ? configs->AsDictionary() : nullptr;
    return sections != nullptr ? GetValue(sections, keys) : orvanta::Value();
}

// Null when the path is missing or ends in something other than a dictionary. The pointer must not
// be kept across a load, which replaces the tree.
Dictionary* ConfigLoader::Section(Keys keys) const {
    // The tree keeps it.
    return Value(keys).AsDictionary();
}

// Keys start at the root, so the same record needs {"configs", "items", "40101"}. Unlike Value, it
// logs an error while no configuration is loaded.
orvanta::Value ConfigLoader::DirectValue(Keys keys) const {
    return GetValue(_config.get(), keys);
}

static void Convert(const Value& value, int32_t& result) {
    result = value.ToInt();
}
static void Convert(const Value& value, float& result) {
    result = value.ToFloat();
}
static void Convert(const Value& value, bool& result) {
    result = value.ToBool();
}
static void Convert(const Value& value, std::string& result) {
    result = value.ToText();
}
// Each element goes through the overload for its type, and one that throws fails the whole list.
template <class T> static void Convert(const Value& value, std::vector<T>& result) {
    const List* list = value.AsList();
    if (list == nullptr) throw ConversionError("a list is expected, not a " + std::string(value.TypeName()));
    result.clear();
    for (const Value& element : *list) Convert(element, result.emplace_back());
}

// The default stands in both for an absent key and for a value that does not convert; only the
// latter is logged. Conversion fills a separate object, so a list that fails halfway is dropped
// and not returned in part.
template <class T>
T ConfigLoader::GetValueFromConfigWithDefault(const Dictionary* config, std::string_view key, T missing) {
    const orvanta::Value* found = config != nullptr ? config->Find(key) : nullptr;
    if (found == nullptr) return missing;
    try {
        T converted{};
        Convert(*found, converted);
        return converted;
    } catch (const ConversionError& error) {
        LogMisfit(key, error.Message());
        return missing;
    }
}
// The template's body is in this source file, so other files can link only against the types
// instantiated here. A new value type needs a line of its own, and a Convert that accepts it.
template int32_t ConfigLoader::GetValueFromConfigWithDefault(const Dictionary*, std::string_view, int32_t);
template float ConfigLoader::GetValueFromConfigWithDefault(const Dictionary*, std::string_view, float);
template bool ConfigLoader::GetValueFromConfigWithDefault(const Dictionary*, std::string_view, bool);
template std::string ConfigLoader::GetValueFromConfigWithDefault(const Dictionary*, std::string_view, std::string);
template std::vector<float> ConfigLoader::GetValueFromConfigWithDefault(const Dictionary*, std::string_view,
                                                                        std::vector<float>);
template ConfigLoader::Codes ConfigLoader::GetValueFromConfigWithDefault(const Dictionary*, std::string_view, Codes);

// A table at the root hides one of the same name below configs, even when the one at the root is
// no dictionary and the result is null. With localization set, the name is a text key and the
// result maps languages to texts.
Dictionary* ConfigLoader::GetConfig(std::string_view table, bool localization) const {
    if (localization) return LocalizationLoaded() ? Locale(table) : nullptr;
    if (!_config) return nullptr;
    const orvanta::Value* atRoot = _config->Find(table);
    return atRoot != nullptr ? atRoot->AsDictionary() : Section({table});
}

// Changes the loaded tree in place, and does nothing if the record is missing. The class maps are
// not touched, so a change to classes or class_id shows in them only after RemapClasses. The next
// load discards the change with the tree.
void ConfigLoader::SetValue(std::string_view p1, std::string_view p2, std::string_view p3, orvanta::Value value) {
    if (Dictionary* record = Section({p1, p2})) record->Set(p3, std::move(value));
}

// The kind is checked before the assignment, so a wrong document leaves the current tree in place,
// while a JSON null clears it. Class maps and checksums stay as they were; RemapClasses rebuilds
// the maps.
void ConfigLoader::__DangerouslyResetConfigFromJson(std::string_view json) {
    const orvanta::Value tree = Json::Read(json);
    if (!tree.IsNone() && tree.AsDictionary() == nullptr) throw JsonError("a JSON object was expected");
    _config = tree.AsDictionary();
}

void ConfigLoader::SetDirty(bool dirty) {
    zoLog::Info(this, std::string("Marking config as ") + (dirty ? "Dirty" : "Not dirty"));
    _dirty = dirty;
}

// True means that no load is needed. Only checksums are compared, not part names, so a part that
// was merely renamed still counts as loaded.
bool ConfigLoader::CheckConfig(const SyncData* response) const {
    const Configs* configs = response != nullptr && response->system ? response->system->configs.get() : nullptr;
    if (configs == nullptr || !configs->config_parts) return ConfigLoaded(); // It lists nothing new.
    for (const auto& [name, part] : *configs->config_parts) {
        // A null in place of a part is a part that cannot be loaded.
        if (!part || std::ranges::find(_configsCaches, part->md5) == _configsCaches.end()) {
            zoLog::Debug("ConfigLoader", "Checking config '" + name + "' md5 failed");
            return false;
        }
    }
    return true;
}

// False does not mean that there is no configuration: after a failed or cancelled load the
// previous one is still in use.
Task<bool> ConfigLoader::LoadMainConfig(CancellationToken token, Ref<Configs> settings) {
    try {
        co_await LoadMainConfigAsync(token, settings);
        co_return ConfigLoaded();
    } catch (const CancelledError&) {
        zoLog::Warn(this, "Cancelled config loading");
    } catch (...) {
        zoLog::Warn("LoadMainConfig", "Error waiting for config loading: " + ErrorMessage(std::current_exception()));
    }
    co_return false;
}

// Everything is built aside and installed together, so that a load that fails leaves what was there, and its checksums
// with it: the next check loads again.
Task<> ConfigLoader::LoadMainConfigAsync(CancellationToken token, Ref<Configs> settings) {
    const auto downloader =
        New<MainConfigDownloader>(_compressHelper, _protocolCryptAsyncHelper, _encryptedFile, settings);
    const Ref<Dictionary> tree = co_await downloader->LoadMainConfig(token);
    // The downloader reports cancellation as null too, so it arrives here as this error and not as
    // CancelledError.
    if (!tree) throw Error("No configuration came");
    // Throws if one of the mapped sections is missing, while the current tree and maps are still
    // untouched.
    ClassMaps maps = MapClasses(*tree);
    // The result of RecordsIn is dropped; it is called for the exception it throws when the new
    // tree has no actions.
    if (Section({"actions"})) RecordsIn(*tree, "actions"); // A game that had rules can't go on without any.
    zoLog::Info(this, "New main config loaded");
    // No wait stands between here and the end, so a coroutine on the same thread cannot find the
    // new tree with the old maps.
    _configsCaches.clear();
    for (const auto& [name, part] : *settings->config_parts) _configsCaches.push_back(part->md5);
    _config = tree;
    ClassToCode = std::move(maps.classToCode);
    ClassIdToCode = std::move(maps.classIdToCode);
}

// Unlike MapClasses, this skips sections that are absent instead of throwing. Section is also null
// without a configuration, so the tree is dereferenced only when there is one.
void ConfigLoader::RemapClasses() {
    ClassToCode.Clear();
    ClassIdToCode.Clear();
    for (const char* section : SectionsWithClasses)
        if (Section({section})) MapClassToCodes(*_config, section, ClassToCode);
    for (const char* section : SectionsWithClassIds)
        if (Section({section})) MapClassIdToCodes(*_config, section, ClassIdToCode);
}

ConfigLoader::ClassMaps ConfigLoader::MapClasses(const Dictionary& tree) {
    ClassMaps maps;
    for (const char* section : SectionsWithClasses) {
        MapClassToCodes(tree, section, maps.classToCode);
    }
    for (const char* section : SectionsWithClassIds) MapClassIdToCodes(tree, section, maps.classIdToCode);
    return maps;
}

Task<bool> ConfigLoader::LoadCurrentLocale(CancellationToken token, LocaleParts locales, std::string userLocale) {
    const Dictionary* localesMap = Section({"locales_map"});
    zoLog::Info(this, "Starting to load localization");
    const orvanta::Value* mapped =
        localesMap != nullptr && !userLocale.empty() ? localesMap->Find(userLocale) : nullptr;
    // Without a configuration, a user locale or an entry for it in the map, English is taken. An
    // entry that holds an empty text is an error instead, and the load stops below.
    std::string locale = mapped != nullptr ? mapped->ToText() : "en";
    if (locale.empty()) {
        zoLog::Error("LoadCurrentLocale",
                     Format("string.IsNullOrEmpty(locale), localesMap == null: {0}, userLocale: {1}",
                            localesMap == nullptr, userLocale));
        co_return false;
    }
    const Ref<ConfigData>* part = locales.Find(locale);
    // A locale that the server does not list, or lists as null, falls back to English. If that is
    // missing too, the result is false and the old texts stay.
    if (part == nullptr || !*part) {
        zoLog::Error("LoadCurrentLocale", "CAN'T FIND LOCALE: " + locale);
        part = locales.Find("en");
        if (locale == "en" || part == nullptr || !*part) co_return false;
        locale = "en";
    }
    const std::string md5 = (*part)->md5;
    const auto downloader =
        New<LocaleConfigDownloader>(_compressHelper, _protocolCryptAsyncHelper, _encryptedFile, *part, locale);
    // Nothing has been replaced yet, so a download that throws leaves the old texts, their locale
    // and their checksum together.
    Ref<Dictionary> texts = co_await downloader->LoadCurrentLocaleAsync(token);
    zoLog::Info(this, "New l10n config loaded");
    if (!texts) {
        zoLog::Error(this, "await localeDownloader.LoadCurrentLocaleAsync -> newL10N == null");
        // Old texts never stand under the new checksum.
        texts = New<Dictionary>();
    }
    _localization = texts;
    LoadedLocale = locale;
    LocaleHash = md5;
    co_return true;
}

// True means that the loaded texts can stay. Without loaded texts, a current locale or a response
// the answer is false; a response that carries no configuration says nothing against the texts, so
// they stay.
bool ConfigLoader::CheckLocale(const SyncData* response) const {
    const std::string locale = _localeManager.Get().CurrentLocale();
    if (!LocalizationLoaded() || locale.empty()) return false;
    if (response == nullptr) {
        zoLog::Debug("ConfigLoader", "Checking locale - no response");
        return false;
    }
    const Configs* configs = response->system ? response->system->configs.get() : nullptr;
    if (configs == nullptr) return true;
    const Ref<ConfigData>* part = configs->locales.Find(locale);
    if (part == nullptr || !*part) return locale == LoadedLocale; // There are no newer texts.
    if ((*part)->md5 == LocaleHash) return true;
    zoLog::Debug("ConfigLoader", Format("Checking locale failed: {0} != {1}", (*part)->md5, LocaleHash));
    return false;
}

// Gives the language-to-text dictionary of one key, or null. The pointer belongs to the current
// texts and must not be kept across a locale load.
Dictionary* ConfigLoader::Locale(std::string_view key) const {
    const orvanta::Value* texts = _localization ? _localization->Find(key) : nullptr;
    return texts != nullptr ? texts->AsDictionary() : nullptr;
}

// Looks in three places: the loaded texts under the locale as given, the built-in texts under its
// lowercase form, then the built-in English ones. For "DE" those are DE, de and en. An empty
// loaded text counts as found, and none is returned only when all three fail.
std::optional<std::string> ConfigLoader::GetLocale(std::string_view key, std::string_view locale) const {
    const Dictionary* texts = Locale(key);
    const orvanta::Value* text = texts != nullptr ? texts->Find(locale) : nullptr;
    if (text != nullptr && !text->IsNone()) return text->ToText();
    const auto builtIn = BuiltInText(key, Strings::Lower(locale));
    return builtIn ? builtIn : BuiltInText(key, "en");
}

static const RegisteredService<ConfigLoader> service;

} // namespace orvanta
