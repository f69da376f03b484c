/*
 * Turns each call of the store's interface into one HTTP request, and the JSON that comes back
 * into a typed record. The public methods choose only verb, path, query and body; Send builds the
 * request, awaits the HTTP client and judges the status. Status 200 gives the record, and another
 * status throws ApiExceptionOf<RpcStatus>. A body that is null or can't be parsed throws a plain
 * ApiException in both cases.
 */
#include "net/storage/TavikServiceClient.h"

#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"

namespace orvanta {

ITavikServiceClient::~ITavikServiceClient() = default;

// Quotes at most 512 characters of the body in the message; the exception's Response still holds
// all of it.
static std::string Describe(std::string_view message, int32_t statusCode, std::string_view response) {
    static constexpr int32_t quoted = 512;
    return std::string(message) + "\n\nStatus: " + std::to_string(statusCode) + "\nResponse: \n" +
           Strings::Cut(response, quoted);
}

// The base is initialized before the members, so Describe reads the response before it is moved
// into Response.
ApiException::ApiException(std::string_view message, int32_t statusCode, std::string response, HttpHeaders headers,
                           std::exception_ptr inner)
    : Error(Describe(message, statusCode, response), std::move(inner))
    , StatusCode(statusCode)
    , Response(std::move(response))
    , Headers(std::move(headers)) {}

// Splits "@type" from the rest: {"@type": "store.VersionMismatch", "current_version": 12} gives
// that type and the properties {"current_version": 12}.
void FromValue(const Value& from, ProtobufAny& detail) {
    static constexpr std::string_view typeKey = "@type";
    const Dictionary& members = fields::DictionaryOf(from);
    detail.Type = members[typeKey].ToText();
    // The removal works on a copy, so the dictionary that was passed in keeps its "@type".
    detail.AdditionalProperties = members.Copy();
    detail.AdditionalProperties->Remove(typeKey);
}

template <class T> static T ReadAnswer(const HttpResponseMessage& response, const std::string& text) {
    // Optional because the text "null" is valid JSON that raises no JsonError and yet yields no
    // record.
    std::optional<T> record;
    try {
        record = Json::ReadRecord<T>(text);
    } catch (const JsonError&) {
        const std::string type = "ZoGames.Tavik.Api." + std::string(TypeName<T>());
        // Thrown inside the handler, where current_exception still gives the JsonError to keep as
        // the inner one.
        throw ApiException("Could not deserialize the response body string as " + type + ".", response.StatusCode, text,
                           response.Headers, std::current_exception());
    }
    if (record) return *std::move(record);
    throw ApiException("Response was null which was not expected.", response.StatusCode, text, response.Headers);
}

// Takes its arguments by value, because the coroutine can outlive the caller's own strings while
// it waits. Members are read only before the await.
template <class T>
Task<T> TavikServiceClient::Send(std::string method, std::string path, std::optional<std::string> body,
                                 CancellationToken token) const {
    HttpRequestMessage request;
    request.Method = std::move(method);
    request.RequestUri = BaseUrl.substr(0, BaseUrl.find_last_not_of('/') + 1) + path;
    request.Headers = {{"Accept", {"application/json"}}};
    if (body) request.Content = HttpMessageContent{"application/json", Bytes(body->begin(), body->end())};
    // The holder may replace this object meanwhile.
    const auto client = _httpClient;
    const HttpResponseMessage response = co_await client->SendAsync(std::move(request), std::move(token));
    const std::string text = response.Content ? response.Content->Text() : "";
    // Other success codes, such as 204, count as refusals too and need a readable RpcStatus body.
    if (response.StatusCode == 200) co_return ReadAnswer<T>(response, text);
    // ReadAnswer runs before this throw. If the refusal's body is an HTML page, its plain
    // ApiException leaves instead, with the same status code.
    throw ApiExceptionOf<RpcStatus>(
        ApiException("An unexpected error response.", response.StatusCode, text, response.Headers),
        ReadAnswer<RpcStatus>(response, text));
}

static std::string TextOf(int32_t value) {
    return std::to_string(value);
}
// Without this overload a bool would convert to int32_t and be written as 1 or 0.
static std::string TextOf(bool value) {
    return value ? "true" : "false";
}

// "?version=3&publicKey=true": parameters that are none stay out.
template <class First>
static std::string Query(std::string_view name, std::optional<First> first, std::optional<bool> publicKey) {
    std::string query;
    if (first) query += "?" + std::string(name) + "=" + TextOf(*first);
    // Opens the query itself when the first parameter is none: false alone gives
    // "?publicKey=false".
    if (publicKey) query += (query.empty() ? "?publicKey=" : "&publicKey=") + TextOf(*publicKey);
    return query;
}

// Leaves out members that are none but keeps zeros: value "x" with version 0 and no third member
// gives {"value":"x","version":0}.
template <class T> static std::string Body(const T& record) {
    return Json::WriteRecord(record, {.SkipNone = true});
}

Task<TavikKeyValuePair> TavikServiceClient::CreateOrUpdateKeyAsync(std::string key_key, Key key,
                                                                   CancellationToken token) {
    return Send<TavikKeyValuePair>("PATCH", "/v1/key/" + Uri::Escape(key_key), Body(key), std::move(token));
}

Task<TavikKeyValuePair> TavikServiceClient::GetKeyAsync(std::string key, std::optional<int32_t> version,
                                                        std::optional<bool> publicKey, CancellationToken token) {
    return Send<TavikKeyValuePair>("GET", "/v1/key/" + Uri::Escape(key) + Query("version", version, publicKey), {},
                                   std::move(token));
}

Task<TavikKeyValuePair> TavikServiceClient::GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                                               std::optional<bool> publicKey, CancellationToken token) {
    return Send<TavikKeyValuePair>("GET", "/v1/updated_key/" + Uri::Escape(key) + Query("version", version, publicKey),
                                   {}, std::move(token));
}

Task<TavikListKeysReply> TavikServiceClient::ListKeysAsync(std::string filter, std::optional<bool> withData,
                                                           std::optional<bool> publicKey, CancellationToken token) {
    // An empty filter leaves the path at "/v1/keys/", with its final slash.
    return Send<TavikListKeysReply>("GET", "/v1/keys/" + Uri::Escape(filter) + Query("withData", withData, publicKey),
                                    {}, std::move(token));
}

Task<TavikListKeysReply> TavikServiceClient::ListUpdatedKeysAsync(TavikListUpdatedKeysRequest body,
                                                                  CancellationToken token) {
    return Send<TavikListKeysReply>("POST", "/v1/updated_keys", Body(body), std::move(token));
}

Task<TavikBatchDeleteResponse> TavikServiceClient::BatchDeleteAsync(TavikBatchDeleteRequest body,
                                                                    CancellationToken token) {
    return Send<TavikBatchDeleteResponse>("POST", "/v1/key:batchDelete", Body(body), std::move(token));
}

Task<TavikKeyValuePair> TavikServiceClient::DeleteCompareAndDeleteAsync(TavikDeleteCompareAndDeleteRequest body,
                                                                        CancellationToken token) {
    return Send<TavikKeyValuePair>("POST", "/v1/key:deleteCas", Body(body), std::move(token));
}

// The request's content is not used; the body is the fixed empty object.
Task<TavikClearKeysResponse> TavikServiceClient::ClearKeysAsync(TavikClearKeysRequest, CancellationToken token) {
    return Send<TavikClearKeysResponse>("POST", "/v1/keys:clear", "{}", std::move(token));
}

} // namespace orvanta
