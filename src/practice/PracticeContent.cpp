/*
 * Reads the game's content, packs it into downloads named by their checksums, and notices when
 * files or the week have changed. Refresh compares what Look finds with the last time and, if
 * anything differs, reads the situations and has OfWeek build a new edition, whose texts, scripts
 * and parts of the configuration each go through Listed. That edition becomes the latest, but
 * Config, Versions and NewWorld keep to the present one until GoBy is called. Downloads of former
 * editions stay available.
 */
#include "practice/PracticeContent.h"

#include "core/io/CoreCryptoUtils.h"
#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Compression.h"
#include "engine/scene/Files.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeConfig.h"
#include "practice/PracticeFiles.h"
#include "practice/worlds/WorldMaker.h"

namespace orvanta {
namespace {

using rules::Record;

std::string NameOfFile(const std::string& path) {
    return std::filesystem::path(path).stem().string();
}

// "key = text", one a line; "\n" in a text begins a new line.
void ReadTexts(const std::string& path, std::string_view language, Dictionary& texts) {
    for (const std::string& line : Strings::Split(PracticeFiles::Text(path), '\n')) {
        // Only the first sign divides the line, so a text may contain others.
        const size_t sign = line.find('=');
        if (line.empty() || line.front() == '#' || sign == line.npos) continue;
        // Trimmed before "\n" is replaced, so that a line break written at either end of a text
        // survives.
        const std::string text = Strings::Replace(Strings::Trim(std::string_view(line).substr(sign + 1)), "\\n", "\n");
        const auto entry = New<Dictionary>();
        entry->Set(language, text);
        // Replaces the whole entry of a key that was read before, so the last file read wins.
        texts.Set(Strings::Trim(std::string_view(line).substr(0, sign)), entry);
    }
}

} // namespace

std::vector<std::string> PracticeContent::Languages(const std::string& folder) {
    std::vector<std::string> languages;
    for (const Files::Entry& entry : Files::List(folder + "/texts"))
        if (entry.Path.ends_with(".txt")) languages.push_back(NameOfFile(entry.Path));
    // False sorts before true, so "en" comes first and the others follow by name.
    std::ranges::sort(languages, {}, [](const std::string& name) { return std::pair(name != "en", name); });
    return languages;
}

Ref<Dictionary> PracticeContent::Texts(const std::string& folder, const std::string& locale) {
    const auto texts = New<Dictionary>();
    const std::string language = Strings::Upper(locale);
    // English is read first, under the wanted language's code, and the language's own texts then
    // replace what they can. For "en" the second round changes nothing.
    for (const std::string& read : {std::string("en"), locale}) {
        for (const std::string& path : TextFiles(folder, read)) ReadTexts(path, language, *texts);
    }
    // Each language tells its own name, and the others show it as it stands.
    for (const std::string& other : Languages(folder)) {
        // Read into a table of its own, so that nothing but the name, such as "lang_de", gets from
        // the other language into these texts.
        const auto itsOwn = New<Dictionary>();
        ReadTexts(folder + "/texts/" + other + ".txt", language, *itsOwn);
        const std::string key = "lang_" + other;
        if (const Value* name = itsOwn->Find(key)) texts->Set(key, *name);
    }
    return texts;
}

std::string PracticeContent::Say(const std::string& key, const std::string& locale) const {
    // The languages are those of the present edition, but the texts are read from the files at
    // each call. A key without a text is returned itself.
    const std::string language = FindPath(Versions().get(), {"locales", locale}) ? locale : "en";
    const Ref<Dictionary> texts = Texts(_folder, language);
    const Value* text = FindPath(texts.get(), {key, Strings::Upper(language)});
    return text ? text->ToText() : key;
}

std::vector<std::string> PracticeContent::TextFiles(const std::string& folder, const std::string& locale) {
    std::vector<std::string> paths = PracticeFiles::Below(folder + "/texts/" + locale, ".txt");
    // The language's main file comes first, so files in its folder can replace what it says.
    paths.insert(paths.begin(), folder + "/texts/" + locale + ".txt");
    return paths;
}

// Each file stays a chunk of its own, so that an error names the file and the line.
std::string PracticeContent::Scripts(const std::string& folder) {
    std::vector<std::string> paths = PracticeFiles::Below(folder, ".lua");
    // Files named "common" run before the others, which keep their order among themselves.
    std::ranges::stable_partition(paths, [](const std::string& path) { return NameOfFile(path) == "common"; });
    std::string code = "-- " + NameOfFile(folder) + "\n";
    for (const std::string& path : paths) {
        code += "assert(load([=====[\n" + PracticeFiles::Text(path) + "]=====], \"=" + path.substr(folder.size() + 1) +
                "\"))();\n";
    }
    return code;
}

PracticeContent::PracticeContent(std::string folder, std::string situation, int64_t now)
    : _folder(std::move(folder))
    , _situation(std::move(situation)) {
    if (!Refresh(now)) throw InvalidOperationError("There is no game content in " + _folder);
    if (!_played->Recipe().Contains("center"))
        throw ArgumentError("situation", "\"" + _situation + "\" is only a part of others, and has no base to play in");
    // Nothing is present before this; later on, Refresh changes only the latest edition, and the
    // caller decides when to go by it.
    GoBy(_latest);
}

std::vector<PracticeContent::Source> PracticeContent::Look() const {
    std::vector<Source> sources;
    for (const char* part : {"config", "texts", "lua", "situations"}) {
        for (const std::string& path : PracticeFiles::Below(_folder + "/" + part, "")) {
            // With an error code, a file that vanishes after it was listed does not throw here.
            std::error_code gone;
            if (!path.ends_with(".md")) sources.push_back({path, std::filesystem::last_write_time(path, gone)});
        }
    }
    return sources;
}

bool PracticeContent::Refresh(int64_t now) {
    std::vector<Source> sources = Look();
    const int64_t week = PracticeConfig::StartOfWeek(now);
    if (sources == _sources && week == _latest.Week) return false;
    // Noted before anything is read: content that throws is not read again until a file or the
    // week changes.
    _sources = std::move(sources);
    _latest.Week = week;
    // Must come before OfWeek, which takes the variant of the configuration from this situation's
    // recipe.
    _played = Situation(_folder, _situation);
    _computerPlayers = Situation::OfComputerPlayers(_folder);
    _latest = OfWeek(week);
    return true;
}

PracticeEdition PracticeContent::OfWeek(int64_t week) {
    const PracticeConfig config(_folder + "/config", _played->Recipe()["config"].AsDictionary(), week);
    for (const std::string& place : config.Conflicts())
        zoLog::Error("PracticeContent", "Another file has said something else before " + place);
    // These are the configuration's own sections and no copy, so the languages added below reach
    // the client too. They have to be in before PartsOf divides the sections.
    const Ref<Dictionary>& sections = config.Sections();
    const auto locales = New<Dictionary>(), versions = New<Dictionary>();
    const auto languages = New<List>();
    const auto names = New<Dictionary>();
    for (const std::string& name : Languages(_folder)) {
        locales->Set(name, Listed(Json::Write(Record({{"l10n", Texts(_folder, name)}}))));
        languages->Add(name);
        names->Set(name, name);
    }
    (*sections)["constants"].AsDictionary()->Set("supported_languages", Record({{"value", languages}}));
    sections->Set("locales_map", names);
    for (const char* name : {"lua_code", "client_lua"}) versions->Set(name, Listed(Scripts(_folder + "/lua/" + name)));
    const auto parts = New<Dictionary>();
    const Ref<Dictionary> contents = PartsOf(*sections);
    for (const auto& [name, part] : *contents) parts->Set(name, Listed(Json::Write(Record({{"configs", part}}))));
    versions->Set("config_parts", parts);
    versions->Set("locales", locales);
    return {week, versions, sections};
}

Ref<Dictionary> PracticeContent::PartsOf(const Dictionary& config) {
    const Ref<Dictionary> rest = config.Copy(), parts = New<Dictionary>();
    for (const char* name : {"items", "units", "actions"}) {
        // Sections without a part of their own stay in the copy and become "game": items, units
        // and quests make the parts "items", "units" and "game", the last with the quests.
        if (rest->Remove(name)) parts->Set(name, Record({{name, config[name]}}));
    }
    parts->Set("game", rest);
    return parts;
}

Bytes PracticeContent::Packed(std::string_view text) {
    // Compressed first, since encrypted bytes hardly compress.
    return Core::CryptoUtils::EncryptBytesToBytes_Aes(
        Gzip(BytesView(reinterpret_cast<const uint8_t*>(text.data()), text.size())),
        StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv"));
}

Ref<Dictionary> PracticeContent::Listed(std::string_view text) {
    const Bytes packed = Packed(text);
    // The checksum is that of the packed bytes, as they are downloaded. It is also the address, so
    // a changed text gets a new one.
    const std::string md5 = Core::CryptoUtils::GetMd5FromBytes(packed);
    // Former ones stay, as somebody may be loading them.
    _downloads[md5] = packed;
    return Record({{"config_url", "/configs/" + md5}, {"md5", md5}});
}

const Bytes* PracticeContent::Download(std::string_view md5) const {
    // Null for an unknown checksum. The pointer leads into the map, where adding other downloads
    // does not move it.
    const auto found = _downloads.find(md5);
    return found == _downloads.end() ? nullptr : &found->second;
}

Ref<Dictionary> PracticeContent::NewWorld(int64_t now) const {
    // The world follows the present edition, even if a later one has been read already.
    return WorldMaker::Make(*Config(), *_played, now);
}

} // namespace orvanta
