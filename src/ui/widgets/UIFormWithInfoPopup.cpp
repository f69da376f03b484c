/*
 * Opens an info popup with a text beside an element of the form. ShowInfoPopupAt works out the
 * pivot and arrow from the anchor, ShowInfoPopup starts a run with a new token, and OpenInfoPopup
 * waits for the text content, fills it and shows the popup.
 */
#include "ui/widgets/UIFormWithInfoPopup.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"

namespace orvanta {

static const Registered<UIFormWithInfoPopup> registered;

UIFormWithInfoPopup::~UIFormWithInfoPopup() = default;

void UIFormWithInfoPopup::ShowInfoPopup(std::string text, RectTransform& position, float pivot,
                                        ArrowPosition arrowPosition, SetupCallback setupCallback) {
    const CancellationToken token = _popupRun.Restart({DestroyToken()});
    if (InfoPopup)
        OpenInfoPopup(std::move(text), &position, pivot, arrowPosition, std::move(setupCallback), token).Forget();
}

void UIFormWithInfoPopup::ShowInfoPopupAt(std::string text, RectTransform* anchor, SetupCallback setupCallback) {
    if (!anchor || text.empty()) return HideInfoPopup();
    const auto [pivot, arrow, _] = orvanta::InfoPopup::LookFor(*anchor);
    ShowInfoPopup(std::move(text), *anchor, pivot, arrow, std::move(setupCallback));
}

void UIFormWithInfoPopup::HideInfoPopup() {
    if (InfoPopupIsShown()) InfoPopup->Hide();
}

Task<> UIFormWithInfoPopup::OpenInfoPopup(std::string text, Handle<RectTransform> position, float pivot,
                                          ArrowPosition arrowPosition, SetupCallback setupCallback,
                                          CancellationToken token) {
    // The popup is put away first, so that an earlier text is not on view during the wait.
    SetShown(InfoPopup, false);
    // The popup reads this flag when it has opened, so it has to be set before Show.
    InfoPopup->HideOnTouchesEvent = true;
    const Handle<UIPopupInfoTextWidget> content =
        co_await InfoPopup->GetInvariantContentObject<UIPopupInfoTextWidget>(token);
    // The wait can outlast the request or the element, which is why the position is held as a
    // Handle and looked at again here.
    if (token.IsCancelled() || !content || !position) co_return;
    // The callback may choose an alignment, which Refresh then applies together with the text.
    setupCallback(*content);
    content->Refresh(text);
    InfoPopup->Show(arrowPosition, *position, pivot, [](UIUniversalPopupWidget* popup) {
        popup->RemoveContent<UIPopupInfoTextWidget>(/*destroy=*/true, nullptr);
    });
}

} // namespace orvanta
