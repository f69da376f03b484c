/*
 * Turns links and AppsFlyer conversion data into the fields and waiting Actions of one
 * DeepLinkData. Both sources pass through GameParamsSynchronizer, which keeps the data of the
 * highest priority, and CheckParamsAndHandle, which skips repeats. A link is then looked up
 * through Shorter, and its query is split among the handlers for user and server, partner player,
 * replay and invitation. ProtocolCipher must be initialized before a link's "data" can be read.
 */
#include "platform/links/DeepLinkProcessor.h"

#include "assets/remote/WebUtils.h"
#include "core/collections/DictionaryUtils.h"
#include "core/io/ProtocolCipher.h"
#include "core/log/LogManager.h"
#include "core/log/LogUtils.h"
#include "core/settings/StartSettings.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/Crypto.h"
#include "platform/links/DeepLinkHandler.h"
#include "platform/links/LaunchOptions.h"
#include "platform/links/LinkSecrets.h"
#include "platform/links/Shorter.h"
#include "platform/statistics/AppsFlyerCallbackReceiver.h"

namespace orvanta {
namespace {

using Query = DeepLinkProcessor::Query;
using Priority = DeepLinkProcessor::EGameParamsSynchronizerReasonPriority;
using Action = DeepLinkData::ActionType;

// The logging in this code goes through here so that LinkSecrets masks the message first. A line
// written past it would show links as they came.
void Say(LogLevel level, std::string_view message, std::exception_ptr error = nullptr) {
    LogManager::GetLogger<DeepLinkProcessor>().Write(level, LinkSecrets::Masked(message), std::move(error));
}

Ref<Dictionary> ToDictionary(const Query& query) {
    return Extensions::DictionaryUtils::ToDictionaryStringObject(query);
}

// An absent key reads as empty text, so a caller that must tell the two apart asks Contains first.
std::string TextOf(const Query& query, const std::string& key) {
    return DictionaryUtils::GetValueOrDefault(query, key);
}

// A view without a copy: the text must live as long as the bytes are in use.
BytesView BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// Plain base64 uses characters such as + and /, which mean something else within a query.
std::string UrlFriendly(BytesView bytes) {
    return CryptoUtils::ConvertBase64ToUrlFriendly(ToBase64(bytes));
}

// The way back from UrlFriendly; empty when the text is no base64.
std::optional<Bytes> FromUrlFriendly(std::string_view text) {
    return CryptoUtils::ConvertFromBase64Safely(CryptoUtils::ConvertBase64FromUrlFriendly(text));
}

// All that follows the marker, unescaped: a wrapped link has parameters of its own.
std::string RestBehind(const std::string& query, std::string_view marker) {
    // With the marker "target_url=", the query "a=1&target_url=x%3Fb%3D2" gives "x?b=2". Nothing
    // is cut at a later &, so parameters of the outer link that follow the marker come along. A
    // missing marker gives empty text.
    const size_t place = query.find(marker);
    return place == std::string::npos ? "" : Uri::Unescape(std::string_view(query).substr(place + marker.size()));
}

} // namespace

DeepLinkProcessor::DeepLinkProcessor(DeepLinkHandler& deepLinkHandler, ProtocolCipher& protocolCipher,
                                     LaunchOptions& launchOptions)
    : DeepLink(New<DeepLinkData>())
    , _deepLinkHandler(deepLinkHandler)
    , _protocolCipher(protocolCipher)
    , _launchOptions(launchOptions) {}

DeepLinkProcessor::~DeepLinkProcessor() = default;

// Sources

Task<> DeepLinkProcessor::Initialize() {
    Say(LogLevel::Information, "Initializing");
    // A link may have been told before this subscription, so the handler's CurrentUrl is processed
    // right after it.
    DeepLinkHandler::UrlData.Add(this, &DeepLinkProcessor::UrlSchemeManagerDataHandler);
    if (!_deepLinkHandler.CurrentUrl.empty()) co_await UrlSchemeManagerData(_deepLinkHandler.CurrentUrl);
    co_await HandleAppsFlyerConversionData();
}

void DeepLinkProcessor::Reset() {
    // After this a source of lower priority can win again. _previousData stays, so the very same
    // data is still not handled twice in a row.
    _priorityParams = {};
}

void DeepLinkProcessor::__debug_UrlSchemeManagerData(const std::string& url) {
    UrlSchemeManagerData(url).Forget();
}

void DeepLinkProcessor::UrlSchemeManagerDataHandler(const std::string& url) {
    // An event cannot wait for the task. Its errors are caught and logged within
    // UrlSchemeManagerData.
    UrlSchemeManagerData(url).Forget();
}

// Takes the address by value, because the task may go on after the event's own string is gone.
Task<> DeepLinkProcessor::UrlSchemeManagerData(std::string url) {
    try {
        const Uri address(url);
        // Some addresses carry their parameters behind # and not behind ?, so the fragment stands
        // in for an empty query.
        const std::string query = address.Query().empty() ? address.Fragment() : address.Query();
        if (query.empty()) Say(LogLevel::Debug, "Deep link doesn't have any query params. Will use it whole");
        Query data;
        // The whole address goes in under the single key "link"; its parameters are parsed later,
        // in HandleLinkData.
        data.Set("link", Unwrap(url, query));
        co_await GameParamsSynchronizer(std::move(data), Priority::Url);
    } catch (const std::exception&) {
        Say(LogLevel::Error, "Error parsing additional params in url. This is not critical", std::current_exception());
    }
}

// Social networks put the game's link into one of their own.
std::string DeepLinkProcessor::Unwrap(const std::string& url, const std::string& query) const {
    // Two wrappings are known: a target_url parameter, and al_applink_data with JSON that has a
    // target_url. The first one decides if it is there: a malformed target gives back the outer
    // address without a look at the JSON. Whenever no well-formed target turns up, the address
    // stays as it was.
    if (query.find("target_url=") != std::string::npos) {
        const std::string target = RestBehind(query, "target_url=");
        if (Uri::IsWellFormed(target)) {
            Say(LogLevel::Information, "Found well formed url in target_url param - replacing link with it: " + target);
            return target;
        }
        Say(LogLevel::Warning, "Found target_url in url but this is not a well formed link. Skipping replacement. "
                               "Found this link: " +
                                   target);
        return url;
    }
    const std::string json = RestBehind(query, "al_applink_data=");
    if (json.empty()) return url;
    Say(LogLevel::Information, "Got json from url: " + json);
    const Value data = Json::Read(json);
    // JSON that is no object, or has no target_url, counts as no wrapping.
    const Value* found = data.AsDictionary() ? data.AsDictionary()->Find("target_url") : nullptr;
    if (!found) return url;
    // A target_url that is not text is treated as an empty one.
    const std::string target = found->AsText() ? *found->AsText() : "";
    Say(LogLevel::Information, "Found target_url in json: " + target);
    if (Uri::IsWellFormed(target)) {
        Say(LogLevel::Information,
            "Found well formed url in target_url param in json - replacing link with it: " + target);
        return target;
    }
    Say(LogLevel::Warning, "Found target_url in json in url but this is not a well formed link. Skipping replacement. "
                           "Found this link: " +
                               target);
    return url;
}

Task<> DeepLinkProcessor::HandleAppsFlyerConversionData() {
    // As with links, the data may have arrived before the subscription, so the last set received
    // is handled at once.
    AppsFlyerCallbackReceiver::ConversionDataSuccess.Add(this, &DeepLinkProcessor::OnConversionData);
    const Ref<Dictionary> last = AppsFlyerCallbackReceiver::LastConversionData;
    if (!last) co_return;
    co_await GameParamsSynchronizer(Extensions::DictionaryUtils::ToDictionaryStringString(*last),
                                    Priority::AfConversion);
}

void DeepLinkProcessor::OnConversionData(const Ref<Dictionary>& data) {
    GameParamsSynchronizer(Extensions::DictionaryUtils::ToDictionaryStringString(*data), Priority::AfConversion)
        .Forget();
}

// The link that counts

Task<> DeepLinkProcessor::GameParamsSynchronizer(Query data, EGameParamsSynchronizerReasonPriority reasonPriority) {
    const std::string name = NameOf(reasonPriority);
    Say(LogLevel::Information,
        Format("Starting with data {0}, reasonPriority: {1}", DictionaryUtils::ToZoJson(ToDictionary(data)), name));
    // Equal priority replaces, so the later of two links counts. Data of lower priority is dropped
    // here and not kept for later.
    if (reasonPriority < _priorityParams.Priority) {
        Say(LogLevel::Information, "Not updating params because of lower priority for " + name);
    } else {
        Say(LogLevel::Information, "Updating params because of higher or equal priority for " + name);
        _priorityParams = {reasonPriority, std::move(data)};
    }
    // Called even when the new data was dropped: the data kept from before then equals
    // _previousData, and the call ends there.
    co_await CheckParamsAndHandle(_priorityParams);
}

// Takes its data by value, since another link may replace _priorityParams while this one waits for
// its answer. The result is true when a link was passed on or the data is a repeat, and false when
// there is no link.
Task<bool> DeepLinkProcessor::CheckParamsAndHandle(DeepLinkWithPriority shareData) {
    const Query& parameters = *shareData.DeepLink;
    const auto entry = New<Dictionary>();
    entry->Set("Priority", static_cast<int32_t>(shareData.Priority));
    entry->Set("DeepLink", ToDictionary(parameters));
    const std::string text = DictionaryUtils::ToZoJson(entry);
    Say(LogLevel::Information, "Handling data: " + text);
    // Priority and parameters are compared together as text, with the last handled set only. Links
    // A, B, A are therefore handled three times, and A, A once.
    if (text == _previousData) {
        Say(LogLevel::Information, "Data: " + text + " already handled");
        co_return true;
    }
    // Stored before the wait below, so that the same data arriving meanwhile is stopped too.
    _previousData = text;
    // Data from an address holds nothing but "link", so it has no af_ values yet; conversion data
    // can bring them itself.
    if (shareData.Priority != Priority::Url) GameAfParamsHandler(parameters);
    if (!parameters.Contains("link")) {
        Say(LogLevel::Warning, "No af id in shareData and no link. Doing nothing");
        co_return false;
    }
    Say(LogLevel::Information, "ShareData, but have link");
    co_await FetchLinkAndHandle(TextOf(parameters, "link"));
    co_return true;
}

Task<> DeepLinkProcessor::FetchLinkAndHandle(std::string link) {
    if (!Uri::IsWellFormed(link)) {
        Say(LogLevel::Error, "Trying to handle invalid uri " + link);
        co_return;
    }
    OnLinkData(link, co_await Shorter::RequestLinkData(Uri(link)));
}

// What the link says

void DeepLinkProcessor::OnLinkData(const std::string& link, RequestLinkDataResponse linkData) {
    // The last stop for errors in a link's content. DeepLink is not rolled back: fields and
    // actions set before the error remain.
    try {
        HandleLinkData(link, linkData);
    } catch (const std::exception&) {
        Say(LogLevel::Error, "Error handling link result", std::current_exception());
    }
}

void DeepLinkProcessor::HandleLinkData(const std::string& link, RequestLinkDataResponse& linkData) {
    if (linkData.LinkDataResponse) {
        Say(LogLevel::Information, "Successfully received link " + link + " data, handling");
    } else {
        Say(LogLevel::Warning, "Error fetching link data for link " + link + ". Will try to parse query as is.");
        // Without an answer the link's own query is put into a fresh response, so the code below
        // has one path for both cases. Such a response has no Info.
        linkData.LinkDataResponse.emplace().Query = Uri(link).Query();
    }
    const LinkDataResponse& record = *linkData.LinkDataResponse;
    Query parameters;
    if (!record.Query.empty()) {
        Say(LogLevel::Information, "Adding query from link data to dictionary to process");
        parameters = ProcessQuery(link, record.Query);
    }
    // The link is recorded even if it brings no parameters.
    DeepLink->Link = link;
    if (parameters.Count() > 0) {
        DeepLink->QueryString = record.Query;
        DeepLink->Actions.insert(Action::ProcessUrl);
        // Must come before QueryParams is stored and the handlers run, so that they see "data" or
        // "external_uid" given inside launch_options. QueryString keeps the query as it was
        // received.
        UnpackLaunchOptionsAndAddToQuery(parameters);
        DeepLink->QueryParams = parameters;
        ProcessDataParam(parameters);
        ProcessExternalUid(parameters);
    }
    // Comes after the data and partner handlers, so the info can feed the af_ values below but not
    // those two. DeepLink->QueryParams was copied earlier and does not contain it.
    AddAfInfo(link, record.Info.get(), parameters);
    if (parameters.Count() == 0) return Say(LogLevel::Warning, "No usable link data to process");
    GameAfParamsHandler(parameters);
}

// A query that cannot be parsed gives the same empty result as one with no parameters. The link
// serves for the log and for the check that there is one.
Query DeepLinkProcessor::ProcessQuery(std::string_view link, std::string_view queryString) {
    Say(LogLevel::Information, Format("Parsing query string {0} and link {1}", queryString, link));
    if (link.empty()) return {};
    try {
        return WebUtils::ParseQuery(queryString);
    } catch (const std::exception&) {
        Say(LogLevel::Error, "Url parsing error", std::current_exception());
        return {};
    }
}

void DeepLinkProcessor::UnpackLaunchOptionsAndAddToQuery(Query& query) {
    if (!query.Contains("launch_options")) return;
    try {
        // The value of launch_options is itself a query. With "af_id=5&data=x" it sets af_id and
        // data, replacing values of the same names from the outer query. If the parsing throws,
        // nothing has been set yet.
        for (const auto& [key, value] : WebUtils::ParseQuery(TextOf(query, "launch_options"))) query.Set(key, value);
    } catch (const std::exception&) {
        Say(LogLevel::Error, "Error adding launch_options to query", std::current_exception());
    }
}

void DeepLinkProcessor::AddAfInfo(const std::string& link, const Dictionary* info, Query& parameters) {
    // Both the info and its "af" entry may be missing, which is normal; an "af" that is no object
    // is logged as an error. Its values replace those of the same names from the query.
    const Value* af = info ? info->Find("af") : nullptr;
    if (!af) return Say(LogLevel::Information, "No info data in link " + link + " data");
    Say(LogLevel::Information, "Adding info.af to dictionary to process");
    if (!af->AsDictionary()) return Say(LogLevel::Error, "Can't cast Info[af] as JObject!");
    for (const auto& [key, value] : Extensions::DictionaryUtils::ToDictionaryStringString(*af->AsDictionary())) {
        parameters.Set(key, value);
    }
}

// Another player, another server

void DeepLinkProcessor::ProcessDataParam(const Query& query) {
    const std::optional<DataUrlParams> params = GetUrlDataParams(query);
    if (!params) return;
    UpdateServerAndUser(*params);
    // The flags are optional as a whole: a link without them leaves the earlier flags alone, while
    // a link with them replaces the full set.
    if (!params->Flags) return;
    DeepLink->Flags = *params->Flags;
    DeepLink->Actions.insert(Action::Flags);
}

std::optional<DataUrlParams> DeepLinkProcessor::GetUrlDataParams(const Query& query) {
    Say(LogLevel::Information, "Processing query string data: " + LogUtils::ToPrettyString(ToDictionary(query).get()));
    const std::string data = TextOf(query, "data");
    // Data that fails the check is not decoded here. Empty data goes on to Decode, which logs that
    // there is none.
    if (!data.empty() && !IsTrusted(data, query)) return {};
    return Decode(data, _protocolCipher);
}

// Anybody can send a player a link, and players open them.
bool DeepLinkProcessor::IsTrusted(const std::string& data, const Query& query) const {
    // Two conditions must hold before the client acts on the data: a development build, and a
    // data_sign that equals the signature we compute for it. A missing build asset counts as no
    // development build.
    const BuildSettingsAsset* build = _launchOptions.BuildSettings.Get();
    if (!build || !build->developBuild) {
        Say(LogLevel::Information, "The link's data is left to the server: this is no development build");
        return false;
    }
    const std::string signature = Sign(data);
    // An empty signature means that there is no usable key. It has to be refused first, because a
    // link without data_sign would otherwise compare equal to it. The comparison takes constant
    // time, so its duration does not tell how much of the signature matched.
    if (!signature.empty() && EqualInConstantTime(BytesOf(signature), BytesOf(TextOf(query, "data_sign")))) return true;
    Say(LogLevel::Warning, "The link's data is left to the server: its signature is not ours");
    return false;
}

// An empty field means that the link does not ask for that change, so values from an earlier link
// stay.
void DeepLinkProcessor::UpdateServerAndUser(const DataUrlParams& dataUrlParams) {
    Say(LogLevel::Information, "Processing data params: " + dataUrlParams.ToString());
    if (!dataUrlParams.AdminUid.empty()) {
        Say(LogLevel::Warning, "New admin_uid " + dataUrlParams.AdminUid);
        DeepLink->AdminUid = dataUrlParams.AdminUid;
        DeepLink->Actions.insert(Action::SetAdminUid);
    }
    if (!dataUrlParams.Server.empty()) SetServer(dataUrlParams.Server, false);
    if (!dataUrlParams.MoServer.empty()) SetServer(dataUrlParams.MoServer, true);
}

// Accepts just an address that the build or one of the presets already has. The comparison is
// exact after unescaping, so a trailing slash makes it a different address.
void DeepLinkProcessor::SetServer(const std::string& escaped, bool isRealtime) {
    const std::string url = Uri::Unescape(escaped);
    // The pointer to member lets one search through the presets serve both kinds of address.
    const auto& address = isRealtime ? &ServerOptions::MoServerUrl : &ServerOptions::ServerUrl;
    // IsTrusted has seen it.
    const BuildSettingsAsset& build = *_launchOptions.BuildSettings.Get();
    const bool isKnown = url == (isRealtime ? build.moServerUrl : build.serverUrl) ||
                         std::ranges::any_of(_launchOptions.ServerPresets,
                                             [&](const ServerOptions& preset) { return preset.*address == url; });
    if (!isKnown)
        return Say(LogLevel::Warning,
                   "Neither the build nor a server preset has the address " + url + ", it is not used");
    Say(LogLevel::Warning, (isRealtime ? "New mo server url " : "New server url ") + url);
    (isRealtime ? DeepLink->MoServerUrl : DeepLink->ServerUrl) = url;
    // Entered only once the address has been accepted and stored, so the action has a value to
    // work with.
    DeepLink->Actions.insert(isRealtime ? Action::SetAdminMoServerUrl : Action::SetAdminServerUrl);
}

// Undoes Encode step by step: base64 to bytes, decryption to JSON, JSON to the record. A step that
// fails gives an empty result, so the caller treats unreadable data like missing data.
std::optional<DataUrlParams> DeepLinkProcessor::Decode(std::string_view data, ProtocolCipher& protocolCipher) {
    if (data.empty()) {
        Say(LogLevel::Information, "No data in url");
        return {};
    }
    if (!ProtocolCipher::initialized) {
        Say(LogLevel::Error, "Protocol is not initialized! This should not happen! Check ShareHelper initialization "
                             "sequence! Doing nothing");
        return {};
    }
    const std::optional<Bytes> bytes = FromUrlFriendly(data);
    if (!bytes) return {};
    // A failed decryption and an empty text end up the same and are reported together below.
    const std::string json = protocolCipher.DecryptInstantly(*bytes).value_or("");
    if (json.empty()) {
        Say(LogLevel::Error, "Failed to decrypt data query param");
        return {};
    }
    Say(LogLevel::Debug, "Got data query param json: " + json);
    try {
        return Json::ReadRecord<DataUrlParams>(json);
    } catch (const std::exception& error) {
        Say(LogLevel::Error, std::string("Failed to parse url params: ") + error.what());
        return {};
    }
}

// A failed encryption gives empty text, which Decode takes for no data. The signature is not part
// of the result; it comes from Sign, called with this encoded text.
std::string DeepLinkProcessor::Encode(const DataUrlParams& dataUrlParams, ProtocolCipher& protocolCipher) {
    const std::optional<Bytes> bytes = protocolCipher.Encrypt(BytesOf(Json::WriteRecord(dataUrlParams)));
    return UrlFriendly(bytes.value_or(Bytes()));
}

// Signs the text as it stands in the link, still encoded. The 32-byte result becomes 64 hex
// digits, and a key shorter than 32 bytes gives an empty signature, which IsTrusted refuses.
std::string DeepLinkProcessor::Sign(std::string_view data) {
    const Bytes key = StartSettings::Binary("link_key");
    return key.size() < 32 ? "" : ToHex(HmacSha256(key, BytesOf(data)));
}

// Partner games, invitations, replays

void DeepLinkProcessor::ProcessExternalUid(const Query& query) {
    // Unlike "data", this value is plain base64 of JSON, with neither encryption nor signature.
    const std::string data = TextOf(query, "external_uid");
    if (data.empty()) return;
    const std::optional<Bytes> bytes = FromUrlFriendly(data);
    if (!bytes) return Say(LogLevel::Warning, "Failed to convert externalUidData from base64");
    const std::string json(bytes->begin(), bytes->end());
    Say(LogLevel::Information, "Processing External Uid from query " + json);
    try {
        // value() throws if no record could be read, so that case reaches the same handler as a
        // parsing error. The action is added after the assignment, so a failure leaves the earlier
        // params and adds no action.
        DeepLink->ExternalUidParams = Json::ReadRecord<ExternalUidParams>(json).value();
        DeepLink->Actions.insert(Action::ExternalUid);
    } catch (const std::exception&) {
        Say(LogLevel::Error, "Error while parsing External Uid from query " + json, std::current_exception());
    }
}

// Takes over a replay, an inviter's name and a squad invitation, each on its own if present. af_id
// is required, since it identifies the link. The method may run twice for one link, on the
// conversion data and then on the link's parameters, and the seen mark stops the second run.
void DeepLinkProcessor::GameAfParamsHandler(const Query& shareData) {
    if (!shareData.Contains("af_id")) return Say(LogLevel::Warning, "No af id in shareData. Doing nothing");
    const std::string id = TextOf(shareData, "af_id");
    if (IsLinkSeen(id)) return Say(LogLevel::Information, "Link " + id + " already processed. Doing nothing.");
    if (shareData.Contains("af_ident")) {
        DeepLink->ReplayIdent = TextOf(shareData, "af_ident");
        DeepLink->Actions.insert(Action::PlayReplay);
        Say(LogLevel::Information, "Found replay " + DeepLink->ReplayIdent + " ");
    }
    if (shareData.Contains("af_name")) {
        DeepLink->AfName = TextOf(shareData, "af_name");
        DeepLink->Actions.insert(Action::SetAfName);
        Say(LogLevel::Information, "Setting referer " + DeepLink->AfName + " ");
    }
    if (shareData.Contains("af_squad")) SetAfSquad(shareData);
    // Marked last: if SetAfSquad throws, the id stays unmarked and the link can be tried again. An
    // invitation that is merely skipped does get the mark.
    SetLinkSeenInCurrentSession(id);
}

// The value of af_squad only shows that there is an invitation; the squad itself is named by
// squad_id. Without af_squad_invite the invitation is skipped with an error in the log, and
// without squad_id it throws.
void DeepLinkProcessor::SetAfSquad(const Query& shareData) {
    if (!shareData.Contains("af_squad_invite")) {
        return Say(LogLevel::Error, "Af has af_squad, but not af_squad_invite. Old invite? Skipping");
    }
    if (!shareData.Contains("squad_id")) throw FormatError("The invitation names no squad_id");
    // Both parts are read before DeepLink is touched, so id and invite belong to the same link.
    const DeepLinkData::Squad squad{TextOf(shareData, "squad_id"), TextOf(shareData, "af_squad_invite")};
    Say(LogLevel::Information, "Found an invitation to squad " + squad.afSquadId);
    DeepLink->AfSquad = squad;
    DeepLink->Actions.insert(Action::SetAfSquad);
}

// Texts for the log

template <class T> static std::string Listed(const T& record) {
    // Builds "name: value" pairs with commas between them, in the order in which ForEachField
    // visits the members.
    std::string text;
    ForEachField(record, [&](std::string_view name, const auto& member) {
        text.append(text.empty() ? "" : ", ").append(name).append(": ");
        // Chosen at compile time for members that point to something with its own ToString, here
        // the optional Flags of DataUrlParams. If they are not set, the name stands with nothing
        // behind it. Texts and switches take the other branch.
        if constexpr (requires { member->ToString(); }) {
            if (member) text += member->ToString();
        } else {
            text += WriteField(member).ToText();
        }
    });
    return text;
}

std::string DataUrlParams::ToString() const {
    return Listed(*this);
}

std::string DataUrlParamsFlags::ToString() const {
    return Listed(*this);
}

static const RegisteredService<DeepLinkProcessor> service;

} // namespace orvanta
