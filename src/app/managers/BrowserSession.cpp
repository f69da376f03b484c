/*
 * Connects a view given from outside with the session's owner: it shows and closes that view and
 * passes on the click on its close button. Without a view the calls to show and close do nothing.
 * Whether it is shown is read from the view itself, so no second flag can disagree with it.
 */
#include "app/managers/BrowserSession.h"

#include "app/managers/BrowserCanvas.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/ui/RawImage.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

BrowserSession::~BrowserSession() = default;

void BrowserSession::Dispose() {
    // Closing comes first, as it still needs the view that the next line destroys.
    CloseView();
    if (_controller) DestroyObject(&_controller->GetSceneObject());
}

Task<> BrowserSession::Initialize() {
    co_return;
}

BrowserCanvas* BrowserSession::Controller() const {
    return _controller.Get();
}

void BrowserSession::SetController(BrowserCanvas& view) {
    _controller = &view;
    view.CloseButton->OnClickEvent.Add(this, &BrowserSession::OnCloseClickedEventHandler);
}

void BrowserSession::ShowView(bool showCloseButton) {
    if (_controller) _controller->Show(showCloseButton);
}

void BrowserSession::CloseView() {
    if (IsShown()) _controller->Close();
}

bool BrowserSession::IsShown() const {
    return _controller && _controller->BrowserTexture->Enabled();
}

void BrowserSession::OnCloseClickedEventHandler(Ref<UISelectableItem>) {
    // The view is closed before the event is fired, because a listener may dispose of this session
    // in response.
    CloseView();
    OnCloseClicked();
}

void BrowserSession::OnConsoleMessage(std::string_view source, std::string_view message) {
    zoLog::Debug(this, Format("[Browser console] {0} {1}", source, message));
}

} // namespace orvanta
