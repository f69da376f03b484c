/*
 * Carries out the typed calls of Tavik on values whose type is known only as a TavikForm. Each
 * method starts a call on the current client, awaits it through Translated, which turns a refusal
 * into a typed exception, and decodes the answer by the form. The client is shared with the calls
 * under way, so it can be replaced between calls.
 */
#include "net/storage/Tavik.h"

#include "engine/base/text/Json.h"
#include "net/storage/TavikServiceClient.h"

namespace orvanta {

// A missing text is a legitimate none for the Text form only; the other forms have nothing to
// parse and raise. The text "5" stays text as Text and becomes the number 5 as Int.
static Value Decode(const std::optional<std::string>& text, TavikForm form) {
    if (form == TavikForm::Text) return text ? Value(*text) : Value();
    if (!text) throw ArgumentError("value", "The entry has no value");
    const Value value = Json::Read(*text);
    if (form == TavikForm::Int) return value.ToInt();
    if (form == TavikForm::Float) return value.ToFloat();
    return value;
}

static TavikEntry ToTavikEntry(const TavikKeyValuePair& entry, TavikForm form) {
    return {entry.Key.value_or(""), Decode(entry.Value, form), entry.Version.value_or(0)};
}

// Gives the refusal its type; returns when its body can't be read.
static void RethrowTypedException(Logger& logger, const ApiException& error) {
    ErrorData data;
    try {
        // A body that reads as no record gives an empty ErrorData, so the refusal still gets its
        // type, with code 0.
        data = Json::ReadRecord<ErrorData>(error.Response).value_or(ErrorData());
    } catch (const JsonError&) {
        logger.Write(LogLevel::Error, "Error deserializing tavik error response", std::current_exception());
        return;
    }
    for (const Ref<Dictionary>& detail : data.Details) {
        // Only the end of the type is compared, so a prefix before the name doesn't matter. The
        // first match decides.
        if (!detail || !(*detail)["@type"].ToText().ends_with("VersionMismatch")) continue;
        throw TavikVersionException(error.Message(), data, (*detail)["current_version"].ToLong());
    }
    throw TavikApiException(error.Message(), std::move(data));
}

// The client stays until its call has ended, also when another one takes its place.
template <class T>
static Task<T> Translated(Logger& logger, std::shared_ptr<ITavikServiceClient> client, Task<T> call) {
    try {
        co_return co_await call;
    } catch (const ApiException& error) {
        RethrowTypedException(logger, error);
        // Reached when the body couldn't be read. The JsonError's handler has ended by then, so
        // this rethrows the ApiException itself.
        throw;
    }
}

Task<std::optional<TavikEntry>> Tavik::Get(std::string key, int32_t version, bool publicKey, CancellationToken token,
                                           TavikForm form) {
    // Taken before the await, so that the handler below needs nothing from this object once the
    // call has ended.
    Logger& logger = _logger;
    try {
        const auto call = _client->GetKeyAsync(std::move(key), version, publicKey, std::move(token));
        co_return ToTavikEntry(co_await Translated(logger, _client, call), form);
    } catch (const TavikApiException& error) {
        // Only NotFound, 5 by its position in the enum, becomes none. Other refusals go on to the
        // caller.
        if (error.ErrorData.Code != static_cast<int32_t>(TavikGrpcStatusCode::NotFound)) throw;
        logger.Write(LogLevel::Debug, "Key not found");
    }
    co_return std::nullopt;
}

Task<std::optional<TavikEntry>> Tavik::GetUpdated(std::string key, int32_t version, bool publicKey,
                                                  CancellationToken token, TavikForm form) {
    const auto call = _client->GetUpdatedKeyAsync(std::move(key), version, publicKey, std::move(token));
    const TavikKeyValuePair entry = co_await Translated(_logger, _client, call);
    // Must come before the decoding: no value means that the caller's version is current, and
    // Decode would raise on it for the number and JSON forms.
    if (!entry.Value) co_return std::nullopt;
    co_return ToTavikEntry(entry, form);
}

Task<std::optional<TavikEntry>> Tavik::Write(TavikEntry entry, CancellationToken token, TavikForm form) {
    // The third field, PublicKey, stays none. The version is the one that the writer expects, and
    // the entry returned carries the store's.
    Key key{{}, entry.Version, {}};
    if (form != TavikForm::Text) {
        key.Value = Json::Write(entry.Data);
    } else if (!entry.Data.IsNone()) {
        key.Value = entry.Data.ToText();
    }
    const auto call = _client->CreateOrUpdateKeyAsync(std::move(entry.Key), std::move(key), std::move(token));
    co_return ToTavikEntry(co_await Translated(_logger, _client, call), form);
}

static std::vector<TavikEntry> EntriesOf(const TavikListKeysReply& reply, bool withData, TavikForm form) {
    std::vector<TavikEntry> entries;
    for (const TavikKeyValuePair& entry : reply.Keys.value_or(std::vector<TavikKeyValuePair>())) {
        // A listing without data has no values to parse. Reading such an entry as Text gives none,
        // where Int would raise. With withData, a missing value does raise for the forms other
        // than Text.
        const bool isEmpty = !withData && !entry.Value;
        entries.push_back(ToTavikEntry(entry, isEmpty ? TavikForm::Text : form));
    }
    return entries;
}

Task<std::vector<TavikEntry>> Tavik::List(std::string filter, bool withData, bool publicKey, CancellationToken token,
                                          TavikForm form) {
    const auto call = _client->ListKeysAsync(std::move(filter), withData, publicKey, std::move(token));
    co_return EntriesOf(co_await Translated(_logger, _client, call), withData, form);
}

Task<std::vector<TavikEntry>> Tavik::ListUpdated(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                                 TavikForm form) {
    const auto call = _client->ListUpdatedKeysAsync({std::move(held)}, std::move(token));
    // Passes true for withData, so each entry is decoded strictly by the form.
    co_return EntriesOf(co_await Translated(_logger, _client, call), true, form);
}

} // namespace orvanta
