/*
 * Puts a cover over the game while a synchronisation runs and takes it away again, switching the
 * interface sounds and the screen timeout along with it. SetBlurScreen creates the cover or uses
 * the one there is, and DisableBlurScreen destroys it. A preloader has precedence: while it shows,
 * no cover is made, and its signal removes an active one. Apart from that, two static values
 * record whether the screen has been free for long enough.
 */
#include "app/managers/BlurScreenManager.h"

#include "app/managers/ScreenTimeout.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "app/start/Preloader.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Time.h"
#include "model/world/LibModel.h"
#include "tools/dialogs/BlurScreenTool.h"
#include "ui/controls/GuiSoundController.h"

namespace orvanta {

static bool nothingShows = true;
// The lowest float lies before any time, so the screen counts as free from the start, without a
// wait.
static float trustedFrom = std::numeric_limits<float>::lowest(); // real time

BlurScreenManager::BlurScreenManager(Container& container, SignalBus& signalBus, Lazy<AppGlobalState>& appGlobalState,
                                     Lazy<LibModel>& libModel, Lazy<Preloader>& preloader,
                                     Lazy<ScreenTimeout>& screenTimeout)
    : _signalBus(signalBus)
    , _container(container)
    , _appGlobalState(appGlobalState)
    , _libModel(libModel)
    , _preloader(preloader)
    , _screenTimeout(screenTimeout) {
    _signalBus.Subscribe<ShowPreloaderSignal>(this, &BlurScreenManager::OnShowPreloaderSignal);
}

BlurScreenManager::~BlurScreenManager() = default;

void BlurScreenManager::SetBlurScreen(std::string_view text, bool showButton, bool) {
    // The flag set on the next line also turns away later calls: a second call during the same
    // synchronisation changes neither text nor button. DisableBlurScreen leaves the flag as it is.
    if (_appGlobalState.Get().IsSyncInProgress() || ShowingPreloader()) return;
    _appGlobalState.Get().SetIsSyncInProgress(true);
    // The kind of cover is recognised by its text alone, so a search must pass exactly this
    // localised string for ShowsSearch to be true.
    _isSearch = text == GlobalConstants::LoadingTextStrings::Scanning.Text();
    _signalBus.Fire(ProcessRequestsSignal{true});
    GuiSoundController::PlayGuiSounds = false;
    if (!_blurScreenTool) {
        _blurScreenTool = _container.Get<Factory<BlurScreenTool, MapView*>>().Create(nullptr);
        _blurScreenTool->SetupTool({}).Forget();
    }
    _blurScreenTool->ShowBlurScreen().Forget();
    _blurScreenTool->SetText(text);
    // The button is hidden explicitly, because a cover that is used again may still show it from
    // the last time.
    if (showButton && _libModel.Get().TutorialCompleted()) {
        _blurScreenTool->ShowButton();
    } else {
        _blurScreenTool->HideButton();
    }
    _screenTimeout.Get().Loading();
}

void BlurScreenManager::DisableBlurScreen() {
    // The replay checker keeps its sounds off.
    if (!PlatformHelper::IsReplayChecker) GuiSoundController::PlayGuiSounds = true;
    Destroy();
    if (_appGlobalState.Get().BattleOrReplay()) {
        _screenTimeout.Get().InBattle();
    } else {
        _screenTimeout.Get().InBuilder();
    }
}

void BlurScreenManager::Destroy() {
    // The member is emptied before the tool is destroyed, so code that runs during the destruction
    // finds no cover here.
    if (const Ref<BlurScreenTool> tool = std::exchange(_blurScreenTool, nullptr)) tool->Destroy(false);
}

bool BlurScreenManager::HideReturnHomeButton() {
    if (_blurScreenTool) _blurScreenTool->HideButton();
    // Unlike ToolActive, this also counts a cover that is being destroyed.
    return _blurScreenTool != nullptr;
}

void BlurScreenManager::DisableBlurScreen3DModelAndHideText() {
    if (!_blurScreenTool) return;
    _blurScreenTool->Hide3DModel();
    _blurScreenTool->HideText();
}

void BlurScreenManager::Disable3DRenderer() {
    if (_blurScreenTool) _blurScreenTool->Disable3DRenderer();
}

bool BlurScreenManager::ToolActive() const {
    return _blurScreenTool && !_blurScreenTool->IsDestroying();
}

bool BlurScreenManager::AnyBlurScreenInteractiveUIElementsIsActive() const {
    return ToolActive() && _blurScreenTool->AnyInteractiveUIElementsIsActive();
}

bool BlurScreenManager::ShowingPreloader() const {
    return _preloader.Get().ToolActive();
}

bool BlurScreenManager::AnyPreloaderInteractiveUIElementsIsActive() const {
    return _preloader.Get().AnyInteractiveUIElementsIsActive();
}

bool BlurScreenManager::IsBlurScreenOrPreloaderNotActive() {
    // The comparison is strict: at exactly trustedFrom the screen doesn't count as free yet.
    return nothingShows && Time::Real() > trustedFrom;
}

void BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(bool value) {
    nothingShows = value;
    // Reported free at second 100, the screen counts as free after second 110. Each further call
    // with true starts the wait again; a call with false needs no time, as the flag alone is
    // enough.
    if (value) trustedFrom = Time::Real() + SettleTime;
}

void BlurScreenManager::OnShowPreloaderSignal(const ShowPreloaderSignal&) {
    if (ToolActive()) DisableBlurScreen();
}

static const RegisteredService<BlurScreenManager> service;

} // namespace orvanta
