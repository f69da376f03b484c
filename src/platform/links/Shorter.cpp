/*
 * Turns the details of a share into a link, and reads back what the link service knows of one. The
 * constructor packs six texts into a JSON record and builds a long link that carries the record in
 * its path, so a link exists before a request is made. CreateLink posts the same bytes and puts
 * the short link in its place when the answer holds one. RequestLinkData needs no object: it
 * checks the host of a given link against two domain settings and then fetches its record. Failed
 * requests end in the log or in the returned error text, not in an exception.
 */
#include "platform/links/Shorter.h"

#include "config/ConfigConstants.h"
#include "core/log/LogManager.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/WebRequest.h"
#include "platform/links/LinkSecrets.h"

namespace orvanta {
namespace {

struct LinkRequest {
    std::string Key, Query, Game, Platform, Uid, Info;
    static constexpr DataName DataNames[] = {{"Key", "key"},           {"Query", "query"}, {"Game", "game"},
                                             {"Platform", "platform"}, {"Uid", "uid"},     {"Info", "info"}};
    BOOST_DESCRIBE_CLASS(LinkRequest, (), (Key, Query, Game, Platform, Uid, Info), (), ())
};

struct CreateLinkResponse {
    std::string ShortURL;
    static constexpr DataName DataNames[] = {{"ShortURL", "short_url"}};
    BOOST_DESCRIBE_CLASS(CreateLinkResponse, (), (ShortURL), (), ())
};

// The callers put whole addresses and answers into their messages, so the masking is done here
// once and not at each call.
void Say(LogLevel level, const std::string& message, std::exception_ptr error = nullptr) {
    LogManager::GetLogger<Shorter>().Write(level, LinkSecrets::Masked(message), std::move(error));
}

// An answer without a record becomes an exception, so the callers handle it in the same catch as a
// malformed one.
template <class T> T ReadAnswer(const WebRequest& request) {
    std::optional<T> answer = Json::ReadRecord<T>(request.Text());
    if (!answer) throw FormatError("The answer is empty");
    return *std::move(answer);
}

// The setting is a list separated by spaces. Empty pieces are skipped because each host ends with
// an empty text: one doubled space would otherwise match them all.
bool AnyDomain(std::string_view setting, const std::function<bool(const std::string& domain)>& condition) {
    return std::ranges::any_of(Strings::Split(StartSettings::Text(setting), ' '),
                               [&](const std::string& domain) { return !domain.empty() && condition(domain); });
}

bool IsKnown(const std::string& host) { // The name of a stranger may end like one of ours.
    // With "ours.test" in the setting, "ours.test" and "go.ours.test" pass, while "yours.test"
    // fails for want of the dot.
    return AnyDomain("link_domains",
                     [&](const std::string& domain) { return host == domain || host.ends_with("." + domain); });
}

bool IsBanned(const std::string& host) {
    // Here a bare ending is enough: the entry "ours.test" bans "yours.test" too, so refusing
    // matches more widely than admitting.
    return AnyDomain("banned_link_domains", [&](const std::string& domain) { return host.ends_with(domain); });
}

} // namespace

Shorter::Shorter(std::string_view game, std::string_view uid, std::string_view key, std::string_view platform,
                 std::string_view query, std::string_view info) {
    // Filled by position, and the record's order differs from that of the parameters. Six texts in
    // a wrong order would still compile.
    const LinkRequest request{std::string(key),      std::string(query), std::string(game),
                              std::string(platform), std::string(uid),   std::string(info)};
    const Ref<Dictionary> record = WriteFields(request);
    const std::string json = Json::Write(record);
    // The text to send was written above with the key in it. The key leaves the record now, so
    // that the log line shows the other five fields.
    record->Remove("key");
    Say(LogLevel::Trace, Json::Write(record));
    _data.assign(json.begin(), json.end());
    _currentUrl = ConfigConstants::go_server_url + "/s/" + ToBase64(_data);
}

Shorter::~Shorter() = default;

Task<> Shorter::CreateLink() {
    try {
        WebRequest request("POST", ConfigConstants::go_server_url);
        request.SetBody(_data);
        request.SetHeader("Content-Type", "application/json");
        request.SetTimeout(CreateLinkTimeoutSeconds);
        co_await request.Send();
        // Other results go on to the reading below.
        if (request.Result() == WebResult::ConnectionError) {
            Say(LogLevel::Error, "Error while getting short url: " + request.Error());
            co_return;
        }
        try {
            const auto answer = ReadAnswer<CreateLinkResponse>(request);
            if (!answer.ShortURL.empty()) _currentUrl = answer.ShortURL;
            Say(LogLevel::Information, "Short url request done. Response: " + request.Text());
        } catch (const std::exception&) {
            Say(LogLevel::Error, "Response deserialization error", std::current_exception());
        }
    } catch (const std::exception&) {
        Say(LogLevel::Error, "Error creating short link", std::current_exception());
    }
}

Task<RequestLinkDataResponse> Shorter::RequestLinkData(Uri link) {
    const std::string address = link.ToText();
    if (!IsKnown(link.Host())) {
        Say(LogLevel::Error, "Trying to request unknown link domain " + address);
        co_return RequestLinkDataResponse{"unknown_domain", {}};
    }
    // This comes after the check for known domains, so one subdomain of a known domain can still
    // be shut out.
    if (IsBanned(link.Host())) {
        Say(LogLevel::Error, "Trying to request banned link domain " + address);
        co_return RequestLinkDataResponse{"banned_domain", {}};
    }
    try {
        WebRequest request("GET", address);
        request.SetHeader("Content-Type", "application/json");
        request.SetHeader("Accept", "application/json");
        request.SetTimeout(CreateLinkTimeoutSeconds); // The start of the game waits for it.
        // The checks above saw the host of this address and are not repeated during the request.
        request.StayWithHost();
        co_await request.Send();
        if (request.Result() == WebResult::ConnectionError) {
            Say(LogLevel::Error, "Error while getting short url " + request.Error());
            co_return RequestLinkDataResponse{request.Error(), {}};
        }
        Say(LogLevel::Information, "Short url data request done. Response: " + request.Text());
        // The inner try tells an unreadable answer from a failed request: the first gives a fixed
        // error name, the second the text of the exception.
        try {
            co_return RequestLinkDataResponse{"", ReadAnswer<LinkDataResponse>(request)};
        } catch (const std::exception&) {
            Say(LogLevel::Error, "Response deserialization error: ", std::current_exception());
            co_return RequestLinkDataResponse{"deserialization_error", {}};
        }
    } catch (const std::exception& error) {
        Say(LogLevel::Error, "Error making request", std::current_exception());
        co_return RequestLinkDataResponse{error.what(), {}};
    }
}

} // namespace orvanta
