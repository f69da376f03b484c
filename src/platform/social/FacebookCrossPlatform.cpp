#include "platform/social/FacebookCrossPlatform.h"

#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/WebRequest.h"

namespace orvanta {

std::string FacebookCrossPlatform::AddressOf(std::string_view query, const std::vector<std::string>& fields) {
    const std::string base = StartSettings::Text("social_graph_url", "https://graph.facebook.com/");
    return Format("{0}{1}{2}", base, query, fields.empty() ? "" : "?fields=" + Strings::Join(",", fields));
}

Task<FacebookCrossPlatform::FetchMeResponseData> FacebookCrossPlatform::FetchMe() {
    const Ref self(this);
    FetchMeResponseData answer;
    if (_token.empty()) {
        answer.Error = "FetchMe -> string.IsNullOrEmpty(_token)";
        zoLog::Error(this, answer.Error);
        co_return answer;
    }
    const std::string address = AddressOf("me", {"id", "name"});
    zoLog::Info(this, "GraphRequest -> url: " + address);
    try {
        WebRequest request("POST", address + "&access_token=" + Uri::Escape(_token));
        co_await request.Send();
        answer.Error = request.Error();
        if (answer.IsError()) {
            zoLog::Error(this, "GraphRequest -> error: " + answer.Error);
            co_return answer;
        }
        const Value me = Json::Read(request.Text());
        if (!me.AsDictionary()) throw FormatError("The answer is no record");
        answer.Id = (*me.AsDictionary())["id"].ToText();
        answer.Name = (*me.AsDictionary())["name"].ToText();
    } catch (const std::exception& error) {
        answer.Error = error.what();
        zoLog::Error(this, "GraphRequest -> Error while deserializing facebook request: " + answer.Error);
    }
    co_return answer;
}

} // namespace orvanta
