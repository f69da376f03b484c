#include "ui/widgets/UIFormWithInfoPopup.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Maths.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/Shown.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "visuals/camera/UICamera.h"
#include "engine/scene/Fields.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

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
    const Vector3 pixel = Holder::UICamera->CameraComponent->WorldToScreen(anchor->Position());
    const float x = pixel.x / float(Screen::Width()), y = pixel.y / float(Screen::Height());
    const float pivot = x < 0.3f ? 0.3f : x > 0.7f ? 0.7f : 0.5f;
    ShowInfoPopup(std::move(text), *anchor, pivot, y < 0.3f ? ArrowPosition::bottom : ArrowPosition::top,
                  std::move(setupCallback));
}

void UIFormWithInfoPopup::HideInfoPopup() {
    if (InfoPopupIsShown()) InfoPopup->Hide();
}

Task<> UIFormWithInfoPopup::OpenInfoPopup(std::string text, Handle<RectTransform> position, float pivot,
                                          ArrowPosition arrowPosition, SetupCallback setupCallback,
                                          CancellationToken token) {
    const Ref self(this);
    SetShown(InfoPopup, false);
    InfoPopup->HideOnTouchesEvent = true;
    const Handle<UIPopupInfoTextWidget> content =
        co_await InfoPopup->GetInvariantContentObject<UIPopupInfoTextWidget>(token);
    if (token.IsCancelled() || !content || !position) co_return;
    setupCallback(*content);
    content->Refresh(text);
    InfoPopup->Show(arrowPosition, *position, pivot, [](UIUniversalPopupWidget* popup) {
        popup->RemoveContent<UIPopupInfoTextWidget>(/*destroy=*/true, nullptr);
    });
}

} // namespace orvanta
