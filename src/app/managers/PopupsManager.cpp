/*
 * Puts up popups as one chain of tools: without a root the next popup becomes it, otherwise it is
 * added as a child of the newest tool. ShowPopups first clears other things off the screen, then
 * waits before each popup for the support tool to close and, where the popup asks for it, for the
 * preloader. Several lists can be under way at once, as ShowHouston does not await its own, and
 * they share the root and the count of waiting lists.
 */
#include "app/managers/PopupsManager.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/BrowserManager.h"
#include "app/managers/BrowserSession.h"
#include "app/managers/CustomSupportManager.h"
#include "app/managers/MessagesManager.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "sync/records/PopupParameters.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/Tools.h"
#include "tools/dialogs/MainPopupTool.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

PopupsManager::PopupsManager(Container& container, Lazy<BlurScreenManager>& blurScreenManager,
                             Lazy<BrowserManager>& browserManager, Lazy<CustomSupportManager>& customSupportManager,
                             Lazy<GameCamera>& gameCamera, Lazy<MessagesManager>& messagesManager,
                             Lazy<Tools>& toolsRoot)
    : _container(container)
    , _blurScreenManager(blurScreenManager)
    , _browserManager(browserManager)
    , _customSupportManager(customSupportManager)
    , _gameCamera(gameCamera)
    , _messagesManager(messagesManager)
    , _toolsRoot(toolsRoot) {}

PopupsManager::~PopupsManager() = default;

Task<> PopupsManager::ShowPopups(std::vector<Ref<PopupParameters>> popups) {
    if (BrowserSession* session = _browserManager.Get().CurrentBrowserSession()) session->CloseView();
    zoLog::Debug(this, "Showing popups");
    _blurScreenManager.Get().DisableBlurScreen3DModelAndHideText();
    _messagesManager.Get().StopCurrentInboxNotification();
    if (!popups.empty()) _toolsRoot.Get().SaveHierarchy();

    // The failure is held back until the count is lowered. Otherwise one broken wait would leave
    // HasPopupsOrPlaningToShow true for good.
    std::exception_ptr failure;
    bool isWaiting = false;
    try {
        for (const Ref<PopupParameters>& popup : popups) {
            co_await Frame::Until([this] { return !_customSupportManager.Get().CustomSupportToolIsActive(); });
            if (popup->WaitTillPreloaderFinished()) {
                // A list counts once, however many of its popups wait: with three of them exchange
                // gives false only the first time, so the count goes up by 1 and later down by 1.
                if (!std::exchange(isWaiting, true)) ++_waitingLists;
                co_await WaitForPreloader();
            }
            Show(popup);
        }
    } catch (...) {
        failure = std::current_exception();
    }
    if (isWaiting) --_waitingLists;
    if (failure) std::rethrow_exception(failure);
}

Task<> PopupsManager::WaitForPreloader() {
    // The map comes to rest in this time.
    static constexpr float pause = 2;
    co_await Frame::Until([this] {
        return !_blurScreenManager.Get().ShowingPreloader() && _gameCamera.Get().GameCameraMode() == CameraMode::Normal;
    });
    co_await Frame::Delay(pause, TimeKind::Game);
}

void PopupsManager::Show(const Ref<PopupParameters>& popup) {
    auto tool = _container.Get<Factory<MainPopupTool, MapView*, Ref<PopupParameters>>>().Create(nullptr, popup);
    // Asked after the waits, since another list may have set a root or the chain may have been
    // destroyed meanwhile.
    if (_mainPopupTool) {
        _mainPopupTool->GetLatestChildOrOurself()->AddChildTool(tool).Forget();
    } else {
        // Stored before the setup starts, so a popup shown while it still runs becomes a child and
        // not a second root.
        _mainPopupTool = tool;
        _mainPopupTool->SetupTool({}).Forget();
    }
}

void PopupsManager::ShowHouston(const std::vector<Ref<Errors>>& errors) {
    auto popup = New<PopupParameters>();
    popup->popup_type = "houston";
    popup->errors = errors;
    ShowPopups({popup}).Forget();
}

void PopupsManager::UpdatePopupMsg(std::string_view message) {
    const auto tool = _mainPopupTool ? As<MainPopupTool>(_mainPopupTool->GetLatestChildOrOurself()) : nullptr;
    if (tool) tool->UpdateMessageTextFormPopup(message);
}

void PopupsManager::DestroyMainPopupTool() {
    // The member is emptied before Destroy, so code that runs during it already finds no active
    // popup. The event fires even when there was no tool.
    if (const Ref<MainPopupTool> tool = std::exchange(_mainPopupTool, nullptr)) tool->Destroy(false);
    MainPopupToolDestroyed();
}

bool PopupsManager::RestartAppPopupIsActive() const {
    return _mainPopupTool && _mainPopupTool->RestartAppPopupIsActive();
}

static const RegisteredService<PopupsManager> service;

} // namespace orvanta
