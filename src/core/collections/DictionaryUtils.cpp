/*
 * Reads typed values from dictionaries by key, and merges, flattens, copies and writes
 * dictionaries. Lookups from a pointer go through Stored, which accepts null, so a missing section
 * is treated like a missing key and the result of GetSection can be passed straight to the
 * readers. An absent key is silent, while a value that is no whole number or boolean where one is
 * asked for is reported through LogMisfit. JSON failures are logged and answered with an empty
 * result.
 */
#include "core/collections/DictionaryUtils.h"

#include "core/collections/ObjectCopy.h"
#include "core/log/Misfits.h"
#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"

namespace orvanta {

static const Value* Stored(const Dictionary* dictionary, std::string_view key) {
    return dictionary != nullptr ? dictionary->Find(key) : nullptr;
}

static void LogMisfit(std::string_view key, std::string_view expected, const Value& value) {
    LogMisfit(key, Format("{0} found instead of {1}", value.TypeName(), expected));
}

int32_t DictionaryUtils::GetIntOrDefault(const Dictionary* dictionary, std::string_view key, int32_t defaultValue) {
    return GetIntOrNull(dictionary, key).value_or(defaultValue);
}

std::optional<int32_t> DictionaryUtils::GetIntOrNull(const Dictionary* dictionary, std::string_view key) {
    const Value* found = Stored(dictionary, key);
    if (found == nullptr) return std::nullopt;
    // ToInt reports failure by throwing, unlike AsInt in TryGetIntValue, so the error is turned
    // into a log entry and nullopt here; GetIntOrDefault then gives its default.
    try {
        return found->ToInt();
    } catch (const ConversionError& error) {
        LogMisfit(key, error.Message());
        return std::nullopt;
    }
}

bool DictionaryUtils::TryGetIntValue(const Dictionary* dictionary, std::string_view key, int32_t& value) {
    const Value* found = Stored(dictionary, key);
    const std::optional<int32_t> number = found != nullptr ? found->AsInt() : std::nullopt;
    if (found != nullptr && !number) LogMisfit(key, "a whole number", *found);
    // On failure the caller's variable is overwritten with 0, so a default placed there beforehand
    // is lost.
    value = number.value_or(0);
    return number.has_value();
}

bool DictionaryUtils::GetBoolOrDefault(const Dictionary* dictionary, std::string_view key, bool defaultValue) {
    const Value* found = Stored(dictionary, key);
    if (found != nullptr && !found->AsBool()) LogMisfit(key, "true or false", *found);
    // A stored false is a real answer; the default is used when the key is absent or holds no
    // boolean.
    return found != nullptr ? found->AsBool().value_or(defaultValue) : defaultValue;
}

float DictionaryUtils::GetFloatOrDefault(const Dictionary* dictionary, std::string_view key, float defaultValue) {
    const Value* found = Stored(dictionary, key);
    // Unlike whole numbers and booleans, a misfit here gives the default without a log.
    return found != nullptr ? found->AsFloat().value_or(defaultValue) : defaultValue;
}

std::string DictionaryUtils::GetStringOrDefault(const Dictionary* dictionary, std::string_view key,
                                                std::string_view defaultValue) {
    return GetStringOrNull(dictionary, key).value_or(std::string(defaultValue));
}

std::optional<std::string> DictionaryUtils::GetStringOrNull(const Dictionary* dictionary, std::string_view key) {
    const Value* found = Stored(dictionary, key);
    const std::string* text = found != nullptr ? found->AsText() : nullptr;
    // Text isn't made from other kinds: a stored 5 gives nullopt, not "5", and GetStringOrDefault
    // then gives its default.
    return text != nullptr ? std::optional(*text) : std::nullopt;
}

std::vector<std::string> DictionaryUtils::GetListOrEmpty(const Dictionary* dictionary, std::string_view key) {
    std::vector<std::string> texts;
    const Value* found = Stored(dictionary, key);
    const List* list = found != nullptr ? found->AsListOf(ValueKind::Text) : nullptr;
    if (list == nullptr) return texts;
    // AsText is used unchecked because AsListOf was asked for a list of texts; other values have
    // ended above with an empty list.
    for (const Value& text : *list) texts.push_back(*text.AsText());
    return texts;
}

Dictionary* DictionaryUtils::GetSection(Dictionary* dictionary, std::initializer_list<std::string_view> keys) {
    for (std::string_view key : keys) {
        const Value* found = Stored(dictionary, key);
        // A step that finds no dictionary leaves null, and the remaining keys run through to null.
        // Without keys the given dictionary itself comes back.
        dictionary = found != nullptr ? found->AsDictionary() : nullptr;
    }
    return dictionary;
}

int32_t DictionaryUtils::Get(const Dictionary& world, std::string_view p1, std::string_view p2, std::string_view p3) {
    const Dictionary* section = world[p1].AsDictionary();
    return section != nullptr ? Get(*section, p2, p3) : 0;
}

int32_t DictionaryUtils::Get(const Dictionary& world, std::string_view p1, std::string_view p2) {
    int32_t value = 0;
    // Takes a null section too, so 0 may mean a missing path, a misfit or a stored 0.
    TryGetIntValue(world[p1].AsDictionary(), p2, value);
    return value;
}

Ref<Dictionary> DictionaryUtils::Clone(const Dictionary* dictionary) {
    return ObjectCopy::DeepCloneViaJson(dictionary);
}

std::string DictionaryUtils::ToZoJson(const Value& value) {
    try {
        return Json::Write(value, {.SkipNone = true});
    } catch (...) {
        zoLog::Error("DictionaryUtils", "Failed to serialize object of type " + std::string(value.TypeName()),
                     std::current_exception());
        return {};
    }
}

namespace Extensions {

void DictionaryUtils::DeepMerge(Dictionary& target, const Dictionary& source) {
    for (const auto& [key, value] : source) {
        const Value* own = target.Find(key);
        if (own == nullptr) {
            target.Set(key, value);
        } else if (Dictionary* ownMap = own->AsDictionary(); ownMap != nullptr && value.AsDictionary() != nullptr) {
            // Works on the dictionary inside target itself, so nothing has to be set back.
            DeepMerge(*ownMap, *value.AsDictionary());
        }
    }
}

OrderedMap<std::string, std::string> DictionaryUtils::ToDictionaryStringString(const Dictionary& map) {
    OrderedMap<std::string, std::string> texts;
    for (const auto& [key, value] : map) {
        if (!value.IsNone()) {
            // A key with none gets no entry, so it later looks the same as an absent key.
            texts.Set(key, value.ToText());
        }
    }
    return texts;
}

std::optional<OrderedMap<std::string, std::string>>
DictionaryUtils::ParseToDictionaryStringString(std::string_view json) {
    try {
        const Value tree = Json::Read(json);
        if (tree.IsNone()) {
            return std::nullopt;
        }
        if (tree.AsDictionary() == nullptr) {
            // Goes to the catch below, so callers see nullopt for a wrong root, just as for a null
            // or broken text.
            throw JsonError("a JSON object was expected, not a " + std::string(tree.TypeName()));
        }
        return ToDictionaryStringString(*tree.AsDictionary());
    } catch (...) {
        zoLog::Error(std::current_exception());
        return std::nullopt;
    }
}

} // namespace Extensions
} // namespace orvanta
