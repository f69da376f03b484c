// The bar of a card stands here with its small relatives: the rows that scripts describe, and the counting bonus.

#include "ui/infolines/UILineScaleWidget.h"

#include "config/Icons.h"
#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"
#include "localisation/TextHelper.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/infolines/LineInfoViewModel.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/results/UIAnimatedValueItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Constants = GlobalConstants::LineScaleWidgetConstants;

static const Registered<UILineScaleWidget> line;
static const Registered<UILineScaleSubInfoWidget> subInfo;
static const Registered<UIAnimatedValueItem> animatedValue;
static const Registered<FieldInfoViewModelHolder> fieldHolder;
static const Registered<LineInfoViewModelHolder> lineHolder;
static const Registered<FieldInfoGroupViewModel> fieldGroup;
static const Registered<LineInfoGroupViewModel> lineGroup;
static const BindableViewModel<FieldInfoViewModel> bindableField;
static const BindableViewModel<LineInfoViewModel> bindableLine;

// The info flag picks the current factor, and without it the one for the next level. When the
// chosen data is not visible the whole item is switched off and its icon and text are left as they
// were, so they must not be read from a hidden item.
void UILineScaleSubInfoWidget::Refresh(const LineScaleInfoData& data, bool info) {
    const LineScaleInfoData::SubInfoData& shown = info ? data.SubLineInfoData : data.SubLineInfoDataNext;
    GetSceneObject().SetActive(shown.Visible);
    if (!shown.Visible) return;
    FormUtility::SetImageFromAtlas(Icon.Get(), shown.Icon);
    Text->SetText("X" + TextHelper::ToDigitNumber(shown.Value, /*smallSpaceSeparator=*/false, 2));
}

void UILineScaleWidget::Refresh(const Ref<LineScaleInfoData>& data, bool info) {
    // The data is stored before anything else because SetupWidth and SetupIcon read it from the
    // field, not from a parameter.
    _data = data;
    // The spacing set in the prefab is read once, before the first SetSpacing. Read later, it
    // could be SavingSpaceSpacing, and the row would not get its own spacing back.
    if (!_defaultSpacing) _defaultSpacing = Spacing();
    SetSpacing(data->SavingSpace ? SavingSpaceSpacing : *_defaultSpacing);
    RightUpperLabelTextSprite->SetText(data->GetName());
    RightLowerCounterTextSprite->SetText(data->ShownValue());

    SetupWidth();
    // A bar takes its share of the ground on which it lies, and grows with it where the window is wider.
    const auto fill = [&](Image& bar, float value, const Color& color) {
        // A maximum of zero gives an empty bar instead of a division by zero. With a maximum of
        // 120, a value of 30 gives 0.25, and 150 is held at 1 so that the bar does not leave its
        // ground.
        const float share = data->MaxCounterValue == 0 ? 0 : Maths::Clamp01(value / data->MaxCounterValue);
        RectTransform& place = bar.Rectangle();
        // The right anchor is counted from the left one, which stays untouched, so repeated
        // refreshes do not add up. With the left anchor at 0.1 and a share of 0.5 the right one
        // goes to 0.6.
        place.SetAnchorMax({place.AnchorMin().x + share, place.AnchorMax().y});
        // The size delta is relative to the span between the anchors. With BackToScalesOverWidth
        // at 11, a share of 0.5 takes 5.5 units off that span and a share of 0 takes nothing, so
        // an empty bar has no negative width.
        place.SetSizeDelta({-share * float(BackToScalesOverWidth), place.SizeDelta().y});
        bar.SetColor(color);
    };
    fill(*ScaleCounterSprite, data->CounterValue, data->ScaleValueColor());
    fill(*ScaleCounterIncreaseSprite, data->CounterNextValue, data->ScaleIncreaseValueColor());
    ScaleCounterIncreaseSprite->GetSceneObject().SetActive(!info);

    SetupIcon();
    if (SubInfoItem) SubInfoItem->Refresh(*data, info);
    if (InfoButton) InfoButton->GetSceneObject().SetActive(data->PopupInfoData != nullptr);
}

