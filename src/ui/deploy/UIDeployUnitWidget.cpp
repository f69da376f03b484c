/*
 * Draws one card of the deploy bar from a DeployUnitsInfo and keeps it in step with its state.
 * Refresh is the main path: it takes the record, draws icon, counters and back, settles the state
 * and then applies what depends on it, such as gray, position and level. Between refreshes OnFrame
 * slides the card and runs the perk cooldown. Cards learn of each other through OnSelected, so
 * that selecting one can release another.
 */
#include "ui/deploy/UIDeployUnitWidget.h"

#include "battle/perks/Perk.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/FormPlayingReplayConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/LevelIndicator.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using namespace GlobalConstants;
using HeroState = DeployUnitsInfo::HeroState;

static const Registered<UIDeployUnitWidget> registered;

UIDeployUnitWidget::~UIDeployUnitWidget() = default;

void UIDeployUnitWidget::OnEnable() {
    UIScrollItem::OnEnable();
    // Filled only when empty, so a card that is enabled again keeps the backs chosen by its last
    // Refresh.
    if (_normalBackId.empty()) _normalBackId = NormalStateBackId;
    if (_selectedBackId.empty()) _selectedBackId = SelectedStateBackId;
}

void UIDeployUnitWidget::OnDisable() {
    UIScrollItem::OnDisable();
    // The flag keeps adding and removing in pairs. Only Refresh subscribes again; OnEnable does
    // not.
    if (std::exchange(_isListening, false)) OnSelected.Remove(this, &UIDeployUnitWidget::OnCardSelected);
    if (TargetSpriteAnimation) TargetSpriteAnimation->StopAnimation();
    if (HeroAbilityBorderAnimation) HeroAbilityBorderAnimation->StopAnimation();
    _isCoolingDown = false;
}

void UIDeployUnitWidget::OnFrame() {
    if (_isCoolingDown) ShowCooldown();
    if (!_needToMove) return;
    const float target = State() == DeployWidgetState::Selected ? SelectedStateY : 0;
    const float step = SelectedMotionSpeed * Time::SmoothDelta(), y = Container->AnchoredPosition().y;
    // With a target of 20 and a step of 6 the card goes to 6, 12 and 18; the 2 that remain are
    // less than a step, so it lands on 20 exactly and stops.
    _needToMove = std::abs(target - y) > step;
    Container->SetAnchoredPosition({0, _needToMove ? y + std::copysign(step, target - y) : target});
}

// The order of the steps matters: several of them read what an earlier one left in the record, in
// UnitClass or in the card's state.
void UIDeployUnitWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<DeployUnitsInfo> record = DeployUnitInfo = As<DeployUnitsInfo>(data);
    if (!record) return;
    DeployUnitsInfo& info = *record;
    GetSceneObject().SetName("Card" + std::to_string(info.ClassId));
    // Set anew each time, because a hero with a ready perk has both backs replaced by the yellow
    // one.
    _normalBackId = NormalStateBackId;
    _selectedBackId = info.IsZerg() ? ZergSelectedStateBackId : SelectedStateBackId;
    if (!std::exchange(_isListening, true)) OnSelected.Add(this, &UIDeployUnitWidget::OnCardSelected);
    // UnitClass still holds the previous unit here. When the card changes hands, the old selection
    // or lock must not pass to the new unit.
    if (info.ClassId != UnitClass) SetState(DeployWidgetState::Normal);
    SetShown(ScaleGroup, info.Hero && info.HeroIsAtActiveState() && info.HeroLeftHpPart > 0);
    SetProgress(info.HeroLeftHpPart);
    ShowHeroControls(info);

    // Must come after ShowHeroControls, which compares the old class with the new one.
    UnitClass = info.ClassId;
    CellId = info.CellId;
    UnitType = info.UnitType;
    UnitCount = info.Count;
    ShowIcon(info);
    // Runs before ControlState and SetGrayScaled, since it may set Disabled on the holder of the
    // zergs.
    ShowCounters(info);
    ControlSelectedBackSprite(info);

    // A missing cost counts as paid. With a cost of 5 and 4 energy the card is not usable.
    const bool hasEnergy = !info.Energy || Holder::UserInfo->energy >= *info.Energy;
    const bool hasLarva = !info.Larva || info.HaveLarva >= *info.Larva;
    const bool isUsable = info.DontShowCountAndEnergy || (info.Count != 0 && hasEnergy && hasLarva);
    ControlState(info, isUsable);
    ControlChangeButton(info);
    // Reads the state that ControlState has just settled, so a hero locked there turns gray in the
    // same refresh.
    SetGrayScaled(info.Disabled || !isUsable || (info.Hero && State() == DeployWidgetState::Locked));
    // Puts the card in place at once, while a state change outside a refresh lets OnFrame slide
    // it.
    ControlWidgetAnchoredPosition();
    // Follows SetGrayScaled because a gray card shows no cooldown.
    ShowCooldown();
    ShowHeroSkin(info);
    // A hero passes 0, which hides the common level counter; his level stands in HeroLevelText.
    if (info.ClassId != -1) ShowLevel(info.Hero ? 0 : info.GetLevel());
}

