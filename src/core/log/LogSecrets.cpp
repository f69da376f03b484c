/*
 * Turns a value tree into JSON for the log with its secrets replaced by stars. It works in two
 * passes: SecretValuesOf gathers the texts that stand under secret names, then MaskedTree builds a
 * masked copy, hiding members by name and the gathered texts wherever they recur. IsSecret decides
 * on names for both passes, so a new name added there takes effect in both.
 */
#include "core/log/LogSecrets.h"

#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

static constexpr std::string_view Mask = "***";

bool LogSecrets::IsSecret(std::string_view key) {
    const std::string name = Strings::Lower(key);
    // These must match the whole name. As fragments they would hit too much: "sig" is also in
    // "design", and "hash" in "hashtag".
    constexpr std::string_view whole[] = {"authorization", "cookie",         "set-cookie", "access_key",
                                          "api_key",       "private_key",    "session_id", "sessionid",
                                          "sessionticket", "session_ticket", "sig",        "signature",
                                          "user_id", // with which a player signs in
                                          "userid",        "user_uid",
                                          "hash",          // what signs him in at his portal
                                          "web_data",      // where a browser gets its pushes
                                          "squad_invite"}; // the right to join
    if (std::ranges::find(whole, name) != std::end(whole)) {
        return true;
    }
    // These match anywhere in the name, so "mail_token" is secret, and so is "token_count".
    constexpr std::string_view parts[] = {"token", "password", "passwd", "secret", "credential"};
    return std::ranges::any_of(parts, [&](std::string_view part) { return name.find(part) != std::string::npos; });
}

std::string LogSecrets::Hinted(std::string_view secret) {
    // Shows at most a quarter of the secret and no more than four characters: 16 or more give
    // four, 8 give two, and fewer than 4 give the stars alone.
    return "***" + std::string(secret.substr(secret.size() - std::min<size_t>(4, secret.size() / 4)));
}

// The flag is handed down, so texts at any depth below a secret name are gathered, including those
// in lists or under harmless names.
static void CollectSecrets(const Value& tree, bool secret, std::vector<std::string>& values) {
    if (const Dictionary* dictionary = tree.AsDictionary()) {
        for (const auto& [key, value] : *dictionary) {
            CollectSecrets(value, secret || LogSecrets::IsSecret(key), values);
        }
    } else if (const List* list = tree.AsList()) {
        for (const Value& value : *list) {
            CollectSecrets(value, secret, values);
        }
    } else if (const std::string* text = tree.AsText(); secret && text != nullptr && text->size() >= 4) {
        values.push_back(*text);
    }
}

std::vector<std::string> LogSecrets::SecretValuesOf(const Value& tree) {
    std::vector<std::string> values;
    CollectSecrets(tree, false, values);
    return values;
}

std::string LogSecrets::Masked(std::string_view text, std::span<const std::string> secretValues) {
    std::string masked(text);
    for (const std::string& secret : secretValues) {
        masked = Strings::Replace(masked, secret, Mask);
    }
    return masked;
}

// The tree passed in stays unchanged: dictionaries and lists are built anew, texts are masked, and
// other values are returned as they are.
static Value MaskedTree(const Value& tree, std::span<const std::string> secretValues) {
    if (const Dictionary* dictionary = tree.AsDictionary()) {
        auto copy = New<Dictionary>();
        for (const auto& [key, value] : *dictionary) {
            // A secret may also stand as a key, as push tokens do in the world.
            const std::string name = LogSecrets::Masked(key, secretValues);
            // Judged by the original key, since the masked one may no longer tell. A none value
            // stays visible, so the log shows that nothing was set.
            const bool hidden = LogSecrets::IsSecret(key) && !value.IsNone();
            // A hidden member loses its whole subtree, whatever its kind.
            copy->Set(name, hidden ? Value(Mask) : MaskedTree(value, secretValues));
        }
        return copy;
    }
    if (const List* list = tree.AsList()) {
        auto copy = New<List>();
        for (const Value& value : *list) {
            copy->Add(MaskedTree(value, secretValues));
        }
        return copy;
    }
    const std::string* text = tree.AsText();
    return text != nullptr ? Value(LogSecrets::Masked(*text, secretValues)) : tree;
}

// For callers that bring the values themselves, for instance when a secret was found in another
// tree than the one being logged.
std::string LogSecrets::ToLogText(const Value& tree, std::span<const std::string> secretValues) {
    return Json::Write(MaskedTree(tree, secretValues));
}

std::string LogSecrets::ToLogText(const Value& tree) {
    // The whole tree is searched before masking starts, because a copy of a secret may stand ahead
    // of the member that names it.
    return ToLogText(tree, SecretValuesOf(tree));
}

} // namespace orvanta
