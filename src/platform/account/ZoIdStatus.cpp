/*
 * Turns moments of the player's progress into a localised status line and hands it to the web
 * page's library. Each public method picks a format key, a priority and its own arguments;
 * SetStatus puts the player's name and the squad text before them, then formats, logs and sends.
 * An Error on the way ends as a warning in the log, so the caller's own work goes on.
 */
#include "platform/account/ZoIdStatus.h"

#include "config/GlobalConstants.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

using Formats = GlobalConstants::ZoIdStatusFormatStrings;

void ZoIdStatus::SetStatusEntryGame() {
    SetStatus(Formats::OnStartGame, 1);
}

void ZoIdStatus::SetStatusVictoryInBattle() {
    SetStatus(Formats::OnBattleWin, 5);
}

void ZoIdStatus::SetStatusCommandCenterNewLvl(int32_t level) {
    SetStatus(Formats::OnCCUpgrage, 100, {std::to_string(level)});
}

void ZoIdStatus::SetStatusConstructionAndUpgrade(const std::string& name, int32_t level) {
    SetStatus(Formats::OnAnyBuildUpgrade, 10, {name, std::to_string(level)});
}

void ZoIdStatus::SetStatusAchievementUnlocked(const std::string& name) {
    SetStatus(Formats::OnAchievementUnlock, 50, {name});
}

std::string ZoIdStatus::GetSquadText() const {
    const Ref<SquadBasicInfo> squad = _libModel.m_ourSquadBasicInfo;
    // An empty text still takes its place among the arguments, so the positions after it do not
    // shift.
    if (!squad || squad->name.empty()) return {};
    return FormatOrAsIs(L10N::GetLocalizedOrInputValue(Formats::SquadPrefix), "\"" + squad->name + "\"");
}

void ZoIdStatus::SetStatus(std::string_view formatKey, int32_t priority, std::vector<std::string> arguments) {
    try {
        // A caller's own arguments start at position 2: "Wall" at level 3 gives name, squad,
        // "Wall", "3".
        std::vector<std::string> texts{_userInfo.userName(), GetSquadText()};
        texts.insert(texts.end(), arguments.begin(), arguments.end());
        const std::vector<FormatArg> values(texts.begin(), texts.end());
        const std::string status = FormatListOrAsIs(L10N::GetLocalizedOrInputValue(formatKey), values);
        _logger.Write(LogLevel::Information, status);
        // The check comes after the log line, so the finished text can be read on every platform.
        if (!PlatformHelper::IsZoIdWebGlPlatform())
            return _logger.Write(LogLevel::Information, "Set ZoIdStatus is not supported on this platform!");
        _zoIdWebGLLib.SdkSetStatus({_userInfo.userName(), status, priority});
    } catch (const Error& error) {
        _logger.Write(LogLevel::Warning, "Error during ZoIdStatus " + error.Message());
    }
}

} // namespace orvanta