// Notices that the hero's control was used by comparing the uses left with those of the last
// refresh. Going from 2 to 1 starts the animation. Going from 1 to 0 does too, and the group then
// stays visible until the animation ends, though no use is left.
void UIDeployUnitWidget::ShowHeroControls(const DeployUnitsInfo& info) {
    // Another unit's count must not be compared with this one, or a lower number would look like a
    // use.
    if (!info.Hero || info.ClassId != UnitClass) _lastUseLeftCount.reset();
    if (!info.Hero || ConfigConstants::hero_control == 0) return SetShown(HeroControlGroup, false);
    const bool isAlive = info.HeroCurrentState != HeroState::Died;
    const bool wasUsed = _lastUseLeftCount && info.UseLeftCount < *_lastUseLeftCount;
    // A refresh in the middle of the animation must not hide the group.
    const bool isAnimating = TargetSpriteAnimation && TargetSpriteAnimation->Running() && info.UseControlCount > 0;
    _lastUseLeftCount = info.UseLeftCount;
    SetShown(HeroControlGroup, isAlive && (isAnimating || wasUsed || info.HeroHasAbilityToControlTarget()));
    HeroControlText->SetText(std::to_string(info.UseLeftCount));
    if (!wasUsed || !isAlive || !TargetSpriteAnimation) return;
    TargetSpriteAnimation->StartAnimation(Owned(this, [this](CounterSpriteAnimation&, bool) {
        // Asks the record as it is when the animation ends, since a refresh may have changed the
        // number of uses meanwhile.
        if (DeployUnitInfo && DeployUnitInfo->UseLeftCount < 1) SetShown(HeroControlGroup, false);
    }));
}

void UIDeployUnitWidget::ShowIcon(const DeployUnitsInfo& info) {
    const bool isFilled = info.ClassId != -1;
    SetShown(LevelCounterRoot, isFilled && !info.IsZerg());
    // The zerg parts are touched only under this flag, here and in the other methods.
    if (zergItemsDefined) SetShown(ZergLevelIndicator, isFilled && info.IsZerg());
    SetShown(Icon, isFilled);
    SetShown(HeroIcon, isFilled);
    // All three places for a picture are hidden first, so each return below has to show only its
    // own.
    SetShown(BadgeWidget, false);
    SetShown(IconContainer, false);
    SetShown(HeroIconContainer, false);
    if (!isFilled) return;
    // An icon named by the record goes before the badge and the class picture. It is sought in the
    // atlases first and then loaded as a resource.
    if (!info.DeployIcon.empty()) {
        const bool isInAtlas = FormUtility::HasSpriteInAtlases(info.DeployIcon);
        Icon->SetSprite(isInAtlas ? FormUtility::GetSpriteFromAtlas(info.DeployIcon)
                                  : Resources::Load<Sprite>(info.DeployIcon));
        return SetShown(IconContainer, bool(Icon->GetSprite()));
    }
    if (info.ClassId == ObjectsClassIds::Squad) return ShowSquadBadge();
    const bool isFound =
        FormUtility::SetImageFromAtlas((info.Hero ? HeroIcon : Icon).Get(), std::to_string(info.ClassId));
    SetShown(info.Hero ? HeroIconContainer : IconContainer, isFound);
}

void UIDeployUnitWidget::ShowSquadBadge() {
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    SetShown(BadgeWidget, true);
    // Without a squad, or for a squad without a badge, the default badge is shown.
    BadgeWidget->InitWithBadge(squad && squad->badge ? squad->badge : Badge::GetDefaultBage());
    BadgeWidget->SetScale(ConfigConstants::badge_dbl_deploy_widget_scale,
                          ConfigConstants::badge_single_deploy_widget_scale);
}

