/*
 * Shows one comic page at a time. SetPage moves the old picture to the back image, fades the new
 * one in over it, and sets texts and buttons from the page.
 */
#include "ui/story/UIFormComics.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "localisation/L10N.h"
#include "platform/device/DialogsHelper.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<ComicData> comic;
static const Registered<UIFormComics> form;

ComicData::~ComicData() = default;
UIFormComics::~UIFormComics() = default;

void UIFormComics::SetPage(const Page& page) {
    // The same picture with another caption or status does not restart the fade.
    if (page.Image != _shown) {
        // _shown still holds the old path here; on the first page it is empty and the back image
        // stays hidden.
        SetShown(_back, !_shown.empty());
        if (_back && !_shown.empty()) _back->SetUri(_shown);
        if (_front) _front->SetUri(page.Image);
        if (_fade) {
            Tweens::KillAll(*_fade);
            _fade->SetAlpha(0);
            Tweens::Fade(*_fade, 1, FadeSeconds)->SetUnscaled();
        }
        _shown = page.Image;
    }
    if (_caption) _caption->SetText(page.Text);
    if (_continueText) _continueText->SetText(L10N::GetLocalizedL10NInfo("ds_continue", false, false));
    if (_status) _status->SetText(page.LoadingStatus.value_or(""));
    SetShown(_loading, page.LoadingStatus.has_value());
    SetShown(_next, page.HasNext);
    SetShown(_previous, page.HasPrevious);
    SetShown(_close, page.HasClose);
    SetShown(_continue, page.HasContinue);
    // A page without any button, such as one that only reports loading, is not interactive.
    _isInteractive = page.HasNext || page.HasPrevious || page.HasContinue || page.HasClose;
}

} // namespace orvanta
