/*
 * Declares a form for a squad's level progress together with the row widget that its list shows.
 * The caller passes one squad and a vector of perk records to UpdateForm, and the rows then
 * receive those records one by one through Refresh. Closing the form and asking for the squad's
 * details are left to the callbacks.
 */
#pragma once

#include "features/squad/SquadLevelsHelper.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class SquadEventHelper;
class SquadInfo;
class UIBadgeWidget;
class UIScrollList;
class ZoText;

class UISquadLevelPerkWidget : public UIScrollItem { // one level with what it brings
public:
    void Refresh(const Ref<IScrollItemData>& data) override;

    Handle<SceneObject> HeaderGroup, SliderGroup;
    Handle<ZoText> HeaderText, LevelText, GotText, AchievementText, SliderCounter;
    Handle<Image> SliderProgress, FinishedIcon;

private:
    // Refresh calls this and UpdateSlider together, because a row shows either the finished mark
    // or the slider.
    void UpdateFinishedIcon(bool finished);
    void UpdateSlider(int32_t currentValue, int32_t maxValue);
    BOOST_DESCRIBE_CLASS(UISquadLevelPerkWidget, (UIScrollItem),
                         (HeaderGroup, SliderGroup, HeaderText, LevelText, GotText, AchievementText, SliderCounter,
                          SliderProgress, FinishedIcon),
                         (), ())
};

class UIFormSquadLevelPerksInfo : public UIForm { // what a squad gains with each level, and how far it is
public:
    // Defined in the source file, where the types that are only declared above are complete.
    ~UIFormSquadLevelPerksInfo() override;
    void Construct(SquadEventHelper& squadEventHelper) { _squadEventHelper = &squadEventHelper; }
    void OnEnable() override;

    UIAction<> OnCloseCallback, OnSquadInfoCallback;
    void UpdateForm(const Ref<SquadInfo>& data, const std::vector<Ref<SquadLevelPerkData>>& perksData);

    Handle<ZoText> FormTitleSprite, SquadLevel, SquadExpLabel, SquadExpValue, MembersSpriteCounter, FameSpriteCounter,
        RequiredFameSpriteLabel, RequiredFameSpriteCounter, TypeSpriteLabel, TypeSpriteCounter, TournamentScoreCounter;
    Handle<SceneObject> TournamentLayout;
    // Being described, this can be set by name for one form. When it is false, UpdateForm skips
    // the tournament part, leaves TournamentLayout as it is and does not use the event helper.
    bool TournamentSupported = true;
    Handle<Image> ProgressSliderImage;
    Handle<UIBadgeWidget> Badge;
    Handle<UIScrollList> SquadLevelPerksScrollList;

    void CloseFormClicked() { InvokeUIAction(OnCloseCallback); }
    void InfoButtonClicked() { InvokeUIAction(OnSquadInfoCallback); }

private:
    void ShowTournamentScore(const SquadInfo& squad);

    // Not owned, and null until Construct; ShowTournamentScore relies on it.
    SquadEventHelper* _squadEventHelper = nullptr;
    BOOST_DESCRIBE_CLASS(UIFormSquadLevelPerksInfo, (UIForm),
                         (FormTitleSprite, SquadLevel, SquadExpLabel, SquadExpValue, MembersSpriteCounter,
                          FameSpriteCounter, RequiredFameSpriteLabel, RequiredFameSpriteCounter, TypeSpriteLabel,
                          TypeSpriteCounter, TournamentScoreCounter, TournamentLayout, TournamentSupported,
                          ProgressSliderImage, Badge, SquadLevelPerksScrollList, CloseFormClicked, InfoButtonClicked),
                         (), ())
};

} // namespace orvanta