void UILineScaleWidget::SetupWidth() {
    const auto listed =
        std::ranges::find(Constants::WidthTypes, NameOf(_data->Width), &std::pair<std::string_view, float>::first);
    // A width that the table does not list falls back to that of the prefab. Setting the flag here
    // also keeps the end iterator from being read below.
    if (listed == Constants::WidthTypes.end()) KeepPrefabWidth = true;
    LayoutElement* layout = GetComponent<LayoutElement>();
    if (!layout) return;
    // The minimum width is written back just below, so a later call reads its own result.
    // Truncating keeps that stable: 120.7 becomes 120 and then stays 120.
    const float width = KeepPrefabWidth ? std::trunc(layout->MinWidth()) : listed->second;
    layout->SetMinWidth(width);
    layout->SetPreferredWidth(width);
}

void UILineScaleWidget::SetupIcon() {
    RectTransform& place = ScaleIcon->Rectangle();
    // Position and size are taken together, once, before they are overwritten below. If the size
    // were read again on a later refresh, the scaling would be applied on top of itself.
    if (!_defaultIconPosition) {
        _defaultIconPosition = place.AnchoredPosition();
        _defaultIconSize = place.SizeDelta();
    }
    const auto* listed = GlobalConstants::FindIcon(Constants::IconsMapping, _data->Icon);
    // An overriding id wins over the mapping. With neither, the id is empty and the icon is
    // hidden.
    const std::string_view id = !_data->OverriddenIconId.empty() ? _data->OverriddenIconId
                                : listed                         ? listed->Sprite
                                                                 : "";
    // The test for an empty id comes first, so the atlas is not asked for it. An id for which no
    // image could be set hides the icon as well.
    ScaleIcon->GetSceneObject().SetActive(!id.empty() && FormUtility::SetImageFromAtlas(ScaleIcon.Get(), id));
    place.SetAnchoredPosition(_data->IconAnchoredPosition.value_or(*_defaultIconPosition));
    // The sprites are far larger than they show, so their own size is of no use. The image keeps their shape. An icon
    // that is much higher than its row would lie on the next one.
    constexpr float most = 1.15f;
    // One factor scales both sides. With a default height of 40, a forced height of 30 gives 0.75,
    // while 60 would give 1.5 and is held at 1.15, which makes 46. Without a forced height the
    // factor is 1.
    place.SetSizeDelta(*_defaultIconSize *
                       std::min(_data->ForceIconHeight.value_or(_defaultIconSize->y) / _defaultIconSize->y, most));
}

// This empties the widgets and hides them, so that they can be taken again. The last data stays in
// each until its next Refresh, so Data() is not null after a reset.
void UILineScaleWidget::ResetLineScaleWidgets(const std::vector<Handle<UILineScaleWidget>>& widgets) {
    for (const Handle<UILineScaleWidget>& widget : widgets) {
        widget->RightUpperLabelTextSprite->SetText("");
        widget->RightLowerCounterTextSprite->SetText("");
        widget->GetSceneObject().SetActive(false);
        widget->busy = widget->SavingSpace = false;
    }
}

void FieldInfoViewModel::UpdateStaticData() {
    Name.SetValue(Model.Name.Text());
    Icon.SetValue(Model.Icon);
    FieldValue.SetValue(Model.Value.Text());
    // Whether a comparison is shown is derived from the icon alone: a model with no comparison
    // icon is not in comparison mode.
    ComparisonMode.SetValue(!Model.ComparisonIcon.empty());
    ComparisonIcon.SetValue(Model.ComparisonIcon);
}

void LineInfoViewModel::UpdateStaticData() {
    using enum LineScaleInfoData::ScaleColor;
    // A model without progress counts as value 1 in Green, and one without next progress as value
    // 0 in GreenIncrease, so the properties below get a value in either case.
    const ProgressInfo now = Model.Progress.value_or(ProgressInfo{1, Green}),
                       next = Model.NextProgress.value_or(ProgressInfo{0, GreenIncrease});
    Name.SetValue(Model.Name.Text());
    Icon.SetValue(Model.Icon);
    ComparisonMode.SetValue(!Model.ComparisonIcon.empty());
    ComparisonIcon.SetValue(Model.ComparisonIcon);
    ProgressDescription.SetValue(Model.ProgressDescription.Text());
    ProgressColor.SetValue(LineScaleInfoData::GetMappedColor(now.Color));
    NextProgressColor.SetValue(LineScaleInfoData::GetMappedColor(next.Color));
    ProgressValue.SetValue(now.Value);
    NextProgressValue.SetValue(next.Value);
    // The button depends on the same description that OnInfoButtonClicked hands on, so a line
    // without one offers no button.
    ShowInfoButton.SetValue(!Model.Description.Text().empty());
}

