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

class PopupsManager { // the server's popups, each on top of those before it
public:
    PopupsManager(Container& container, Lazy<BlurScreenManager>& blurScreenManager,
                  Lazy<BrowserManager>& browserManager, Lazy<CustomSupportManager>& customSupportManager,
                  Lazy<GameCamera>& gameCamera, Lazy<MessagesManager>& messagesManager, Lazy<Tools>& toolsRoot);
    ~PopupsManager();

    inline static Event<> MainPopupToolDestroyed;
    Task<> ShowPopups(std::vector<Ref<PopupParameters>> popups); // ends when all are up, not when they are closed
    void ShowHouston(const std::vector<Ref<Errors>>& errors);    // the screen of connection errors
    void UpdatePopupMsg(std::string_view message);               // of the one on top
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
    int32_t _waitingLists = 0; // those with a popup that waits for the preloader
};

} // namespace orvanta
