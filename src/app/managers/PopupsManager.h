#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class BlurScreenManager;
class BrowserManager;
class CustomSupportManager;
class Errors;
class GameCamera;
class MainPopupTool;
class MessagesManager;
class PopupParameters;
class Tools;

// Shows the server's popups, each on top of those before it.
class PopupsManager {
public:
    PopupsManager(Container& container, Lazy<BlurScreenManager>& blurScreenManager,
                  Lazy<BrowserManager>& browserManager, Lazy<CustomSupportManager>& customSupportManager,
                  Lazy<GameCamera>& gameCamera, Lazy<MessagesManager>& messagesManager, Lazy<Tools>& toolsRoot);
    ~PopupsManager();

    inline static Event<> MainPopupToolDestroyed;
    // Ends when all popups are up, not when they are closed.
    Task<> ShowPopups(std::vector<Ref<PopupParameters>> popups);
    // Shows the screen of connection errors.
    void ShowHouston(const std::vector<Ref<Errors>>& errors);
    // Changes the message of the popup on top.
    void UpdatePopupMsg(std::string_view message);
    void DestroyMainPopupTool();
    bool AnyPopupIsActive() const { return _mainPopupTool != nullptr; }
    bool RestartAppPopupIsActive() const;
    bool HasPopupsOrPlaningToShow() const { return _waitingLists > 0 || AnyPopupIsActive(); }

private:
    Task<> WaitForPreloader();
    void Show(const Ref<PopupParameters>& popup);

    Container& _container;
    Lazy<BlurScreenManager>& _blurScreenManager;
    Lazy<BrowserManager>& _browserManager;
    Lazy<CustomSupportManager>& _customSupportManager;
    Lazy<GameCamera>& _gameCamera;
    Lazy<MessagesManager>& _messagesManager;
    Lazy<Tools>& _toolsRoot;
    Ref<MainPopupTool> _mainPopupTool;
    // Counts the lists with a popup that waits for the preloader.
    int32_t _waitingLists = 0;
};

} // namespace orvanta