void LineInfoViewModel::OnInfoButtonClicked(const Value& button) {
    const auto* pressed = button.AsObject<Component>();
    // The sender may hold no component. Listeners then get a null transform along with the text
    // and must be able to do without a position.
    InfoButtonClicked(pressed ? pressed->GetComponent<RectTransform>() : nullptr, Model.Description.Text());
}

// Counts from one value to another and writes the text at each step of the tween. Missing data is
// logged and changes nothing, so a count that is already running goes on.
void UIAnimatedValueItem::Refresh(const std::optional<Data>& data, bool oppositeColor) {
    if (!data) return zoLog::Warn(this, "Refresh -> data == null");
    // The old tween has to end first: its callback formats with CurrentData, which is about to be
    // replaced, and both would write to the same counter.
    if (_tweener) _tweener->Kill();
    const float unit = data->ShouldDivideBy100 ? 100 : 1;
    // Without a FromValue the count starts at the value given last, or at 0 the first time. This
    // must be worked out before CurrentData is replaced, or the start would equal the end.
    const float from = float(data->FromValue.value_or(CurrentData ? CurrentData->Value : 0)) / unit,
                to = float(data->Value) / unit;
    CurrentData = data;
    // Instant data sets its final text and stops here, so neither the delay nor
    // OnCompletedCallback applies to it.
    if (data->Instantly) return counter->SetText(GetTextValue(*data, to, oppositeColor));

    // The finer of the two ends sets the rounding. Between 1.5 and 2.25 there are two digits, so
    // steps is 100 and a passing value of 1.987 is shown as 1.99.
    const double steps =
        std::pow(10, std::max(FormUtility::GetDigitsAfterPoint(from), FormUtility::GetDigitsAfterPoint(to)));
    _tweener = Tweens::Run(
        from, to, GetDigitsAnimationDuration(*data, from, to), Owned(this, [this, steps, oppositeColor](float value) {
            counter->SetText(
                GetTextValue(*CurrentData, float(Maths::RoundToInt(value * steps) / steps), oppositeColor));
        }));
    _tweener->SetUnscaled()->SetDelay(data->Delay)->OnComplete(Owned(this, [this] {
        CurrentData->OnCompletedCallback(*this);
    }));
}

void UIAnimatedValueItem::OnRemoved() {
    // A tween that outlived the item would still write to its counter.
    if (_tweener) _tweener->Kill();
}

std::string UIAnimatedValueItem::GetTextValue(const Data& data, float value, bool oppositeColor) {
    // Zero gives an empty text, so a count that starts at 0 shows nothing until its rounded value
    // leaves it.
    if (Maths::Nearly(value, 0)) return {};
    const std::string number = data.ShouldDivideBy100
                                   ? NumberText(value)
                                   : TextHelper::ToDigitNumber(Maths::RoundToInt(value), /*smallSpaceSeparator=*/true);
    // The colour letter follows the sign, and oppositeColor swaps it for values where less is
    // better. A plus is added by hand, while a minus comes with the number: 25 in percent gives
    // "#G+25%##", and the same with oppositeColor "#R+25%##".
    return Format("#{0}{1}{2}{3}##", (value < 0) != oppositeColor ? "R" : "G", value < 0 ? "" : "+", number,
                  data.InPercentage ? "%" : "");
}

// Up to this share of the larger value a change takes the whole time; larger ones count faster.
float UIAnimatedValueItem::GetDigitsAnimationDuration(const Data& data, float fromValue, float toValue) {
    constexpr float slowShare = 0.35f;
    const float larger = std::max(std::abs(fromValue), std::abs(toValue)), change = std::abs(toValue - fromValue);
    // From 100 to 120 the change is 20, below 0.35 * 120 = 42, so the full duration applies. From
    // 0 to 100 it is 100 against 35, which leaves 0.35 of the duration. Two zeros take the first
    // branch, so nothing is divided by a change of 0.
    return change <= slowShare * larger ? data.DefaultDuration : data.DefaultDuration * slowShare * larger / change;
}

} // namespace orvanta
