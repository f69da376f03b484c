#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Image;
class ZoFontStyle;
class ZoText;

class UIFormShield : public UIForm { // It tells how long the base is safe, or how overheated its shield is.
public:
    void OnEnable() override;
    void UpdateWidgets();
    void StandAlone(bool alone); // Where no resources show, it takes their corner.
    void OpenShieldClicked() { InvokeUIAction(OpenShieldEvent); }
    void IconShieldSpriteClicked() { InvokeUIAction(OnShieldInfoEvent); }

    UIAction<> OpenShieldEvent, OnShieldInfoEvent;
    int32_t ShieldSeconds = 0, PenaltyBattle = 0;
    Handle<Image> IconShieldSprite;
    Handle<ZoText> LabelSprite, CounterShield;
    Handle<ZoFontStyle> ShieldFontStyle, PenaltyFontStyle;
    std::string ShieldIconId, PenaltyIconId;
    Vector2 PlaceAlone;

private:
    std::optional<Vector2> _place; // beside the resources

    BOOST_DESCRIBE_CLASS(UIFormShield, (UIForm),
                         (IconShieldSprite, LabelSprite, CounterShield, ShieldFontStyle, PenaltyFontStyle, ShieldIconId,
                          PenaltyIconId, PlaceAlone, OpenShieldClicked, IconShieldSpriteClicked),
                         (), ())
};

} // namespace orvanta
