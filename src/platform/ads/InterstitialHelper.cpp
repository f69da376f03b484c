/*
 * Asks the portal for an advert when the main builder tool becomes the top tool. Initialize
 * subscribes to the tool changes, provided that the platform fits and the cooldown is not 0.
 * ShowInterstitialIfReady then checks the tutorial, the cooldown, the portal's answer and the
 * player's place, in this order. The destructor removes the subscription if it was made.
 */
#include "platform/ads/InterstitialHelper.h"

#include "app/root/AppViews.h"
#include "config/ConfigConstants.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"
#include "model/world/LibModel.h"
#include "net/messages/AnalyticsUserPlatform.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "tools/chain/Tools.h"
#include "tools/hud/MainBuilderTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

InterstitialHelper::InterstitialHelper(ZoIdWebGLLib& zoIdWebGLLib, Tools& tools, AnalyticsHelpers& analyticsHelpers,
                                       AppViews& appViews, LibModel& libModel, LoggerOf<InterstitialHelper>& logger)
    : _zoIdWebGLLib(zoIdWebGLLib)
    , _tools(tools)
    , _analyticsHelpers(analyticsHelpers)
    , _appViews(appViews)
    , _libModel(libModel)
    , _logger(logger) {}

InterstitialHelper::~InterstitialHelper() {
    if (_listens) _tools.TopToolChanged.Remove(this, &InterstitialHelper::OnTopToolChanged);
}

Task<> InterstitialHelper::Initialize() {
    if (ConfigConstants::interstitial_ads_cooldown == 0) co_return;
    if (co_await _analyticsHelpers.GetAnalyticsUserPlatform() != AnalyticsUserPlatform::WebGlYandexGames) co_return;
    // The flag is tested after the await, so of two overlapping calls only the first to get here
    // subscribes.
    if (std::exchange(_listens, true)) co_return;
    _logger.Write(LogLevel::Information, "InterstitialHelper: Initialize");
    _tools.TopToolChanged.Add(this, &InterstitialHelper::OnTopToolChanged);
}

void InterstitialHelper::OnTopToolChanged(ToolBase* tool) {
    if (dynamic_cast<MainBuilderTool*>(tool)) ShowInterstitialIfReady().Forget();
}

bool InterstitialHelper::IsAtHome() const {
    const BuilderMapView* home = _appViews.CityMapView();
    return home && dynamic_cast<MainBuilderTool*>(home->ActiveTool().get());
}

Task<> InterstitialHelper::ShowInterstitialIfReady() {
    if (!_libModel.TutorialCompleted()) co_return;
    const float now = Time::Now();
    if (now - _lastInterstitialCheckTime < static_cast<float>(ConfigConstants::interstitial_ads_cooldown)) co_return;
    // The time is stored before the portal is asked, so a refusal or an error uses up the cooldown
    // too. With a cooldown of 60 and a check at 100, the next one passes from 160 on.
    _lastInterstitialCheckTime = now;
    try {
        // The player may have left the base during the wait, so his place is looked up after the
        // answer.
        if (!(co_await _zoIdWebGLLib.AdsIsInterstitialReady()).Success || !IsAtHome()) co_return;
        co_await _zoIdWebGLLib.AdsShowInterstitial();
    } catch (const Error& error) {
        _logger.Write(LogLevel::Warning, "No advert between screens: " + error.Message());
    }
}

} // namespace orvanta
