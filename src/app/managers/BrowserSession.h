#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class BrowserCanvas;
class UISelectableItem;

// A page inside the game. The browser that would load and paint it is no part of the program: whoever has one gives the
// session a view, and paints into that. Without a view nothing is shown.
class BrowserSession : public RefCounted {
public:
    ~BrowserSession() override;
    void Dispose(); // the view goes too

    Event<> OnCloseClicked; // by the player; the view is closed already
    bool EmbeddedBrowserIsOk() const { return false; }
    Task<> Initialize();

    BrowserCanvas* Controller() const;
    void SetController(BrowserCanvas& view);
    void ShowView(bool showCloseButton);
    void CloseView();
    bool IsShown() const;

    void OnCloseClickedEventHandler(Ref<UISelectableItem> button);
    void OnConsoleMessage(std::string_view source, std::string_view message); // of the page's scripts

private:
    Handle<BrowserCanvas> _controller;
};

} // namespace orvanta
