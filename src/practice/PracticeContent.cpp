#include "practice/PracticeContent.h"

#include "core/io/CoreCryptoUtils.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Compression.h"
#include "engine/scene/Files.h"

namespace orvanta {
namespace {

std::string TextOf(const std::string& path) {
    const std::optional<Bytes> bytes = Files::Read(path);
    return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

std::string NameOfFile(const std::string& path) {
    return std::filesystem::path(path).stem().string();
}

Ref<Dictionary> ReadTree(const std::string& path) {
    try {
        const Value tree = Json::Read(TextOf(path));
        if (Dictionary* dictionary = tree.AsDictionary()) return dictionary;
        throw JsonError("a JSON object was expected");
    } catch (const JsonError& error) {
        throw JsonError(path + ": " + error.Message());
    }
}

void TakeOver(Dictionary& to, const Dictionary& from) {
    for (const auto& [key, value] : from) to.Set(key, value);
}

// One entry a level, from what all levels share and what is special. The code of a level is its class plus the level.
void ExpandLevels(std::string_view classId, const Dictionary& description, Dictionary& section) {
    const int32_t id = Strings::ParseInt(classId).value_or(0);
    const List* levels = description["levels"].AsList();
    if (id == 0 || levels == nullptr) {
        section.Set(classId, description.Copy());
        return;
    }
    for (int32_t level = 1; level <= levels->Count(); ++level) {
        const auto entry = New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
            {"code", id + level}, {"class_id", id}, {"level", level}});
        if (level > 1) entry->Set("UpgradeFrom", id + level - 1);
        if (level < levels->Count()) entry->Set("UpgradeTo", id + level + 1);
        for (const auto& [key, value] : description) {
            if (key != "levels") entry->Set(key, value);
        }
        if (const Dictionary* special = (*levels)[level - 1].AsDictionary()) TakeOver(*entry, *special);
        section.Set(IntKey(id + level), entry);
    }
}

// ["subtract", "user/resources/minerals", "@cost"] stands for the record that names each of these.
Value ModifierFor(const Value& written) {
    const List* words = written.AsList();
    if (words == nullptr) return written;
    if (words->Count() < 3) throw JsonError("a modifier in short has a name, a place in the world and a value");
    const std::vector<std::string> place = Strings::Split((*words)[1].ToText(), '/');
    if (place.size() != 3) throw JsonError("\"" + (*words)[1].ToText() + "\" is no place in the world");
    const auto modifier = New<Dictionary>();
    if (words->Count() > 3) modifier->Set("if", (*words)[3]);
    modifier->Set("modifier", (*words)[0]);
    modifier->Set("class", place[0]);
    modifier->Set("object", place[1]);
    modifier->Set("name", place[2]);
    modifier->Set("value", (*words)[2]);
    return modifier;
}

// Lists of modifiers, however deep they stand.
Value ActionsFor(const Value& written) {
    if (const List* modifiers = written.AsList()) {
        const auto list = New<List>();
        for (const Value& modifier : *modifiers) list->Add(ModifierFor(modifier));
        return list;
    }
    if (written.AsDictionary() == nullptr) return written;
    const auto actions = New<Dictionary>();
    for (const auto& [key, value] : *written.AsDictionary()) actions->Set(key, ActionsFor(value));
    return actions;
}

// "constants" are written as key: value; the client wants a record of each.
Value SectionFor(std::string_view name, const Value& written) {
    if (written.AsDictionary() == nullptr) return written;
    if (name == "actions" || name == "quests") return ActionsFor(written);
    const auto section = New<Dictionary>();
    for (const auto& [key, value] : *written.AsDictionary()) {
        if (name == "constants")
            section->Set(key,
                         New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"value", value}}));
        else if (value.AsDictionary() != nullptr)
            ExpandLevels(key, *value.AsDictionary(), *section);
        else
            section->Set(key, value);
    }
    return section;
}

