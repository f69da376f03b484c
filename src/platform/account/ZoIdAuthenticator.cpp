#include "platform/account/ZoIdAuthenticator.h"

#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "model/rules/RequestHelper.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

Task<ZoIdAuthenticator::Account> ZoIdAuthenticator::Authenticate(CancellationToken cancellationToken) {
    _logger.Write(LogLevel::Information, "Starting ZoId authentication flow");
    const ZoIdSdkAdapterInfoDto info = co_await _zoIdWebGLLib.SdkGetInfo().With(cancellationToken);
    _logger.Write(LogLevel::Information, "The game token was received");

    const auto meta = New<Dictionary>();
    meta->Set("game_version", _buildSettings.version);
    const auto request = New<Dictionary>();
    request->Set("game_jwt_token", info.ZoId.GameToken);
    request->Set("meta", meta);
    SendHttpRequestOptions options = SendHttpRequestOptions::Default; // a copy: other requests keep theirs
    options.MaxRetriesCount = 4;
    const RequestHelper::RequestRouteResponse answer = co_await _requestHelper.RequestRoute(
        "/authenticate/zoid/auth", Json::Write(request), cancellationToken, options);
    if (answer.Response->IsErrored()) throw InvalidOperationError("The sign-in failed: " + answer.Response->Error);
    _logger.Write(LogLevel::Information, "The server has answered the sign-in");

    const Value record = Json::Read(answer.DataString.value_or(""));
    if (!record.AsDictionary()) throw JsonError("The answer to the sign-in is no object");
    co_return Account{(*record.AsDictionary())["uid"].ToText(), (*record.AsDictionary())["uid_token"].ToText()};
}

} // namespace orvanta
