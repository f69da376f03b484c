/*
 * Turns a short key and its value into a full record by filling a pattern read from
 * short_forms.json. Expand looks the key up in a cached table, and Fill then walks the pattern
 * recursively, handing each text to FillText, which puts the value in place of "$".
 */
#include "engine/scene/ShortForms.h"

#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

const Dictionary* Table() {
    static Value& table = *new Value;
    static std::string& folder = *new std::string;
    // The table is kept for as long as the asset folder stays the same. One that is still None, as
    // after an empty text, is looked for again at the next call.
    if (!table.IsNone() && folder == AssetStore::Folder()) return table.AsDictionary();
    folder = AssetStore::Folder();
    table = {};
    const std::string text = AssetStore::TopFile("short_forms.json");
    std::string error;
    if (!text.empty() && !Json::TryRead(text, table, &error))
        Log::Write(LogKind::Error, nullptr, "short_forms.json: {0}", error);
    return table.AsDictionary();
}

const Value& Element(const Value& given, int32_t index) {
    const List* list = given.AsList();
    if (!list || index >= list->Count()) throw FormatError(Format("expected a list of at least {0}", index + 1));
    return (*list)[index];
}

// "$" is the value and "$1" its second element, "-$1" the opposite number. In a longer text they are spelt out.
Value FillText(const std::string& pattern, const Value& given) {
    const size_t at = pattern.find('$');
    if (at == std::string::npos) return pattern;
    // The index is a single digit, so "$12" means element 1 followed by the text "2".
    const bool hasIndex = at + 1 < pattern.size() && std::isdigit(uint8_t(pattern[at + 1]));
    const Value& value = hasIndex ? Element(given, pattern[at + 1] - '0') : given;
    const std::string before = pattern.substr(0, at), after = pattern.substr(at + (hasIndex ? 2 : 1));
    // A lone "$" hands the value on with its own kind, so a number stays a number. None replaces
    // even a longer text as a whole.
    if (value.IsNone() || (before.empty() && after.empty())) return value;
    // With [3, 5] given, "-$1" becomes -5.
    if (before == "-" && after.empty()) return -value.ToFloat();
    if (!value.AsText()) throw FormatError("expected a text");
    return before + *value.AsText() + after;
}

Value Fill(const Value& pattern, const Value& given) {
    if (const std::string* text = pattern.AsText()) return FillText(*text, given);
    if (const List* list = pattern.AsList()) {
        const Ref<List> filled = New<List>();
        for (const Value& element : *list) filled->Add(Fill(element, given));
        return filled;
    }
    const Dictionary* record = pattern.AsDictionary();
    if (!record) return pattern;
    const Ref<Dictionary> filled = New<Dictionary>();
    // Keys are filled as well as values, so a pattern can take the name of a field from the given
    // value.
    for (const auto& [key, value] : *record) filled->Set(FillText(key, given).ToText(), Fill(value, given));
    return filled;
}

} // namespace

Ref<Dictionary> ShortForms::Expand(std::string_view key, const Value& value) {
    const Dictionary* table = Table();
    const Value* pattern = table ? table->Find(key) : nullptr;
    if (!pattern || !pattern->AsDictionary()) throw FormatError(Format("short_forms.json has no \"{0}\"", key));
    return Ref<Dictionary>(Fill(*pattern, value).AsDictionary());
}

} // namespace orvanta
