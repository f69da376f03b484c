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
    // The view goes with its session.
    void Dispose();

    // The player has closed the view already when this is told.
    Event<> OnCloseClicked;
    bool EmbeddedBrowserIsOk() const { return false; }
    Task<> Initialize();

    BrowserCanvas* Controller() const;
    void SetController(BrowserCanvas& view);
    void ShowView(bool showCloseButton);
    void CloseView();
    bool IsShown() const;

    void OnCloseClickedEventHandler(Ref<UISelectableItem> button);
    // Takes a message of the page's scripts.
    void OnConsoleMessage(std::string_view source, std::string_view message);

private:
    Handle<BrowserCanvas> _controller;
};

} // namespace orvanta
