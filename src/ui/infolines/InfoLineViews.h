#pragma once
// The rows of a zerg's card: bars that move from where they stood, values with their icons, and unique abilities.

#include "ui/infolines/FieldInfoData.h"
#include "ui/infolines/LineScaleInfoData.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Image;
class UIAnimatedValueItem;
class UILineScaleSubInfoWidget;
class ZO_Btn;
class ZoText;

class LineScaleDataViewModel : public ViewModel<Ref<LineScaleInfoData>> {
public:
    explicit LineScaleDataViewModel(Ref<LineScaleInfoData> data) { SetModel(std::move(data)); }
    Property<Ref<LineScaleInfoData>> Data;
    void UpdateStaticData() override { Data.SetValue(Model); }
    BOOST_DESCRIBE_CLASS(LineScaleDataViewModel, (), (Data), (), ())
};

class FieldInfoDataViewModel : public ViewModel<Ref<InfoParam>>, public IScrollItemData {
public:
    explicit FieldInfoDataViewModel(Ref<InfoParam> data) { SetModel(std::move(data)); }
    static inline Event<FieldInfoDataViewModel&, const Value&> OnClickedEvent; // of any row: it tells the button, too
    Property<Ref<InfoParam>> Data;
    std::string Description;

    void UpdateStaticData() override;
    void OnClickedHandler(const Value& button) { OnClickedEvent(*this, button); }
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(FieldInfoDataViewModel, (), (Data, OnClickedHandler), (), ())
};

class UILineScaleDataViewViewModelHolder : public ViewModelHolder<LineScaleDataViewModel> {
    BOOST_DESCRIBE_CLASS(UILineScaleDataViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFieldInfoDataViewViewModelHolder : public ViewModelHolder<FieldInfoDataViewModel> {
    BOOST_DESCRIBE_CLASS(UIFieldInfoDataViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIRuzozUnitParamWidget : public UIViewModelScrollItem<FieldInfoDataViewModel> { // one cell of a card's list
    BOOST_DESCRIBE_CLASS(UIRuzozUnitParamWidget, (UIScrollItem), (), (), ())
};

// A bar with the value of now, that of the next level, and what buffs change. It moves from where it stood when the row
// was shown last, and glows when the value has changed.
class UIInfoUpgradeLineScaleView : public ValueViewBase<Ref<LineScaleInfoData>> {
public:
    static inline Event<RectTransform*, const LineScaleInfoData&> OnInfoButtonClickedEvent; // of any row
    static void ForgetBars(); // Something else is shown from now on.

    void OnRemoved() override;
    void OnInfoButtonClicked();

private:
    struct Standing {
        float Share = 0, NextShare = 0, Value = 0;
    };
    using Place = std::pair<const Transform*, std::string>; // the list of bars, and the property in it

    void OnValueChanged(const Ref<LineScaleInfoData>& value) override;
    void SetupIcon();
    void SetupScales();
    void SetupBuff();
    void Glow(float before);
    float ShareOf(float value) const;

    static inline std::map<Place, Standing> _standings; // Another card may lie above this one.

    Handle<ZoText> rightUpperLabelTextSprite, rightLowerCounterTextSprite;
    Handle<UIAnimatedValueItem> buffCounter;
    Handle<Image> icon, scaleCounterSprite, scaleCounterIncreaseSprite, scaleCounterBuffSprite, glowSprite;
    Color glowIncreaseColor{0.4f, 1, 0.3f, 1}, glowDecreaseColor{1, 0.3f, 0.2f, 1};
    Handle<CanvasGroup> glowAlpha;
    Handle<ZO_Btn> infoButton;
    Handle<UILineScaleSubInfoWidget> subInfoItem;
    Ref<LineScaleInfoData> _data;
    RunningTween _bars, _glow;

    BOOST_DESCRIBE_CLASS(UIInfoUpgradeLineScaleView, (ValueView), (OnInfoButtonClicked), (),
                         (rightUpperLabelTextSprite, rightLowerCounterTextSprite, buffCounter, icon, scaleCounterSprite,
                          scaleCounterIncreaseSprite, scaleCounterBuffSprite, glowSprite, glowIncreaseColor,
                          glowDecreaseColor, glowAlpha, infoButton, subInfoItem))
};

class UIFieldInfoOrUniqAbilityView : public ValueViewBase<Ref<InfoParam>> {
public:
    RectTransform* PopupMarker() const { return uniqueAbilityPopupMarker.Get(); }

private:
    void OnValueChanged(const Ref<InfoParam>& value) override;

    Handle<RectTransform> fieldInfoLayout, uniqueAbilityLayout, uniqueAbilityPopupMarker;
    Handle<ZoText> fieldInfoLabel, fieldInfoCounter, uniqueAbilityLabel, uniqueAbilityCounter;
    Handle<Image> fieldInfoIcon, uniqueAbilityIcon;
    BOOST_DESCRIBE_CLASS(UIFieldInfoOrUniqAbilityView, (ValueView), (), (),
                         (fieldInfoLayout, uniqueAbilityLayout, uniqueAbilityPopupMarker, fieldInfoLabel,
                          fieldInfoCounter, uniqueAbilityLabel, uniqueAbilityCounter, fieldInfoIcon, uniqueAbilityIcon))
};

} // namespace orvanta
