#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/links/DeepLinkData.h"

namespace orvanta {

class DeepLinkHandler;
class LaunchOptions;
class ProtocolCipher;
struct RequestLinkDataResponse;

// Collects what links bring, from the system, the link service and the attribution service, and writes it down in
// `DeepLink`. Acts on nothing itself: GameDeepLinkPoller does, when the game has time for it.
class DeepLinkProcessor : public RefCounted {
public:
    using Query = OrderedMap<std::string, std::string>;
    enum class EGameParamsSynchronizerReasonPriority : int32_t { None = 0, AfConversion = 1, AfOpen = 2, Url = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(EGameParamsSynchronizerReasonPriority, None, AfConversion, AfOpen, Url)
    struct DeepLinkWithPriority {
        EGameParamsSynchronizerReasonPriority Priority = EGameParamsSynchronizerReasonPriority::None;
        std::optional<Query> DeepLink;
    };

    DeepLinkProcessor(DeepLinkHandler& deepLinkHandler, ProtocolCipher& protocolCipher, LaunchOptions& launchOptions);
    ~DeepLinkProcessor() override;

    Task<> Initialize();
    void Reset(); // the next link counts, wherever it comes from
    void __debug_UrlSchemeManagerData(const std::string& url);
    const Ref<DeepLinkData> DeepLink;

    // The value of a link's "data"
    static std::optional<DataUrlParams> Decode(std::string_view data, ProtocolCipher& protocolCipher);
    static std::string Encode(const DataUrlParams& dataUrlParams, ProtocolCipher& protocolCipher);
    // Of its "data_sign". The cipher alone proves nothing: whoever has seen a link can change what it says.
    static std::string Sign(std::string_view data); // "" without the key

private:
    // From a source to the link that counts
    void UrlSchemeManagerDataHandler(const std::string& url);
    Task<> UrlSchemeManagerData(std::string url);
    std::string Unwrap(const std::string& url, const std::string& query) const;
    Task<> HandleAppsFlyerConversionData();
    void OnConversionData(const Ref<Dictionary>& data);
    Task<> GameParamsSynchronizer(Query data, EGameParamsSynchronizerReasonPriority reasonPriority);
    Task<bool> CheckParamsAndHandle(DeepLinkWithPriority shareData);
    Task<> FetchLinkAndHandle(std::string link);

    // From the link to what it asks for
    void OnLinkData(const std::string& link, RequestLinkDataResponse linkData);
    void HandleLinkData(const std::string& link, RequestLinkDataResponse& linkData);
    static Query ProcessQuery(std::string_view link, std::string_view queryString);
    void UnpackLaunchOptionsAndAddToQuery(Query& query);
    void AddAfInfo(const std::string& link, const Dictionary* info, Query& parameters);
    void ProcessDataParam(const Query& query);
    std::optional<DataUrlParams> GetUrlDataParams(const Query& query);
    bool IsTrusted(const std::string& data, const Query& query) const;
    void UpdateServerAndUser(const DataUrlParams& dataUrlParams);
    void SetServer(const std::string& escaped, bool isRealtime);
    void ProcessExternalUid(const Query& query);
    void GameAfParamsHandler(const Query& shareData);
    void SetAfSquad(const Query& shareData);
    bool IsLinkSeen(const std::string& id) const { return _seenLinks.contains(id); }
    void SetLinkSeenInCurrentSession(const std::string& id) { _seenLinks.insert(id); }

    DeepLinkHandler& _deepLinkHandler;
    ProtocolCipher& _protocolCipher;
    LaunchOptions& _launchOptions;
    DeepLinkWithPriority _priorityParams;
    std::set<std::string> _seenLinks;
    static inline std::string _previousData; // a link is handled once in the life of the program
};

} // namespace orvanta
