#include "assets/remote/WebUtils.h"

#include "config/GlobalConstants.h"
#include "core/io/CoreCryptoUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Error.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/draw/Texture.h"
#include "engine/outside/WebRequest.h"
#include "platform/account/UserInfo.h"

namespace orvanta {

WebUtils::Query WebUtils::ParseQuery(std::string_view queryString) {
    Query query;
    for (const std::string& piece : Strings::Split(queryString, '&')) {
        const std::vector<std::string> parts = Strings::Split(piece, '=');
        if (parts.size() != 2) {
            continue;
        }
        const size_t start = parts[0].find_first_not_of("? "), end = parts[0].find_last_not_of("? ");
        std::string key = start == std::string::npos ? "" : parts[0].substr(start, end - start + 1);
        if (!query.Add(key, Uri::Unescape(Strings::Trim(parts[1])))) {
            throw ArgumentError("queryString", "the key " + key + " occurs twice");
        }
    }
    return query;
}

WebUtils::Query WebUtils::parseURL(std::string_view url) {
    const std::vector<std::string> parts = Strings::Split(url, '?');
    return parts.size() == 2 ? ParseQuery(parts[1]) : Query();
}

std::string WebUtils::toQueryString(const Query& query) {
    std::vector<std::string> pairs;
    for (const auto& [key, value] : query) {
        pairs.push_back(Uri::Escape(key) + "=" + Uri::Escape(value));
    }
    return Strings::Join("&", pairs);
}

bool WebUtils::KeepsSecrets(std::string_view url) {
    const Uri address(url);
    if (Strings::Lower(address.Scheme()) == "https") return true;
    const std::string host = address.Host();
    return host == "localhost" || host == "127.0.0.1" || host == "[::1]" || host == "::1";
}

bool WebUtils::CheckSupportedExternalImage(std::string_view url) {
    static const Regex picture(R"(\b((png)|(jpg)|(jpeg))\b)");
    return picture.Test(url);
}

Routine WebUtils::fetchImageAtUrl(std::string url, Callback<void(Handle<Texture2D>)> completionHandler) {
    constexpr std::string_view tag = "WebUtils -> fetchImageAtUrl";
    if (!CheckSupportedExternalImage(url)) {
        zoLog::Error(tag, "External image must be png or jpeg!");
        completionHandler({});
        co_return;
    }
    zoLog::Debug(tag, "Downloading image for url: " + url);
    std::optional<WebRequest> download;
    std::string failure;
    try {
        download.emplace("GET", url);
        download->Start();
    } catch (...) {
        failure = ErrorMessage(std::current_exception());
    }
    while (failure.empty() && !download->IsDone()) {
        co_yield Step();
    }
    if (failure.empty()) {
        failure = download->Error();
    }
    Handle<Texture2D> picture;
    if (failure.empty()) {
        zoLog::Debug(tag, "Done loading image for url: " + url);
        picture = Texture2D::Make(1, 1);
        picture->LoadImage(download->Data());
    } else {
        zoLog::Debug(tag, "Error attempting to load profile image: " + failure);
    }
    download.reset();
    completionHandler(picture);
}

static BytesView BytesOf(const std::string& text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

void IntegrationUrlGenerator::GenerateUrl(const IntegrationUrlData& data,
                                          const Callback<void(const std::string&)>& cb) {
    const std::string uid = StaticDependenciesHolder::UserInfo->uniqueIdentifier();
    auto externalUid = New<Dictionary>();
    externalUid->Set("uid", uid);
    externalUid->Set("game", GlobalConstants::GAME_NAME_SMALL);
    externalUid->Set("info", {});
    const std::string query =
        Core::CryptoUtils::ConvertBase64ToUrlFriendly(ToBase64(BytesOf(Json::Write(externalUid))));

    auto link = New<Dictionary>();
    link->Set("key", StartSettings::Text("integration_key"));
    link->Set("query", "external_uid=" + query);
    link->Set("game", data.GameRecipient);
    link->Set("uid", uid);
    const std::string address = data.GoUrl + "/s/";
    const std::string url = address + ToBase64(BytesOf(Json::Write(link)));

    // The rest of the address holds the key, too, so that isn't logged either.
    link->Remove("key");
    zoLog::Debug("IntegrationUrlGenerator", "GenerateUrl -> url: " + address +
                                                ", externalUid: " + Json::Write(externalUid, {.SkipNone = true}) +
                                                ", param_: " + Json::Write(link, {.SkipNone = true}));
    cb(url);
}

} // namespace orvanta
