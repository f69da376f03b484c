/*
 * Declares the web client of the store, the exceptions it throws and the records that a refusal is
 * read into. A caller sets BaseUrl, then awaits the methods. Catch ApiExceptionOf<RpcStatus>
 * before ApiException, its base, to get at the parsed refusal; the base alone also covers answers
 * whose body could not be read.
 */
#pragma once

#include "core/io/UnitWebRequestHttpClientWrapper.h"
#include "net/storage/ITavikServiceClient.h"

namespace orvanta {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

class ApiException : public Error { // an answer of the store's web address that can't be used
public:
    ApiException(std::string_view message, int32_t statusCode, std::string response, HttpHeaders headers,
                 std::exception_ptr inner = nullptr);
    int32_t StatusCode;
    std::string Response; // the whole body
    HttpHeaders Headers;
};

struct ProtobufAny { // one detail of a refusal
    std::string Type;
    Ref<Dictionary> AdditionalProperties = New<Dictionary>(); // all other members
};
// Fills a detail by hand, because its members differ from type to type and no fixed list of names
// could describe them.
void FromValue(const Value& from, ProtobufAny& detail);

struct RpcStatus { // the body of every refusal
    std::optional<int32_t> Code;
    std::string Message;
    std::vector<ProtobufAny> Details;
    // Pairs each C++ member with its lower-case name in the JSON.
    static constexpr DataName DataNames[] = {{"Code", "code"}, {"Message", "message"}, {"Details", "details"}};
};
// Boost.Describe sees only the members listed here, so a new field has to be added to this list as
// well as to DataNames.
BOOST_DESCRIBE_STRUCT(RpcStatus, (), (Code, Message, Details))

template <class T> class ApiExceptionOf : public ApiException { // its body could be read
public:
    ApiExceptionOf(ApiException error, T result) : ApiException(std::move(error)), Result(std::move(result)) {}
    T Result;
};

// The store's web address. No retries, no time limit.
class TavikServiceClient : public ITavikServiceClient {
public:
    explicit TavikServiceClient(std::shared_ptr<UnitWebRequestHttpClientWrapper> httpClient)
        : _httpClient(std::move(httpClient)) {}
    // Holds only the scheme at first, so a host must be set before the first call. Slashes at its
    // end do no harm, as Send cuts them.
    std::string BaseUrl = "https://";

    Task<TavikKeyValuePair> CreateOrUpdateKeyAsync(std::string key_key, Key key, CancellationToken token) override;
    Task<TavikKeyValuePair> GetKeyAsync(std::string key, std::optional<int32_t> version, std::optional<bool> publicKey,
                                        CancellationToken token) override;
    Task<TavikBatchDeleteResponse> BatchDeleteAsync(TavikBatchDeleteRequest body, CancellationToken token) override;
    Task<TavikKeyValuePair> DeleteCompareAndDeleteAsync(TavikDeleteCompareAndDeleteRequest body,
                                                        CancellationToken token) override;
    Task<TavikListKeysReply> ListKeysAsync(std::string filter, std::optional<bool> withData,
                                           std::optional<bool> publicKey, CancellationToken token) override;
    Task<TavikClearKeysResponse> ClearKeysAsync(TavikClearKeysRequest body, CancellationToken token) override;
    Task<TavikKeyValuePair> GetUpdatedKeyAsync(std::string key, std::optional<int32_t> version,
                                               std::optional<bool> publicKey, CancellationToken token) override;
    Task<TavikListKeysReply> ListUpdatedKeysAsync(TavikListUpdatedKeysRequest body, CancellationToken token) override;

private:
    // Defined in the source file, so it can be instantiated only there.
    template <class T>
    Task<T> Send(std::string method, std::string path, std::optional<std::string> body, CancellationToken token) const;

    // Shared, so that a request under way can hold the HTTP client beyond the life of this object.
    std::shared_ptr<UnitWebRequestHttpClientWrapper> _httpClient;
};

} // namespace orvanta
