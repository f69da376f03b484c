/*
 * Turns the store's operations into HTTP requests and the answers back into entries. The GET
 * operations go through Get, which writes their options into the query; the others hand a JSON
 * body to Send. Both ways end in Send, the one place that uses the HTTP client and judges the
 * answer. It returns a JSON object from a 200 response or raises, so the readers after it look
 * only at members. An option without a value becomes none and is left out of the request.
 */
#include "net/TavikServiceClient.h"

#include "engine/base/Json.h"
#include "engine/base/Uri.h"

namespace orvanta {

ITavikServiceClient::~ITavikServiceClient() = default;

// Only the first 512 bytes of the body go into the message, so that a long error page doesn't
// flood a log; a shorter body is quoted whole.
static std::string Describe(std::string_view message, int32_t statusCode, std::string_view response) {
    static constexpr size_t quoted = 512;
    return std::string(message) + "\n\nStatus: " + std::to_string(statusCode) + "\nResponse: \n" +
           std::string(response.substr(0, quoted));
}

// The base is built first, so Describe reads the response before it is moved into the member,
// which keeps the whole body.
ApiException::ApiException(std::string_view message, int32_t statusCode, std::string response, std::exception_ptr inner)
    : Error(Describe(message, statusCode, response), std::move(inner))
    , StatusCode(statusCode)
    , Response(std::move(response)) {}

// An empty optional becomes none, which Get skips and Send leaves out of the JSON. The server can
// thus tell "not given" from false or 0.
template <class T> static Value ValueOf(const std::optional<T>& value) {
    return value ? Value(*value) : Value();
}

static Value Write(const TavikKeyValuePair& entry) {
    return New<Dictionary>(
        std::initializer_list<std::pair<std::string_view, Value>>{{"key", ValueOf(entry.Key)},
                                                                  {"value", ValueOf(entry.Value)},
                                                                  {"version", ValueOf(entry.Version)},
                                                                  {"publicKey", ValueOf(entry.PublicKey)}});
}

// A member that is none leaves its field empty, so an entry without a version stays distinct from
// one with version 0.
static TavikKeyValuePair ReadEntry(const Dictionary& data) {
    const auto text = [&](std::string_view name) {
        return data[name].IsNone() ? std::nullopt : std::optional(data[name].ToText());
    };
    TavikKeyValuePair entry{text("key"), text("value"), {}, {}};
    if (!data["version"].IsNone()) entry.Version = data["version"].ToInt();
    if (!data["publicKey"].IsNone()) entry.PublicKey = data["publicKey"].ToBool();
    return entry;
}

// Gives none when "keys" is not a list, but an empty vector when the list is there and has nothing
// in it. Callers can tell the two apart.
static ITavikServiceClient::Entries ReadEntries(const Dictionary& data) {
    const List* keys = data["keys"].AsList();
    if (!keys) return {};
    std::vector<TavikKeyValuePair> entries;
    for (const Value& key : *keys) {
        // Elements that are not objects are skipped, so the result can be shorter than the list.
        if (const Dictionary* entry = key.AsDictionary()) entries.push_back(ReadEntry(*entry));
    }
    return entries;
}

Task<Ref<Dictionary>> TavikServiceClient::Get(std::string path, Parameters query, CancellationToken token) const {
    // The first parameter written takes '?' and those after it '&': version 3 with publicKey true
    // gives "?version=3&publicKey=true", and without a version just "?publicKey=true".
    char separator = '?';
    for (const auto& [name, value] : query) {
        if (value.IsNone()) continue;
        // Booleans are spelled out here as the lower-case words; everything else uses its own text
        // form.
        const std::string text = value.AsBool() ? (*value.AsBool() ? "true" : "false") : value.ToText();
        path += std::exchange(separator, '&') + std::string(name) + "=" + Uri::Escape(text);
    }
    return Send("GET", std::move(path), nullptr, std::move(token));
}

Task<Ref<Dictionary>> TavikServiceClient::Send(std::string method, std::string path, Ref<Dictionary> body,
                                               CancellationToken token) const {
    HttpRequestMessage request;
    request.Method = std::move(method);
    // Slashes at the end of the base are cut because each path begins with one: "host//" and
    // "/v1/key/a" give "host/v1/key/a".
    request.RequestUri = BaseUrl.substr(0, BaseUrl.find_last_not_of('/') + 1) + path;
    request.Headers = {{"Accept", {"application/json"}}};
    // Null means a request without content. An empty dictionary is still a body.
    if (body) {
        const std::string text = Json::Write(Value(body), {.SkipNone = true});
        request.Content = HttpMessageContent{"application/json", Bytes(text.begin(), text.end())};
    }
    const auto client = _httpClient; // the holder may replace this object meanwhile
    const HttpResponseMessage response = co_await client->SendAsync(std::move(request), std::move(token));
    const std::string text = response.Content ? response.Content->Text() : "";
    Value answer;
    std::string problem;
    // The body is parsed before the status is looked at, so an error page that is not JSON raises
    // this message, with the status still in the exception. Empty text is not parsed and leaves
    // the answer none, which the next check refuses.
    if (!text.empty() && !Json::TryRead(text, answer, &problem)) {
        throw ApiException("Could not deserialize the response body string.", response.StatusCode, text,
                           std::make_exception_ptr(JsonError(problem)));
    }
    if (!answer.AsDictionary()) {
        throw ApiException("Response was null which was not expected.", response.StatusCode, text);
    }
    // Only 200 counts as success; another status raises even when its body is a proper object.
    if (response.StatusCode != 200) {
        throw ApiException("An unexpected error response.", response.StatusCode, text);
    }
    co_return Ref(answer.AsDictionary());
}

// The answer itself is the entry, not a member of it. What Send raises passes through to whoever
// awaits this task.
static Task<ITavikServiceClient::Entry> EntryOf(Task<Ref<Dictionary>> answer) {
    co_return ReadEntry(*co_await answer);
}

static Task<ITavikServiceClient::Entries> EntriesOf(Task<Ref<Dictionary>> answer) {
    co_return ReadEntries(*co_await answer);
}

static Ref<Dictionary> Body(std::initializer_list<std::pair<std::string_view, Value>> members) {
    return New<Dictionary>(members);
}

// The name travels in the path alone; the body holds what is to be stored under it.
Task<ITavikServiceClient::Entry> TavikServiceClient::CreateOrUpdateKeyAsync(std::string name, Key key,
                                                                            CancellationToken token) {
    return EntryOf(
        Send("PATCH", "/v1/key/" + Uri::Escape(name),
             Body({{"value", key.Value}, {"version", ValueOf(key.Version)}, {"publicKey", ValueOf(key.PublicKey)}}),
             std::move(token)));
}

Task<ITavikServiceClient::Entry> TavikServiceClient::GetKeyAsync(std::string key, std::optional<int32_t> version,
                                                                 std::optional<bool> publicKey,
                                                                 CancellationToken token) {
    return EntryOf(Get("/v1/key/" + Uri::Escape(key),
                       {{"version", ValueOf(version)}, {"publicKey", ValueOf(publicKey)}}, std::move(token)));
}

Task<ITavikServiceClient::Entry> TavikServiceClient::GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                                                        std::optional<bool> publicKey,
                                                                        CancellationToken token) {
    return EntryOf(Get("/v1/updated_key/" + Uri::Escape(key),
                       {{"version", ValueOf(version)}, {"publicKey", ValueOf(publicKey)}}, std::move(token)));
}

