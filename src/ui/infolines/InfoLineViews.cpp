/*
 * Draws the rows of info cards when a bound value arrives. A bar row turns its numbers into shares
 * of the maximum, moves its bars from the last shares kept for the same list and property, and
 * glows if the value differs. Those standings are static and outlive the views, so ForgetBars()
 * has to run when the next card should not animate from the previous one. The other view switches
 * between two layouts, by the type of row it receives.
 */
#include "ui/infolines/InfoLineViews.h"

#include "config/Icons.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/infolines/UILineScaleWidget.h"
#include "ui/infolines/ZergUniqueAbility.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/results/UIAnimatedValueItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UILineScaleDataViewViewModelHolder> lineHolder;
static const Registered<UIFieldInfoDataViewViewModelHolder> fieldHolder;
static const Registered<UIRuzozUnitParamWidget> cell;
static const Registered<UIInfoUpgradeLineScaleView> lineView;
static const Registered<UIFieldInfoOrUniqAbilityView> fieldView;
static const BindableViewModel<LineScaleDataViewModel> lineMembers;
static const BindableViewModel<FieldInfoDataViewModel> fieldMembers;

// Hides the image when the key is not listed or the atlas does not supply the sprite, so a picture
// from an earlier value does not stay.
template <class Table> static bool ShowIcon(const Handle<Image>& image, const Table& icons, auto key) {
    const auto* listed = GlobalConstants::FindIcon(icons, key);
    const bool isShown = listed && FormUtility::SetImageFromAtlas(image.Get(), listed->Sprite);
    SetShown(image, isShown);
    return isShown;
}

void FieldInfoDataViewModel::UpdateStaticData() {
    Data.SetValue(Model);
    if (const auto field = As<FieldInfoData>(Model))
        Description = field->GetName();
    else if (const auto ability = As<ZergUniqueAbility>(Model))
        Description = ability->Description();
}

// ---- Bars

static void Stretch(const Handle<Image>& bar, float from, float to) {
    // Anchors are fractions of the parent's size: from 0 to 0.75 covers the left three quarters.
    // The y anchors are kept, so the bar's height is untouched.
    RectTransform& place = bar->Rectangle();
    place.SetAnchorMin({from, place.AnchorMin().y});
    place.SetAnchorMax({to, place.AnchorMax().y});
}

void UIInfoUpgradeLineScaleView::ForgetBars() {
    _standings.clear();
}

void UIInfoUpgradeLineScaleView::OnRemoved() {
    // Both tweens write to images of this view, so they end with it.
    ValueViewBase::OnRemoved();
    _bars.Kill();
    _glow.Kill();
}

void UIInfoUpgradeLineScaleView::OnInfoButtonClicked() {
    if (_data) OnInfoButtonClickedEvent(infoButton ? infoButton->GetComponent<RectTransform>() : nullptr, *_data);
}

void UIInfoUpgradeLineScaleView::OnValueChanged(const Ref<LineScaleInfoData>& value) {
    GetSceneObject().SetActive(bool(value));
    // Set before the helpers below, which read _data instead of taking a parameter.
    _data = value;
    if (!_data) return;
    SetShown(infoButton, bool(_data->PopupInfoData));
    rightUpperLabelTextSprite->SetText(_data->GetName());
    rightLowerCounterTextSprite->SetText(_data->ShownValue());
    SetShown(buffCounter, bool(_data->CounterBuffValue));
    if (_data->CounterBuffValue) buffCounter->Refresh(_data->CounterBuffValue, _data->OppositeValueColorType);
    ShowIcon(icon, GlobalConstants::LineScaleWidgetConstants::IconsMapping, _data->Icon);
    SetupScales();
    SetupBuff();
    if (subInfoItem) subInfoItem->Refresh(*_data, _data->InfoMode);
}

float UIInfoUpgradeLineScaleView::ShareOf(float value) const {
    return Maths::Nearly(_data->MaxCounterValue, 0) ? 0 : Maths::Clamp01(value / _data->MaxCounterValue);
}

