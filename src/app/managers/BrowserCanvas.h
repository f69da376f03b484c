#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Image;
class RawImage;
class UISelectableItem;

class BrowserCanvas : public UiBehaviour { // a page on a canvas, below a bar with a close button
public:
    ~BrowserCanvas() override;
    static constexpr float BrowserTextureCloseButtonTopOffset = 2; // between the button and the page

    Handle<Image> BackCell; // the bar
    Handle<UISelectableItem> CloseButton;
    Handle<RawImage> BrowserTexture; // the page; the view is shown while this is enabled

    void Show(bool showCloseButton);
    void Close();
    void ShowHideCloseButton(bool show);

private:
    BOOST_DESCRIBE_CLASS(BrowserCanvas, (), (BackCell, CloseButton, BrowserTexture), (), ())
};

} // namespace orvanta