void UIDeployUnitWidget::ShowCounters(DeployUnitsInfo& info) {
    const bool isFilled = info.ClassId != -1, showsAmounts = isFilled && !info.DontShowCountAndEnergy;
    // INT32_MAX is not shown as a number. Heroes and units with an energy or larva cost get no
    // count either.
    const bool isCounted = info.Count > 0 && info.Count < INT32_MAX && !info.Hero && !info.Energy && !info.Larva;
    ShowText(CountText, std::to_string(info.Count), showsAmounts && isCounted);
    SetShown(HeroLevelText, isFilled && info.Hero);
    if (info.Hero) HeroLevelText->SetText(Format(info.HasInventoryBoost ? "#G{0}##" : "{0}", info.GetLevel()));
    SetShown(HeroDroneRoot, isFilled && info.ConnectedDrone);
    if (info.ConnectedDrone) FormUtility::SetImageFromAtlas(HeroDroneIcon.Get(), info.ConnectedDrone->Icon);
    SetShown(EnergyCounterGroup, showsAmounts && info.Energy);
    if (info.Energy) EnergyCountText->SetText(TextHelper::ToDigitNumber(*info.Energy));
    if (!zergItemsDefined) return;

    SetShown(CellNumberLayout, info.IsZerg() && info.CellId > 0);
    CellNumberCounter->SetText(std::to_string(info.CellId));
    SetShown(LarvaCounterGroup, isFilled && info.Larva);
    if (info.Larva) LarvaCountText->SetText(TextHelper::ToDigitNumber(*info.Larva));
    // The holder has class -1, so ShowIcon has hidden its icon and the lines above its count; both
    // are shown again from here on.
    if (!info.IsZegsHolder()) return;
    const bool isFound = FormUtility::SetImageFromAtlas(Icon.Get(), RUZOZ_DEPLOY_ICON);
    SetShown(Icon, isFound);
    SetShown(IconContainer, isFound);
    // Counts the zergs that can be deployed now: of 4 in the list with 2 within reach of the
    // larvae, it shows 2.
    ShowText(CountText, std::to_string(info.NumberOfAvailableRuzoz()));
    // Written into the record so that ControlState locks the card and Refresh turns it gray.
    info.Disabled = info.NumberOfAvailableRuzoz() == 0;
}

// Chooses between the state the record asks for and a lock. A hero depends on what he can still
// do, other units on count and costs, and the holder of the zergs only on Disabled.
void UIDeployUnitWidget::ControlState(const DeployUnitsInfo& info, bool isUsable) {
    if (info.Hero) {
        const bool canAct = info.HeroCurrentState != HeroState::Died && info.HeroCanControlTargetOrHasPerkToDeploy();
        // A hero who has neither an ability nor orders must still get onto the map.
        const bool isWaiting = info.HeroCurrentState == HeroState::None && info.Count > 0;
        return SetState(canAct || isWaiting ? info.State : DeployWidgetState::Locked);
    }
    if (info.ClassId == -1 || isUsable)
        return SetState(zergItemsDefined && info.IsZerg() && info.Disabled ? DeployWidgetState::Locked : info.State);
    // The back was drawn for info.State, and SetState skips a value it already has. Emptying the
    // state makes it run, so a locked card whose record says Selected gets its normal back again.
    if (state != info.State) state.reset(); // The lock is then applied afresh.
    SetState(DeployWidgetState::Locked);
}

void UIDeployUnitWidget::ControlChangeButton(const DeployUnitsInfo& info) {
    // With one zerg available there is nothing to swap, so the button needs at least two. The cell
    // number moves to its other position while the button is there.
    if (info.IsZerg() && !info.IsZegsHolder() && info.NumberOfAvailableRuzoz() > 1) {
        EnableChangeButton(true);
        if (CellNumberLayout)
            CellNumberLayout->SetAnchoredPosition(
                {cellNumberCounterXPositionWithChangeButton, cellNumberCounterYPositionWithChangeButton});
        return;
    }
    ResetCellNumberPosition();
    EnableChangeButton(info.Hero && info.State != DeployWidgetState::Locked && info.ChooseHeroSkinAvailable &&
                       !info.Disabled);
}