void UIInfoUpgradeLineScaleView::SetupScales() {
    scaleCounterSprite->SetColor(_data->ScaleValueColor());
    scaleCounterIncreaseSprite->SetColor(_data->ScaleIncreaseValueColor());
    SetShown(scaleCounterIncreaseSprite, !_data->InfoMode);

    const Standing now{ShareOf(_data->CounterValue), ShareOf(_data->CounterNextValue), _data->CounterValue};
    // try_emplace inserts now only if the key is new. A first showing therefore finds before equal
    // to now and neither moves nor glows. If 100 of 200 was shown last and 150 comes, the bar runs
    // from 0.5 to 0.75.
    Standing& standing =
        _standings.try_emplace({GetTransform().Parent(), _data->ConfigPropertyName}, now).first->second;
    // A copy, since standing is a reference and the next line overwrites it. An instant showing
    // uses now here, which also keeps Glow() from seeing a change.
    const Standing before = _data->SetScalesInstantly ? now : standing;
    standing = now;
    // before and now are captured by value because the tween outlives this call.
    const auto show = [this, before, now](float share) {
        Stretch(scaleCounterSprite, 0, Maths::Lerp(before.Share, now.Share, share));
        Stretch(scaleCounterIncreaseSprite, 0, Maths::Lerp(before.NextShare, now.NextShare, share));
    };
    // An older tween would go on writing to the same two bars.
    _bars.Kill();
    if (_data->SetScalesInstantly)
        show(1);
    else
        _bars.Run(Tweens::Run(0, 1, _data->SetScalesDefaultDuration, Owned(this, show)), *this);
    Glow(before.Value);
}

void UIInfoUpgradeLineScaleView::Glow(float before) {
    _glow.Kill();
    if (!glowAlpha) return;
    const bool hasChanged = !Maths::Nearly(before, _data->CounterValue);
    glowAlpha->SetAlpha(hasChanged ? 1 : 0);
    if (!hasChanged) return;
    const bool isBetter = _data->CounterValue > before && !_data->OppositeValueColorType;
    glowSprite->SetColor(isBetter ? glowIncreaseColor : glowDecreaseColor);
    // The glow fades over three times the duration of the bars, so it is still visible when they
    // stop.
    _glow.Run(Tweens::Fade(*glowAlpha, 0, 3 * _data->SetScalesDefaultDuration), *this)->SetEase(Ease::InSine);
}

void UIInfoUpgradeLineScaleView::SetupBuff() {
    const float value = _data->CounterValue,
                buffed = _data->CounterBuffValue ? _data->CounterBuffValue->FinalBuffValue : value;
    // Without a buff, buffed equals value and the strip is hidden.
    const bool isShown = !Maths::Nearly(value, buffed);
    SetShown(scaleCounterBuffSprite, isShown);
    if (!isShown) return;
    // The strip covers just the difference. With a maximum of 200 and a value of 100, a buffed 120
    // spans 0.5 to 0.6 in green, and a buffed 80 spans 0.4 to 0.5 in red.
    Stretch(scaleCounterBuffSprite, ShareOf(std::min(value, buffed)), ShareOf(std::max(value, buffed)));
    scaleCounterBuffSprite->SetColor(buffed > value ? Color{0.55f, 0.92f, 0.38f, 1} : Color{1, 0.48f, 0.4f, 1});
}

// ---- Values and abilities

void UIFieldInfoOrUniqAbilityView::OnValueChanged(const Ref<InfoParam>& value) {
    const auto field = As<FieldInfoData>(value);
    const auto ability = As<ZergUniqueAbility>(value);
    SetShown(fieldInfoLayout, bool(field));
    SetShown(uniqueAbilityLayout, bool(ability));
    if (field) {
        GetSceneObject().SetActive(field->Visible);
        if (fieldInfoLabel) fieldInfoLabel->SetText(field->GetName());
        fieldInfoCounter->SetText(field->CounterValue);
        ShowIcon(fieldInfoIcon, GlobalConstants::FieldInfoConstants::IconsMapping, field->Icon);
    }
    if (!ability) return;
    SetShown(uniqueAbilityIcon, FormUtility::SetImageFromAtlas(uniqueAbilityIcon.Get(), ability->IconId()));
    if (uniqueAbilityLabel) uniqueAbilityLabel->SetText(ability->Description());
    // A non-empty field value wins, then the bar's text; if neither exists, the text is empty and
    // the counter is hidden.
    const std::string text = ability->ValueFormFieldInfo && !ability->ValueFormFieldInfo->CounterValue.empty()
                                 ? ability->ValueFormFieldInfo->CounterValue
                             : ability->ValueFormLineScaleInfo ? ability->ValueFormLineScaleInfo->CounterTextValue
                                                               : "";
    SetShown(uniqueAbilityCounter, !text.empty());
    uniqueAbilityCounter->SetText(text);
}

} // namespace orvanta
