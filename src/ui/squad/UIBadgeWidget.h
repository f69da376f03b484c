#pragma once

#include "sync/records/Badge.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Image;
class RawImage;

class UIBadgeWidget : public UIBase { // a squad's emblem: a shape and a picture on it, each in its colour
public:
    UIBadgeWidget();
    ~UIBadgeWidget() override;
    void OnStart() override;

    Handle<Image> BackSprite, FrontSprite;
    Ref<orvanta::Badge> Badge; // the one shown last
    int32_t scale = 0;

    void InitWithBadge(const Ref<orvanta::Badge>& badge);
    void SetScale(int32_t percent);
    void SetScale(int32_t in_scaleFactorForDblSpriteBage, int32_t in_scaleFactorForSingleSpriteBage);
    void SetGrayscalesValueForStates(bool in_grayscaleEnable);
    void SyncWithSprite(RawImage* in_sprite); // takes its place among its neighbours, and its layer

private:
    BOOST_DESCRIBE_CLASS(UIBadgeWidget, (UIBase), (BackSprite, FrontSprite, scale), (), ())
};

} // namespace orvanta
