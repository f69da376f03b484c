/*
 * Wraps a raw store client into typed reads and writes. A call goes out through the current
 * client, its errors pass through one translator, and the reply's text is decoded into the kind of
 * data that the caller named. An ApiException becomes a refusal with code and details, or a
 * version conflict when the details say so; errors of other types pass unchanged. The client may
 * be replaced while calls are running, so each call holds its own share of it.
 */
#include "net/Tavik.h"

#include "engine/base/Json.h"

namespace orvanta {

// Turns "42" into the number 42 for Int, but leaves it a text for Text. A missing value is none as
// Text and an error for the other kinds, which have nothing to parse.
static Value Decode(const std::optional<std::string>& text, TavikData type) {
    if (!text) {
        if (type == TavikData::Text) return {};
        throw ArgumentError("value", "The entry has no value");
    }
    switch (type) {
    case TavikData::Text:
        return *text;
    case TavikData::Int:
        return Json::Read(*text).ToInt();
    case TavikData::Float:
        return Json::Read(*text).ToFloat();
    case TavikData::Json:
        return Json::Read(*text);
    }
    return {};
}

static TavikKeyDataVersion ToTavikKeyDataVersion(const TavikKeyValuePair& entry, TavikData type) {
    return {entry.Key.value_or(""), Decode(entry.Value, type), entry.Version.value_or(0)};
}

// Leaves by an exception on every path. An empty body counts as an empty table with code 0; a body
// that is no JSON is logged, and the first error goes on as it came.
void Tavik::RethrowTypedException(Logger& logger, const ApiException& error) {
    Value body;
    std::string problem;
    if (!error.Response.empty() && !Json::TryRead(error.Response, body, &problem)) {
        logger.Write(LogLevel::Error, "Error deserializing tavik error response",
                     std::make_exception_ptr(JsonError(problem)));
        throw error;
    }
    const Ref<Dictionary> data = body.AsDictionary() ? Ref(body.AsDictionary()) : New<Dictionary>();
    const int32_t code = (*data)["code"].IsNone() ? 0 : (*data)["code"].ToInt();
    if (const List* details = (*data)["details"].AsList()) {
        for (const Value& detail : *details) {
            const Dictionary* members = detail.AsDictionary();
            // The type is compared by its ending, since a name with a prefix may stand before it.
            // The first fitting detail decides, and others are passed over.
            if (!members || !(*members)["@type"].ToText().ends_with("VersionMismatch")) continue;
            throw TavikVersionException(error.Message(), code, data, (*members)["current_version"].ToLong());
        }
    }
    throw TavikApiException(error.Message(), code, data);
}

// The client stays until its call has ended, also when another one takes its place.
template <class T>
Task<T> Tavik::Translated(Logger& logger, std::shared_ptr<ITavikServiceClient> client, Task<T> call) {
    try {
        co_return co_await call;
    } catch (const ApiException& error) {
        // This never returns, so the coroutine needs no result after it.
        RethrowTypedException(logger, error);
    }
}

Task<Tavik::Entry> Tavik::GetKey(std::string key, int32_t version, bool publicKey, CancellationToken token,
                                 TavikData type) {
    // NOT_FOUND among the gRPC status codes. A missing key is an ordinary answer here and becomes
    // none; other codes go on to the caller.
    static constexpr int32_t notFound = 5;
    Logger& logger = _logger;
    try {
        const auto reply =
            co_await Translated(logger, _client, _client->GetKeyAsync(std::move(key), version, publicKey, token));
        co_return reply ? Entry(ToTavikKeyDataVersion(*reply, type)) : std::nullopt;
    } catch (const TavikApiException& error) {
        if (error.Code != notFound) throw;
        logger.Write(LogLevel::Debug, "Key not found");
    }
    co_return std::nullopt;
}

Task<Tavik::Entry> Tavik::GetUpdatedKey(std::string key, int32_t version, bool publicKey, CancellationToken token,
                                        TavikData type) {
    const auto reply =
        co_await Translated(_logger, _client, _client->GetUpdatedKeyAsync(std::move(key), version, publicKey, token));
    // An entry without a value means that nothing is newer. It has to be sorted out before
    // decoding, which would raise for Int, Float or Json.
    co_return reply && reply->Value ? Entry(ToTavikKeyDataVersion(*reply, type)) : std::nullopt;
}

Task<Tavik::Entry> Tavik::CreateOrUpdateKey(std::string key, Value data, int32_t version, CancellationToken token,
                                            TavikData type) {
    // A text abc is stored without quotes, so reading it back as Json would fail; the type given
    // here only decodes the reply.
    Key written{data.AsText() ? *data.AsText() : Json::Write(data), version, {}};
    const auto reply = co_await Translated(_logger, _client,
                                           _client->CreateOrUpdateKeyAsync(std::move(key), std::move(written), token));
    co_return reply ? Entry(ToTavikKeyDataVersion(*reply, type)) : std::nullopt;
}

static Tavik::Entries EntriesOf(const ITavikServiceClient::Entries& reply, TavikData type) {
    Tavik::Entries entries;
    if (!reply) return entries;
    for (const TavikKeyValuePair& entry : *reply) entries.push_back(ToTavikKeyDataVersion(entry, type));
    return entries;
}

Task<Tavik::Entries> Tavik::ListKeys(std::string filter, bool withData, bool publicKey, CancellationToken token,
                                     TavikData type) {
    const auto reply =
        co_await Translated(_logger, _client, _client->ListKeysAsync(std::move(filter), withData, publicKey, token));
    // Without data the entries come without values, and decoding those as Int would raise. As Text
    // they simply hold none beside their key and version.
    co_return EntriesOf(reply, withData ? type : TavikData::Text);
}

Task<Tavik::Entries> Tavik::ListUpdatedKeys(std::vector<TavikKeyValuePair> held, CancellationToken token,
                                            TavikData type) {
    const auto reply = co_await Translated(_logger, _client, _client->ListUpdatedKeysAsync(std::move(held), token));
    co_return EntriesOf(reply, type);
}

} // namespace orvanta
