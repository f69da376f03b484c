/*
 * Numbers the kinds of tutorial explicitly and describes them for reflection; a new one goes into
 * both lists.
 */
#pragma once

namespace orvanta {

enum class AnalyticsEventTutorialProgressTutorialType : int32_t {
    StartTutorial = 0,
    LuaTimerTutorial = 1,
    LuaChangeTutorial = 2,
    LuaToolTutorial = 3,
    LuaInboxTutorial = 4
};
BOOST_DESCRIBE_ENUM(AnalyticsEventTutorialProgressTutorialType, StartTutorial, LuaTimerTutorial, LuaChangeTutorial,
                    LuaToolTutorial, LuaInboxTutorial)

} // namespace orvanta
