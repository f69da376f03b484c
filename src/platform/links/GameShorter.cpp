/*
 * Makes the link for one share. The constructor writes the build version and the share parameters
 * into a JSON text and hands it to a Shorter, to which the other public methods pass their calls.
 * The parameters are fixed at that point, so a name changed later does not reach this link.
 */
#include "platform/links/GameShorter.h"

#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Json.h"
#include "platform/account/UserInfo.h"
#include "platform/links/Shorter.h"

namespace orvanta {

// The user info must be set in the initialiser list, because ShareParameters reads it in the body.
GameShorter::GameShorter(const GameShorterParams& gameShorterParams, BuildSettingsAsset& buildSettings,
                         UserInfo& userInfo)
    : _userInfo(userInfo) {
    const auto info = New<Dictionary>();
    info->Set("build_version", buildSettings.version);
    info->Set("af", ShareParameters(gameShorterParams));
    _shorter = New<Shorter>(GlobalConstants::GAME_NAME_SMALL, userInfo.uniqueIdentifier(),
                            StartSettings::Text("link_service_key"), NameOf(PlatformHelper::currentPlatform()), "",
                            Json::Write(info));
}

GameShorter::~GameShorter() = default;

Ref<Dictionary> GameShorter::ShareParameters(const GameShorterParams& params) const {
    const auto af = New<Dictionary>();
    af->Set("pid", params.ShareFrom);
    af->Set("c", static_cast<int32_t>(PlatformHelper::currentPlatform()));
    const std::string& name = _userInfo.userName();
    if (!params.DontAddAfNameParam && !name.empty()) af->Set("af_name", name);
    if (!params.SquadName.empty()) {
        af->Set("af_squad", params.SquadName);
        // An invitation needs a squad name, the flag and a real id.
        if (params.CreateSquadInvite && params.SquadId != -1) {
            zoLog::Info(this, "Adding squad invite");
            // The squad id and the user id are joined without a separator: squad 7 and user "U"
            // give the digest of "7U". The sender's name is put before it even when
            // DontAddAfNameParam leaves out "af_name".
            const std::string signature =
                CryptoUtils::GetMd5HexDigestFromString(std::to_string(params.SquadId) + _userInfo.uniqueIdentifier());
            af->Set("af_squad_invite", name + ":" + signature);
        }
    }
    if (!params.ReplayIdent.empty()) af->Set("af_ident", params.ReplayIdent);
    if (params.AdditionalAfParams) {
        // These come last so that they can replace the values above, for example "pid".
        for (const auto& [key, value] : *params.AdditionalAfParams) af->Set(key, value);
    }
    return af;
}

Task<> GameShorter::Request() {
    return _shorter->CreateLink();
}

const std::string& GameShorter::CurrentUrl() const {
    return _shorter->CurrentUrl();
}

} // namespace orvanta