Task<ITavikServiceClient::Entries> TavikServiceClient::ListKeysAsync(std::string filter, std::optional<bool> withData,
                                                                     std::optional<bool> publicKey,
                                                                     CancellationToken token) {
    return EntriesOf(Get("/v1/keys/" + Uri::Escape(filter),
                         {{"withData", ValueOf(withData)}, {"publicKey", ValueOf(publicKey)}}, std::move(token)));
}

// Each held entry is sent with all the fields it has, its value included, so a caller that wants a
// small request leaves the values empty.
Task<ITavikServiceClient::Entries> TavikServiceClient::ListUpdatedKeysAsync(std::vector<TavikKeyValuePair> held,
                                                                            CancellationToken token) {
    auto keys = New<List>();
    for (const TavikKeyValuePair& entry : held) keys->Add(Write(entry));
    return EntriesOf(Send("POST", "/v1/updated_keys", Body({{"keys", keys}}), std::move(token)));
}

Task<TavikBatchDeleteResponse> TavikServiceClient::BatchDeleteAsync(TavikBatchDeleteRequest request,
                                                                    CancellationToken token) {
    const Ref<Dictionary> answer = co_await Send("POST", "/v1/key:batchDelete",
                                                 Body({{"query", request.Query},
                                                       {"returnDeletedKeys", ValueOf(request.ReturnDeletedKeys)},
                                                       {"withData", ValueOf(request.WithData)}}),
                                                 std::move(token));
    // A missing list becomes an empty one here, unlike in the list operations, where it stays
    // none.
    TavikBatchDeleteResponse response{{}, ReadEntries(*answer).value_or(std::vector<TavikKeyValuePair>())};
    if (!(*answer)["amount"].IsNone()) response.Amount = (*answer)["amount"].ToInt();
    co_return response;
}

Task<ITavikServiceClient::Entry> TavikServiceClient::DeleteCompareAndDeleteAsync(TavikKeyValuePair key,
                                                                                 CancellationToken token) {
    // The whole entry is sent, version and value too, not just its name.
    return EntryOf(Send("POST", "/v1/key:deleteCas", Body({{"key", Write(key)}}), std::move(token)));
}

Task<int32_t> TavikServiceClient::ClearKeysAsync(CancellationToken token) {
    // Passes an empty dictionary rather than null, so the request carries a JSON body and its
    // content type.
    const Ref<Dictionary> answer = co_await Send("POST", "/v1/keys:clear", New<Dictionary>(), std::move(token));
    co_return (*answer)["amount"].ToInt();
}

} // namespace orvanta