void UIDeployUnitWidget::ShowHeroSkin(const DeployUnitsInfo& info) {
    const bool hasSkin = info.Hero && info.HeroSkinClassId > 0;
    SetShown(HeroSkinGroup, hasSkin);
    // Overrides what ShowIcon decided, so this must run after it: a skin takes the place of the
    // hero's own picture.
    SetShown(HeroIconContainer, info.Hero && !hasSkin);
    if (!hasSkin) return;
    SkinsHelper::CardRarityBorderSetup(
        HeroSkinBorder.Get(),
        SkinsHelper::GetSkinCode(info.HeroSkinClassId, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true));
    FormUtility::SetImageFromAtlas(HeroSkinIcon.Get(), std::to_string(info.HeroSkinClassId));
}

void UIDeployUnitWidget::ShowLevel(int32_t level) {
    // Zergs show their level on an indicator of their own, and the common counter is left alone.
    if (zergItemsDefined && UnitType == UnitsTypes::ZergUnits)
        return ZergLevelIndicator->Refresh({level, LevelIndicatorData::Modes::DontShowLockedLevels});
    // Level 0 means that there is nothing to show, and a locked card hides its level as well.
    SetShown(LevelCounterRoot, level > 0 && State() != DeployWidgetState::Locked);
    ShowText(LevelCounter, std::to_string(level));
}

// Fills the shade by the share of the cooldown that is left: 2500 of 10000 ms gives 0.25. OnFrame
// repeats this while time remains, and the call that finds none clears the shade and ends the
// repeating.
void UIDeployUnitWidget::ShowCooldown() {
    const DeployUnitsInfo* info = DeployUnitInfo.get();
    // A period of 0 is ruled out here because it is the divisor below.
    const bool mayCool = info && !_grayScaled && info->perkCooldownAt > 0 && info->perkCooldownPeriod != 0;
    const int64_t left = mayCool ? Perk::PerkIsAvailableAtTime(info->Code, Holder::SyncQueue->ServerTime()) : 0;
    _isCoolingDown = left > 0;
    if (PerkCooldownBack)
        PerkCooldownBack->SetFillAmount(_isCoolingDown ? float(left) / float(info->perkCooldownPeriod) : 0);
}

void UIDeployUnitWidget::Clear() {
    // Differs from the holder's -1 too, so the next Refresh takes its unit for a new one and
    // resets the state.
    UnitClass = INT32_MIN;
    SetState(DeployWidgetState::Normal);
    Container->SetAnchoredPosition(Zero);
    UnitCount = 0;
    for (const Handle<ZoText>& text : {CountText, HeroLevelText, EnergyCountText}) text->SetText("");
    CellId = -1;
    // Must come before ShowLevel, which would otherwise send a former zerg to the zerg indicator
    // and leave the common counter as it was.
    UnitType = UnitsTypes::None;
    ShowLevel(0);
}

void UIDeployUnitWidget::SetState(DeployWidgetState value) {
    // Repeating a state has no effect, so a card refreshed while selected does not announce itself
    // again.
    if (state == value) return;
    state = value;
    _needToMove = true;
    ControlSelectedBackSprite();
    SetAllowSendClickedMessage(value != DeployWidgetState::Locked);
    // Comes last, so listeners find the card with its new state and back. They set other cards to
    // Normal, which raises no further event.
    if (value == DeployWidgetState::Selected) OnSelected(*this);
}

void UIDeployUnitWidget::OnCardSelected(UIDeployUnitWidget& selected) {
    // A handler here replaces the rule below entirely and decides for each listening card what a
    // selection does to it.
    if (ControlOnSelectedEvent.HasHandlers()) return ControlOnSelectedEvent(selected, *this);
    if (&selected != this && State() == DeployWidgetState::Selected) SetState(DeployWidgetState::Normal);
}

void UIDeployUnitWidget::ControlSelectedBackSprite(const DeployUnitsInfo& info) {
    const bool isPerkReady = info.HeroCurrentState == HeroState::HeroDeployed && info.HeroHasAndCanPerkToDeploy();
    const bool isInviting = HeroAbilityBorderAnimation && isPerkReady && State() == DeployWidgetState::Selected;
    // Both ids change, so the back stays yellow when the card is selected or released later, until
    // the next Refresh.
    if (isPerkReady) _normalBackId = _selectedBackId = YellowBackId;
    // Refresh calls this before ControlState, so the wanted state is read from the record and not
    // from the card.
    ShowBack(info.State == DeployWidgetState::Selected);
    SetShown(HeroDecorSprite, isPerkReady);
    SetShown(HeroAbilityBorder, isInviting);
    if (!HeroAbilityBorderAnimation) return;
    if (!isInviting) return HeroAbilityBorderAnimation->StopAnimation();
    // An animation already running is left to go on, so frequent refreshes do not disturb it.
    if (!HeroAbilityBorderAnimation->Running()) HeroAbilityBorderAnimation->StartAnimation();
}

