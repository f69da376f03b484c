/*
 * Holds what the screen of a finished squad war shows, as properties that its view binds to: a
 * title, the two squads side by side and the loot. The values come from a
 * FormSquadWarResultMVVMVDataModel, which keeps plain numbers, while the properties mostly carry
 * display text. Control goes the other way through the click handlers, which raise actions for
 * whoever opened the form. The holder, loot widget and form add no behaviour and only give the
 * framework concrete types.
 */
#pragma once

#include "sync/records/SquadInfo.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/mvvm/views/TextViews.h"
#include "ui/pass/PassRewardItemViewModel.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/squadwar/SquadWarViewData.h"
#include "ui/widgets/ProgressBarViewModel.h"

namespace orvanta {

class FormSquadWarResultMVVMViewModel : public ViewModel<FormSquadWarResultMVVMVDataModel> {
public:
    using SquadBadge = Ref<Mvvm2Param<Ref<Badge>, int32_t>>;

    // The described list below leaves these out; the view reaches them through OnCloseClick and
    // OnViewMapClick.
    UIAction<> CloseEvent, ViewMapEvent;
    Property<std::string> TitleText, LoadingText, SquadStarsCountTitle, SquadExperienceStarsCountTitle,
        SquadBonusStarsCountTitle, YouCanCollectLootText, NoLootText, BonusText, ViewMapButtonText, StartWarButtonText;
    Property<bool> TitleFontStyleByResult; // that of a defeat
    Property<bool> BlueTitleBackVisibility, GreenTitleBackVisibility, RedTitleBackVisibility, ContentVisibility,
        ViewMapButtonVisibility, ShouldShowSquadLevelCounter, LootGroupVisibility;
    // The namespace is spelled out because the member bears the name of its type and would hide
    // it.
    Property<orvanta::AnimationActions> AnimationActions;
    Property<SquadBadge> MySquadBadge, EnemySquadBadge;
    // Levels and counts are int32_t in the data model but text here, so they must be formatted
    // before they are set.
    Property<std::string> MySquadName, EnemySquadName, MySquadLevel, EnemySquadLevel, MySquadBattleCount,
        EnemySquadBattleCount, MySquadStarsCount, EnemySquadStarsCount, MySquadExperienceStarsCount,
        EnemySquadExperienceStarsCount, MySquadBonusStarsCount, EnemySquadBonusStarsCount;
    Property<bool> MySquadBonusVisibility, EnemySquadBonusVisibility;
    Property<Ref<ProgressBarChangeArgs>> MySquadDamagePercentProperty, EnemySquadDamagePercentProperty;
    Property<Ref<CounterTextData>> MySquadDamageCounter, EnemySquadDamageCounter;
    ScrollItemDataViewList<PassRewardItemViewModel> WarResultLoot;

    FormSquadWarResultMVVMViewModel();
    ~FormSquadWarResultMVVMViewModel() override;
    void UpdateStaticData() override;
    void SetLoadingState();
    // The data model has no field for this, so the choice is left to the caller.
    void ShowViewMapButton(bool shown) { ViewMapButtonVisibility.SetValue(shown); }
    void ShowContentHideLoadingMessage();
    void OnCloseClick() { Raise(CloseEvent); }
    void OnViewMapClick() { Raise(ViewMapEvent); }

private:
    void Raise(const UIAction<>& action);
    void SetTitleBack(ButtleResult result);
    void RefreshSquads();

    // These references keep the two bars alive as long as the view model; without them a bar could
    // vanish while its view still shows it.
    Ref<ProgressBarViewModel> _ourBar, _enemyBar; // Their views hold them loosely.
    // Boost.Describe knows only the members named here, so a new property or handler has to be
    // added to the list as well as declared before reflection can find it.
    BOOST_DESCRIBE_CLASS(FormSquadWarResultMVVMViewModel, (),
                         (TitleText, LoadingText, SquadStarsCountTitle, SquadExperienceStarsCountTitle,
                          SquadBonusStarsCountTitle, YouCanCollectLootText, NoLootText, BonusText, ViewMapButtonText,
                          StartWarButtonText, TitleFontStyleByResult, BlueTitleBackVisibility, GreenTitleBackVisibility,
                          RedTitleBackVisibility, ContentVisibility, ViewMapButtonVisibility,
                          ShouldShowSquadLevelCounter, LootGroupVisibility, AnimationActions, MySquadBadge,
                          EnemySquadBadge, MySquadName, EnemySquadName, MySquadLevel, EnemySquadLevel,
                          MySquadBattleCount, EnemySquadBattleCount, MySquadStarsCount, EnemySquadStarsCount,
                          MySquadExperienceStarsCount, EnemySquadExperienceStarsCount, MySquadBonusStarsCount,
                          EnemySquadBonusStarsCount, MySquadBonusVisibility, EnemySquadBonusVisibility,
                          MySquadDamagePercentProperty, EnemySquadDamagePercentProperty, MySquadDamageCounter,
                          EnemySquadDamageCounter, WarResultLoot, OnCloseClick, OnViewMapClick, ),
                         (), ())
};

class UIFormSquadWarResultMVVMHolder : public ViewModelHolder<FormSquadWarResultMVVMViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSquadWarResultMVVMHolder, (ViewModelHolderBase), (), (), ())
};

// Its item type has to stay the same as that of WarResultLoot.
class UISquadWarRewardWidget : public UIViewModelScrollItem<PassRewardItemViewModel> { // a part of the loot
    BOOST_DESCRIBE_CLASS(UISquadWarRewardWidget, (UIScrollItem), (), (), ())
};

class UIFormSquadWarResultMVVM : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormSquadWarResultMVVM, (UIForm), (), (), ())
};

} // namespace orvanta
