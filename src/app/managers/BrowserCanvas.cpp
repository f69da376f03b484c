/*
 * Shows and hides the page, its bar and its close button. The page's texture serves as the sign
 * that the view is open, and the page moves down to make room for the button when that is shown.
 */
#include "app/managers/BrowserCanvas.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

BrowserCanvas::~BrowserCanvas() = default;

void BrowserCanvas::Show(bool showCloseButton) {
    BrowserTexture->SetEnabled(true);
    ShowHideCloseButton(showCloseButton);
}

void BrowserCanvas::Close() {
    ShowHideCloseButton(false);
    BrowserTexture->SetEnabled(false);
}

void BrowserCanvas::ShowHideCloseButton(bool show) {
    // With a button 30 high the page begins 30 + 2 = 32 below the top; without the button it takes
    // the full height.
    const float top = CloseButton->rectTransform().LocalRect().height + BrowserTextureCloseButtonTopOffset;
    RectTransformExtensions::SetTopBottomOffsets(BrowserTexture->Rectangle(), show ? top : 0, 0);
    BackCell->GetSceneObject().SetActive(show);
    CloseButton->GetSceneObject().SetActive(show);
}

static const Registered<BrowserCanvas> registered;

} // namespace orvanta
