#pragma once

#include "sync/records/Badge.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Image;
class RawImage;

// Shows a squad's emblem as a shape and a picture on it, each in its colour.
class UIBadgeWidget : public UIBase {
public:
    UIBadgeWidget();
    ~UIBadgeWidget() override;
    void OnStart() override;

    Handle<Image> BackSprite, FrontSprite;
    Ref<orvanta::Badge> Badge;
    int32_t scale = 0;

    void InitWithBadge(const Ref<orvanta::Badge>& badge);
    void SetScale(int32_t percent);
    void SetScale(int32_t in_scaleFactorForDblSpriteBage, int32_t in_scaleFactorForSingleSpriteBage);
    void SetGrayscalesValueForStates(bool in_grayscaleEnable);
    // The badge takes the image's place among its neighbours, and its layer.
    void SyncWithSprite(RawImage* in_sprite);

private:
    BOOST_DESCRIBE_CLASS(UIBadgeWidget, (UIBase), (BackSprite, FrontSprite, scale), (), ())
};

} // namespace orvanta
