/*
 * Declares a generator that collects the log and facts about the build into one text.
 */
#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class AnalyticsHelpers;
class BuildSettingsAsset;
class LuaHelper;
// The fixed underlying type lets AddHeader take the enum by value without its full definition.
enum class AnalyticsUserPlatform : int32_t;

class GameLogDumpGenerator { // the log as a support request carries it
public:
    GameLogDumpGenerator(BuildSettingsAsset& buildSettings, LuaHelper& luaHelper, AnalyticsHelpers& analyticsHelpers)
        : _buildSettings(buildSettings)
        , _luaHelper(luaHelper)
        , _analyticsHelpers(analyticsHelpers) {}
    Task<std::string> Generate();

private:
    void AddHeader(std::string& text, AnalyticsUserPlatform platform) const;

    // Held by reference, so all three have to outlive the generator.
    BuildSettingsAsset& _buildSettings;
    LuaHelper& _luaHelper;
    AnalyticsHelpers& _analyticsHelpers;
};

} // namespace orvanta