void UIDeployUnitWidget::ControlSelectedBackSprite() {
    ShowBack(State() == DeployWidgetState::Selected);
}

void UIDeployUnitWidget::ShowBack(bool selected) {
    const std::string& id = selected ? _selectedBackId : _normalBackId;
    // With an empty id the back keeps the sprite it has.
    if (!id.empty()) BackNormal->SetSprite(Resources::Load<Sprite>(id));
}

void UIDeployUnitWidget::ControlWidgetAnchoredPosition() {
    Container->SetAnchoredPosition(State() == DeployWidgetState::Selected ? SelectedStatePosition : Zero);
}

void UIDeployUnitWidget::SetInteractable(bool value) {
    _interactable = value;
    // Gray has two causes, and either is enough: making a card interactable again leaves it gray
    // if Refresh grayed it.
    ApplyGray(_grayScaled || !value);
}

void UIDeployUnitWidget::SetGrayScaled(bool gray) {
    // Refresh calls this each time, but the graphics are touched only when the value changes.
    if (std::exchange(_grayScaled, gray) != gray) ApplyGray(gray || !_interactable);
}

// Applies the combined result to every part, and does not store it; the two causes stay in
// _grayScaled and _interactable.
void UIDeployUnitWidget::ApplyGray(bool gray) {
    SetShown(GrayShade, gray);
    for (const Handle<Image>& image : {Icon, HeroIcon, BackNormal, EnergyCountIcon, LevelCounterFrame})
        UIExtentions::SetGrayScale(image.Get(), gray);
    UIExtentions::SetGrayScale(LevelCounter.Get(), gray);
    if (BadgeWidget) BadgeWidget->SetGrayscalesValueForStates(gray);
    CustomControlGrayScale(gray);
    if (!zergItemsDefined) return;
    UIExtentions::SetGrayScale(LarvaCountIcon.Get(), gray);
    ZergLevelIndicator->SetGrayScale(gray);
    for (const Handle<Graphic>& graphic : CellNumberGraphics) UIExtentions::SetGrayScale(graphic.Get(), gray);
}

void UIDeployUnitWidget::CustomControlGrayScale(bool gray) {
    UIExtentions::SetGrayScale(HeroSkinIcon.Get(), gray);
    UIExtentions::SetGrayScale(HeroSkinBorder.Get(), gray);
}

void UIDeployUnitWidget::ClearProgress() {
    SetShown(ScaleGroup, false);
    SetProgress(1);
}

void UIDeployUnitWidget::SetProgress(float value) {
    // A value of 0.25 makes the bar a quarter of ProgressMaxWidth wide and leaves its height
    // alone.
    if (Progress) Progress->SetSizeDelta({ProgressMaxWidth * value, Progress->SizeDelta().y});
}

void UIDeployUnitWidget::EnableChangeButton(bool isEnabled, std::string_view buttonText) {
    // An empty text stands for the usual caption of the button.
    ShowText(HeroSkinButton,
             buttonText.empty() ? FormPlayingReplayConstants::ChangeHeroSkinButtonText.Text() : buttonText, isEnabled);
}

void UIDeployUnitWidget::ResetCellNumberPosition() {
    if (CellNumberLayout)
        CellNumberLayout->SetAnchoredPosition({cellNumberCounterXPositionDefault, cellNumberCounterYPositionDefault});
}

RectTransform& UIDeployUnitWidget::GetChooseZergPopUpMarker() const {
    // Depends on whether the change button is shown, so ControlChangeButton must have run for the
    // present record.
    return HeroSkinButton->GetSceneObject().ActiveSelf() ? GetChooseHeroSkinPopupMarker() : *NoChangeButtonPopupMarker;
}

RectTransform& UIDeployUnitWidget::GetChooseHeroSkinPopupMarker() const {
    // A selected card stands in another position, so each state has its own marker for the bubble.
    return State() == DeployWidgetState::Selected ? *ChooseHeroSkinPopupMarkerSelectedState
                                                  : *ChooseHeroSkinPopupMarkerNormalState;
}

} // namespace orvanta
