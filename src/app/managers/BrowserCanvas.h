#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Image;
class RawImage;
class UISelectableItem;

// Shows a web page on a canvas, below a bar with a close button.
class BrowserCanvas : public UiBehaviour {
public:
    ~BrowserCanvas() override;
    // The gap between the button and the page.
    static constexpr float BrowserTextureCloseButtonTopOffset = 2;

    Handle<Image> BackCell;
    Handle<UISelectableItem> CloseButton;
    // The native view of the page is shown while this is enabled.
    Handle<RawImage> BrowserTexture;

    void Show(bool showCloseButton);
    void Close();
    void ShowHideCloseButton(bool show);

private:
    BOOST_DESCRIBE_CLASS(BrowserCanvas, (), (BackCell, CloseButton, BrowserTexture), (), ())
};

} // namespace orvanta
