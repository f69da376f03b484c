#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "debug/console/DebugTool.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"

namespace orvanta {

void ReplayCheckManagerLaunchOptions::BecomeChecker(std::string uid) {
    PlatformHelper::IsReplayChecker = PlatformHelper::IsDemoOrReplayChecker = true;
    DebugTool::EnableAsyncInstantiateUnits = false; // It has no views to wait for.
    _givenUid = std::move(uid);
}

void ReplayCheckManagerLaunchOptions::ReadCommandLineArgs() {
    EndsWithoutReplay = !_givenUid.empty();
    HttpServerPort = StartSettings::Text("checker_port");
    if (!_givenUid.empty()) _userInfo.Set_admin_id(_givenUid);
    zoLog::Info(this, "Initialized");
}

// The forced idents are asked for in turn, and the last one for ever. One that is not among them is asked for once.
std::string ReplayCheckManagerLaunchOptions::GetForceIdentForReplayChecker() {
    std::string ident = ForceIdentForReplayChecker;
    if (ident.empty() || std::ranges::count(_launchOptions.ForcedReplayCheckerReplayIdents, ident) > 0) {
        ident = _launchOptions.ForcedReplayCheckerReplayIdent();
        _launchOptions.IncrementForcedReplayCheckerReplayIdentIndex();
    }
    if (const std::string& next = _launchOptions.ForcedReplayCheckerReplayIdent(); !next.empty())
        ForceIdentForReplayChecker = next;
    return ident;
}

} // namespace orvanta
