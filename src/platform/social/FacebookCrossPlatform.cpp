/*
 * Sends Graph API requests over plain web calls with a token given at construction. FetchMe and
 * GraphRequest both go through Ask, which returns an error text, or "" once the reader has filled
 * the answer.
 */
#include "platform/social/FacebookCrossPlatform.h"

#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/WebRequest.h"

namespace orvanta {

// {"id", "name"} becomes "?fields=id,name", and an empty list adds nothing.
std::string FacebookCrossPlatform::GetFieldsStr(const std::vector<std::string>& fields) {
    return fields.empty() ? "" : "?fields=" + Strings::Join(",", fields);
}

Task<FacebookCrossPlatform::FetchMeResponseData> FacebookCrossPlatform::FetchMe() {
    // Not a coroutine: it passes on the request's task, or returns a finished one that holds the
    // error.
    if (!_token.empty()) return GraphRequest<FetchMeResponseData>("me", {"id", "name"});
    FetchMeResponseData answer;
    answer.Error = "FetchMe -> string.IsNullOrEmpty(_token)";
    zoLog::Error(this, answer.Error);
    return Task<FetchMeResponseData>::Done(answer);
}

Task<std::string> FacebookCrossPlatform::Ask(std::string query, std::vector<std::string> fields,
                                             Callback<void(const Dictionary&)> read) {
    if (_token.empty()) {
        const std::string error = "GraphRequest -> facebook access_token is empty";
        zoLog::Error(this, error);
        co_return error;
    }
    const std::string address =
        StartSettings::Text("social_graph_url", "https://graph.facebook.com/") + query + GetFieldsStr(fields);
    // Logged before the token is joined on; building the full address earlier would write the
    // token to the log.
    zoLog::Info(this, "GraphRequest -> url: " + address);
    try {
        WebRequest request("POST", address + "&access_token=" + Uri::Escape(_token));
        co_await request.Send();
        if (!request.Error().empty()) {
            zoLog::Error(this, "GraphRequest -> error: " + request.Error());
            co_return request.Error();
        }
        zoLog::Debug(this, "GraphRequest -> downloadHandler.text: " + request.Text());
        // Stays inside the try, so that an unreadable answer becomes an error text like a failed
        // request.
        read(*DictionaryConverter::ReadJson(request.Text()));
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("GraphRequest -> Error while deserializing facebook request: {0}", error.what()));
        co_return error.what();
    }
    co_return "";
}

} // namespace orvanta
