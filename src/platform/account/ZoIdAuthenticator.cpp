/*
 * Trades the token of the page's account library for a game uid and its token. Authenticate runs
 * three steps in turn: ask the library, post to the server, read the answer. A failure in one ends
 * the flow with an exception, so a caller gets a complete record or none.
 */
#include "platform/account/ZoIdAuthenticator.h"

#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "model/rules/RequestHelper.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

Task<ServerZoIdGenerateUidTokenResponse> ZoIdAuthenticator::Authenticate(CancellationToken cancellationToken) {
    _logger.Write(LogLevel::Information, "Starting ZoId authentication flow");
    _logger.Write(LogLevel::Information, "Getting game jwt token");
    const ZoIdSdkAdapterInfoDto info = co_await _zoIdWebGLLib.SdkGetInfo().With(cancellationToken);
    _logger.Write(LogLevel::Information, "The game token was received");

    const ServerZoIdGenerateUidTokenRequest request{info.ZoId.GameToken, {_buildSettings.version}};
    // The options are copied, so that other requests keep theirs.
    SendHttpRequestOptions options = SendHttpRequestOptions::Default;
    options.MaxRetriesCount = 4;
    const RequestHelper::RequestRouteResponse answer = co_await _requestHelper.RequestRoute(
        "/authenticate/zoid/auth", Json::WriteRecord(request), cancellationToken, options);
    // Checked before the body is read, so a refusal is reported with the server's own error text.
    if (answer.Response->IsErrored()) throw InvalidOperationError("The sign-in failed: " + answer.Response->Error);
    _logger.Write(LogLevel::Information, "The server has answered the sign-in");

    // A missing body is read as empty text; when no record comes of it, the error below is thrown.
    const auto account = Json::ReadRecord<ServerZoIdGenerateUidTokenResponse>(answer.DataString.value_or(""));
    if (!account) throw JsonError("The answer to the sign-in is empty");
    co_return *account;
}

} // namespace orvanta
