/*
 * Shows one of three states: the shield's remaining time, the penalty count, or a text for no
 * shield. Callers fill the public fields first and then call UpdateWidgets, which OnEnable also
 * does.
 */
#include "ui/hud/UIFormShield.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormShield> registered;

void UIFormShield::OnEnable() {
    UIForm::OnEnable();
    LabelSprite->SetText(L10N::GetLocalizedL10NInfo("qvm_shield"));
    UpdateWidgets();
}

void UIFormShield::StandAlone(bool alone) {
    // The original place is noted once, before the first move; noted later, it could be PlaceAlone
    // itself and the way back would be lost.
    if (!_place) _place = Rectangle().AnchoredPosition();
    Rectangle().SetAnchoredPosition(alone ? PlaceAlone : *_place);
}

void UIFormShield::UpdateWidgets() {
    // A running shield wins over a penalty. With ShieldSeconds 0 and PenaltyBattle 2 the counter
    // reads "2" in the penalty style.
    const bool isUp = ShieldSeconds != 0, isOverheated = !isUp && PenaltyBattle >= 1;
    SetShown(LabelSprite, !isUp); // The time needs its room.
    CounterShield->SetZoFontStyle(isOverheated ? PenaltyFontStyle : ShieldFontStyle);
    CounterShield->SetText(isUp           ? FormUtility::FormatSecondsForShield(ShieldSeconds, /*firstValue=*/false)
                           : isOverheated ? std::to_string(PenaltyBattle)
                                          : L10N::GetLocalizedL10NInfo("qvm_shield_none"));
    const std::string& icon = isOverheated ? PenaltyIconId : ShieldIconId;
    // An icon in no atlas leaves the former picture in place.
    if (FormUtility::HasSpriteInAtlases(icon)) FormUtility::SetImageFromAtlas(IconShieldSprite.Get(), icon);
    UIExtentions::SetGrayScale(IconShieldSprite.Get(), !isUp && !isOverheated);
}

} // namespace orvanta
