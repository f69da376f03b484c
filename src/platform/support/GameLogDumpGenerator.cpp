/*
 * Builds the text of a log dump: a header with the build, the platform and the time spent in Lua
 * functions, joined to the log that LogManager holds.
 */
#include "platform/support/GameLogDumpGenerator.h"

#include "core/log/LogHolderTextGenerator.h"
#include "core/log/LogManager.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "net/messages/AnalyticsUserPlatform.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {

Task<std::string> GameLogDumpGenerator::Generate() {
    // Awaited up front because AddHeader, called back while the text is built, is a plain function
    // and cannot wait.
    const AnalyticsUserPlatform platform = co_await _analyticsHelpers.GetAnalyticsUserPlatform();
    co_return LogManager::GenerateLogHolderLogs().BuildLogsString(
        [&](std::string& text) { AddHeader(text, platform); });
}

void GameLogDumpGenerator::AddHeader(std::string& text, AnalyticsUserPlatform platform) const {
    const BuildSettingsAsset& build = _buildSettings;
    text += Format("BuildVersion = {0}\nBuildVersionNumber = {1}\nAiVersion = {2}\nMinAiVersion = {3}\n", build.version,
                   build.versionNumber, build.aiVersion, build.minAiVersionSupport);
    text += Format("DevelopBuild = {0}\nGitCommit = {1}\nCurrentPlatform = {2}\nCurrentAnalyticsPlatform = {3}\n",
                   build.developBuild, build.gitCommit, PlatformHelper::currentPlatform(), platform);

    // Sorted as a copy, which leaves the helper's own statistics in their order.
    std::vector<std::pair<std::string, LuaFunctionStat>> functions(_luaHelper.LuaFunctionsStat().begin(),
                                                                   _luaHelper.LuaFunctionsStat().end());
    // The costliest functions come first, and equal sums keep their order: 3, 10, 3 becomes 10, 3,
    // 3.
    std::ranges::stable_sort(functions, std::greater(), [](const auto& function) { return function.second.SumMs; });
    text += "->-S- LUA FUNCTIONS STAT ->-S-\n";
    for (const auto& [name, stat] : functions) text += name + stat.ToString() + "\n";
    text += "-<-E- LUA FUNCTIONS STAT -<-E-\n";
}

} // namespace orvanta