std::string ConfigPart(const std::string& path) {
    const auto sections = New<Dictionary>();
    const Ref<Dictionary> written = ReadTree(path);
    for (const auto& [name, value] : *written) {
        sections->Set(name, SectionFor(name, value));
    }
    const auto root = New<Dictionary>();
    root->Set("configs", sections);
    return Json::Write(root);
}

// "key = text", one a line; "\n" in a text begins a new line.
void ReadTexts(const std::string& path, std::string_view language, Dictionary& texts) {
    for (const std::string& line : Strings::Split(TextOf(path), '\n')) {
        const size_t sign = line.find('=');
        if (line.empty() || line.front() == '#' || sign == line.npos) continue;
        const std::string text = Strings::Replace(Strings::Trim(std::string_view(line).substr(sign + 1)), "\\n", "\n");
        const auto entry = New<Dictionary>();
        entry->Set(language, text);
        texts.Set(Strings::Trim(std::string_view(line).substr(0, sign)), entry);
    }
}

} // namespace

Ref<Dictionary> PracticeContent::Texts(const std::string& folder, const std::string& locale) {
    const auto texts = New<Dictionary>();
    const std::string language = Strings::Upper(locale);
    for (const std::string& read : {std::string("en"), locale})
        ReadTexts(folder + "/texts/" + read + ".txt", language, *texts);
    return texts;
}

PracticeContent::PracticeContent(std::string folder) : _folder(std::move(folder)) {
    if (!Refresh()) throw InvalidOperationError("There is no game content in " + _folder);
}

std::vector<PracticeContent::Source> PracticeContent::Look() const {
    std::vector<Source> sources;
    for (const char* part : {"config", "texts", "lua"}) {
        for (const Files::Entry& entry : Files::List(_folder + "/" + part)) {
            if (!entry.IsFolder && !entry.Path.ends_with(".md")) sources.push_back({entry.Path, entry.Written});
        }
    }
    std::ranges::sort(sources, {}, &Source::Path);
    return sources;
}

bool PracticeContent::Refresh() {
    std::vector<Source> sources = Look();
    if (sources == _sources) return false;
    _sources = std::move(sources);
    Pack();
    return true;
}

void PracticeContent::Pack() {
    const auto parts = New<Dictionary>(), locales = New<Dictionary>(), versions = New<Dictionary>();
    for (const Source& source : _sources) {
        const std::string name = NameOfFile(source.Path);
        const std::string folder = NameOfFile(std::filesystem::path(source.Path).parent_path());
        if (name == "new_player")
            _newWorld = ReadTree(source.Path);
        else if (folder == "config")
            parts->Set(name, Listed(ConfigPart(source.Path)));
        else if (folder == "texts")
            locales->Set(
                name, Listed(Json::Write(New<Dictionary>(
                          std::initializer_list<std::pair<std::string_view, Value>>{{"l10n", Texts(_folder, name)}}))));
        else // "lua_code", "client_lua", "global_config_lua"
            versions->Set(name, Listed(TextOf(source.Path)));
    }
    versions->Set("config_parts", parts);
    versions->Set("locales", locales);
    _versions = versions;
}

Ref<Dictionary> PracticeContent::Listed(std::string_view text) {
    const Bytes packed = Core::CryptoUtils::EncryptBytesToBytes_Aes(
        Gzip(BytesView(reinterpret_cast<const uint8_t*>(text.data()), text.size())),
        StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv"));
    const std::string md5 = Core::CryptoUtils::GetMd5FromBytes(packed);
    _downloads[md5] = packed; // former ones stay: somebody may be loading them
    return New<Dictionary>(
        std::initializer_list<std::pair<std::string_view, Value>>{{"config_url", "/configs/" + md5}, {"md5", md5}});
}

const Bytes* PracticeContent::Download(std::string_view md5) const {
    const auto found = _downloads.find(md5);
    return found == _downloads.end() ? nullptr : &found->second;
}

Ref<Dictionary> PracticeContent::NewWorld(int64_t now) const {
    // Read anew from its text: no player shares a table with another.
    return Json::Read(Strings::Replace(Json::Write(_newWorld), "\"now\"", std::to_string(now))).AsDictionary();
}

} // namespace orvanta
