// The widgets of a hero's skins and of their fragments stand here together.

#include "ui/skins/UIHeroSkinItemWidget.h"

#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/skins/CardsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/L10N.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UITrigger.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/skins/UIFragmentInfoMVVMWidget.h"
#include "ui/skins/UIHeroFragmentsDisplayWidget.h"
#include "ui/skins/UISegmentedCardWidget.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UISelectableItem.h"

namespace orvanta {

using cards::Number;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;

static const Registered<UIHeroSkinItemWidget> skinItem;
static const Registered<UIHeroSkinFragmentItemWidget> fragmentItem;
static const Registered<UIHeroFragmentsDisplayWidget> display;
static const Registered<UIFragmentInfoMVVMWidget> infoWidget;
static const Registered<FragmentInfoMVVMWidgetHolder> infoHolder;
static const BindableViewModel<UIFragmentInfoMVVMWidget> bindableInfo;

UIHeroSkinItemWidget::~UIHeroSkinItemWidget() = default;
UIHeroSkinFragmentItemWidget::~UIHeroSkinFragmentItemWidget() = default;
UIHeroFragmentsDisplayWidget::~UIHeroFragmentsDisplayWidget() = default;

// Takes the rarity of the first card found and gives no value when there is none: ShowIcons then
// falls back to Common, while the fragment widget leaves its border as it is.
static std::optional<RarityType> RarityOf(int32_t cardClassId) {
    const std::vector<CardItem> found = StaticDependenciesHolder::CardsHelper->GetCards(cardClassId);
    return found.empty() ? std::nullopt : std::optional(found.front().Rarity);
}

// ---- One look

Ref<SkinItem> SkinItem::Clone() const {
    return New<SkinItem>(*this);
}

// Ends in null when there is no object, when it is not a hero, or when the hero's place is of
// another type, so callers have to test the result.
HeroplaceBuilderMapObject* SkinItem::TryGetHeroplace() const {
    const auto* hero = dynamic_cast<Hero*>(HeroOrShip.Get());
    return hero ? dynamic_cast<HeroplaceBuilderMapObject*>(hero->Heroplace.Get()) : nullptr;
}

void UIHeroSkinItemWidget::RefreshBase(const Ref<IScrollItemData>& data) {
    UIScrollItem::RefreshBase(data);
    const Ref<SkinItem> item = Data();
    if (!item) return;
    // A widget can be refreshed many times, so the flag lets only the first refresh subscribe;
    // otherwise one click could call the handler several times.
    if (!std::exchange(subscribed, true)) {
        OnItemClickedEvent.Add(this, &UIHeroSkinItemWidget::OnAnyItemClicked);
        if (RechargeTime) ZoText::TimeBecameInThePast.Add(this, &UIHeroSkinItemWidget::OnTimeBecameInThePast);
    }
    ShowPlace(*item);
    SetShown(ActiveSkinIndicator, item->ActiveSkin && !item->IsPreviewItem);
    SetShown(LevelBack, item->Level > 0);
    LevelCounter->SetText(std::to_string(item->Level));
    ShowIcons(*item);
    SetSelected(item->Selected);
    if (!RechargeTime) return;
    SetShown(RechargeTimeContainer, item->RechargeTime > 0);
    RechargeTime->SetEmptyTimeFormatStrings();
    RechargeTime->SetText(item->RechargeTime > 0 ? Format("<sprite name=time> #@{0}##", item->RechargeTime) : "");
}

void UIHeroSkinItemWidget::ShowPlace(const SkinItem& item) {
    const HeroplaceBuilderMapObject* place = item.TryGetHeroplace();
    const bool isBusy = place && place->IsRegenOrUpgradeState();
    if (BlockRoot) {
        // Clears the price of the item shown before; a new one has to come through
        // UpdateUpgradeButton after the refresh.
        UpdateUpgradeButton(std::nullopt);
        SetShown(BlockRoot, isBusy);
        SetShown(BlockText, isBusy);
    }
    if (BlockText && isBusy) {
        BlockText->SetEmptyTimeFormatStrings();
        BlockText->SetText(Format("#@{0}##", place->At()));
    }
    // An item with NoSkinItem turns grey while the hero's place is regenerating or upgrading, any
    // other until its first level is activated.
    if (Icon)
        UIExtentions::SetGrayScale(Icon.Get(),
                                   item.NoSkinItem ? isBusy : !SkinsHelper::SkinFirstLevelActivated(item.ClassId));
    // The drone shows during an upgrade but not during regeneration. The optional is tested for
    // holding a value, so an id of 0 would still count as a drone.
    SetShown(DroneIconRoot, item.ConnectedDroneClassId && !(place && place->IsRegen()));
    if (DroneIconRoot && item.ConnectedDroneClassId)
        FormUtility::SetImageFromAtlas(DroneIcon.Get(), std::to_string(*item.ConnectedDroneClassId));
}

void UIHeroSkinItemWidget::ShowIcons(const SkinItem& item) {
    // A ship without a skin may have a picture of its own: class 7 tries "ship_skins_7" and, if no
    // atlas has it, falls back to plain "7".
    const std::string bareShip = Format("ship_skins_{0}", item.ClassId);
    const bool isBareShip = item.NoSkinItem && !item.HeroSkin && FormUtility::HasSpriteInAtlases(bareShip);
    FormUtility::SetImageFromAtlas(Icon.Get(), isBareShip ? bareShip : std::to_string(item.ClassId));
    const RarityType rarity = RarityOf(item.ClassId).value_or(RarityType::Common);
    FormUtility::SetImageFromAtlas(Border.Get(), EnumUtils::GetBorderSpriteId(rarity));
    FormUtility::SetImageFromAtlas(LevelBack.Get(), EnumUtils::GetLevelBackSpriteId(rarity));
}

// The events are static and outlive the widget, so without this they would go on calling one that
// is gone.
void UIHeroSkinItemWidget::OnRemoved() {
    OnItemClickedEvent.Remove(this, &UIHeroSkinItemWidget::OnAnyItemClicked);
    ZoText::TimeBecameInThePast.Remove(this, &UIHeroSkinItemWidget::OnTimeBecameInThePast);
    UIScrollItem::OnRemoved();
}

Image* UIHeroSkinItemWidget::GetIcon() const {
    return Icon.Get();
}

// Does nothing when the state stays the same, so repeated calls do not set the sprite and scale
// again. With the default SelectedScale a chosen item grows to 1.1 and later returns to 1.
void UIHeroSkinItemWidget::SetSelected(bool value) {
    if (std::exchange(selected, value) == value) return;
    if (const std::string& back = value ? SelectedBackId : UnselectedBackId; !back.empty())
        FormUtility::SetImageFromAtlas(Back.Get(), back);
    const float scale = value ? SelectedScale : 1;
    Root->SetLocalScale({scale, scale, scale});
    if (Selection) Selection->SetEnabled(value);
}

// Selects itself before raising the event, so listeners already find it selected, and the others
// drop their selection through OnAnyItemClicked. A click on a selected item raises nothing.
void UIHeroSkinItemWidget::OnItemClicked() {
    if (selected) return;
    SetSelected(true);
    OnItemClickedEvent(*this);
}

void UIHeroSkinItemWidget::OnAnyItemClicked(UIHeroSkinItemWidget& item) {
    if (&item != this) SetSelected(false);
}

// The text event is shared by the subscribed widgets, so each compares the text with its own and
// passes on only its own expiry.
void UIHeroSkinItemWidget::OnTimeBecameInThePast(ZoText& text) {
    if (&text == RechargeTime.Get()) OnTimeBecameInThePastEvent(*this);
}

// An empty optional compares as less than any number, so no price, 0 and negative prices all hide
// the button.
void UIHeroSkinItemWidget::UpdateUpgradeButton(std::optional<int32_t> price) {
    SetShown(UpgradeButton, price > 0);
    if (UpgradeButton && price > 0) UpgradeButton->SetText(cards::Digits(*price));
}

// ---- Its fragments

bool HeroFragmentsData::CanUpgrade() const {
    // Holds when each kind covers its total: 5 of 5 beside 3 of 4 fails. An empty list passes.
    return std::ranges::all_of(Fragments, [](const auto& kind) { return kind.Count >= kind.TotalCount; });
}

// Skips kinds that need nothing: 0 of 0 passes CanUpgrade but does not count here, while 5 of 5
// beside 2 of 5 is enough. An empty list gives false.
bool HeroFragmentsData::AtLeastOneFragmentEnough() const {
    return std::ranges::any_of(Fragments,
                               [](const auto& kind) { return kind.TotalCount >= 1 && kind.Count >= kind.TotalCount; });
}

void UIHeroSkinFragmentItemWidget::Refresh(const Ref<HeroFragmentsData>& data) {
    _data = data;
    if (data->Fragments.empty()) return;
    SkinsHelper::CardIconSetup(Icon.Get(), data->CardClassId, -1);
    const bool isOurs = cards::IsAtHome() && data->IsOurProfile;
    // Stops at the shorter of the two lists: 4 kinds on a widget with 3 texts show the first 3.
    for (size_t kind = 0; kind < std::min(data->Fragments.size(), FragmentsInfo.size()); ++kind) {
        const HeroSkinFragmentItem& fragment = data->Fragments[kind];
        FragmentsInfo[kind]->SetZoFontStyle(fragment.IsMoreThanTotal ? MoreEqualThenTotalStyle : LessThenTotalStyle);
        FragmentsInfo[kind]->SetText(isOurs ? fragment.Text : "");
    }
    if (const auto rarity = RarityOf(data->CardClassId); rarity && Border)
        FormUtility::SetImageFromAtlas(Border.Get(), EnumUtils::GetBorderSpriteId(*rarity));
    if (!FameCounterLayout) return;
    const int32_t fame = SkinsHelper::GetHeroSkinFragmentsFameNeeded(data->CardClassId);
    FameCounter->SetText(
        fame < 1 ? Texts::FameFromAny
                 : FormatOrAsIs(Texts::FameFromFormat, TextHelper::ToDigitNumber(fame, /*smallSpaceSeparator=*/true)));
}

void UIHeroSkinFragmentItemWidget::StartFlyAnimation(const Vector3& target, Callback<void()> done) {
    const Handle<SceneObject> flyer =
        _data ? SceneObject::Instantiate(GetSceneObject(), *GetTransform().Parent()) : nullptr;
    // Without data there is nothing to fly, and done is called at once so that the caller still
    // goes on.
    if (!flyer) return done();
    auto& copy = *flyer->GetComponent<UIHeroSkinFragmentItemWidget>();
    copy.RootAlphaGroup->SetAlpha(startScale);
    copy.RootAlphaGroup->SetUsable(false);
    copy.SetEmptyText();
    SkinsHelper::CardIconSetup(copy.Icon.Get(), _data->CardClassId, -1);

    const Ref<TweenSequence> flight = TweenSequence::Create();
    // The jump sets the length, and the scaling and fading joined to it run alongside: by default
    // the copy shrinks to 0.2 and fades to 0.5 within the same duration of 0.5.
    flight->Append(Tweens::Jump(copy.GetTransform(), target, jumpPower, 1, duration)->SetEase(Ease::Linear));
    flight->Join(Tweens::Scale(copy.GetTransform(), finishScale, duration))
        .Join(Tweens::Fade(*copy.RootAlphaGroup, finishAlpha, duration));
    // The copy is given up for destruction before done runs. Unscaled time keeps the flight at its
    // speed when the game's time is slowed.
    flight->SetDelay(delay)->SetUnscaled()->SetOwner(*flyer)->OnComplete([flyer, done] {
        DestroyObject(flyer.Get());
        done();
    });
}

void UIHeroSkinFragmentItemWidget::SetActiveTextCounters(bool enable) {
    for (const Handle<ZoText>& text : FragmentsInfo) text->GetSceneObject().SetActive(enable);
}

void UIHeroSkinFragmentItemWidget::SetEmptyText() {
    for (const Handle<ZoText>& text : FragmentsInfo) text->SetText("");
}

int32_t UIHeroFragmentsDisplayWidget::GetNextHeroSkinLevel(int32_t skinClassId) {
    const Dictionary* card = cards::Configs().GetConfigCardByCode(
        SkinsHelper::GetSkinCode(skinClassId, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true));
    const int32_t level = Number(card, "level"), next = Number(card, "UpgradeTo");
    // The last level is known in two ways: the level equals max_level, or UpgradeTo names the
    // card's own code. Otherwise the result is read from the next card: level 3 of 5 whose
    // UpgradeTo leads to a level 4 card gives 4.
    if (level <= 0 || level == Number(card, "max_level") || next == Number(card, "code")) return 0;
    return Number(cards::Configs().GetConfigCardByCode(next), "level");
}

void UIHeroFragmentsDisplayWidget::Setup(const Ref<HeroFragmentsData>& data) {
    _data = data;
    if (!data) return;
    const int32_t skin = data->CardClassId;
    const bool mayAct = cards::IsAtHome() && data->InfoMode && !data->IsWatchingProfile;
    SetShown(UpgradeHeroSkinButton, mayAct && !data->NoSkinItem && !data->LevelMaxed);
    SetShown(HeroSkinInfoButton, mayAct);
    SetShown(HeroSkinInfoTextsLayout, mayAct);
    SetShown(SkinFragmentsItem, !data->NoSkinItem);
    // Ends here without a skin, since the cost, level and fragments below all belong to one.
    if (data->NoSkinItem) {
        HeroSkinInfoLevelText->SetText("");
        return HeroSkinInfoText->SetText(data->NoSkinItemDescription);
    }
    const SkinUpgradeButtonInfo button = _cardsHelper->GetUpgradeButtonInfo(skin);
    UIExtentions::SetGrayScale(UpgradeHeroSkinButton.Get(), button.ButtonIsGrayScaled);
    UpgradeHeroSkinButton->SetText(button.Cost.Text());
    // A maxed skin shows its own level, others the one they would reach: level 2 shows 3, while a
    // skin whose first level is not activated shows 1.
    const int32_t level = data->LevelMaxed ? SkinsHelper::GetSkinLevel(skin) : GetNextHeroSkinLevel(skin);
    HeroSkinInfoLevelText->SetText(
        FormatOrAsIs(Texts::CounterLevelText, SkinsHelper::SkinFirstLevelActivated(skin) ? level : 1));
    HeroSkinInfoText->SetText(SkinsHelper::GetCardDescription(skin));
    SkinFragmentsItem->Refresh(data);
}

void UIHeroFragmentsDisplayWidget::SwitchOffActivity() {
    SetShown(SkinFragmentsItem, false);
    SetShown(UpgradeHeroSkinButton, false);
    SetShown(HeroSkinInfoButton, false);
}

void UIHeroFragmentsDisplayWidget::OnDisable() {
    Hide(/*instantly=*/true);
    UIBase::OnDisable();
}

// Keeps the flag, the group's usability and the trigger in step; the opacity stays with Show and
// Hide, as a panel sliding out must remain visible.
void UIHeroFragmentsDisplayWidget::SetInfoShown(bool shown) {
    _infoIsShown = shown;
    if (HeroSkinInfoAlphaGroup) HeroSkinInfoAlphaGroup->SetUsable(shown);
    if (HeroSkinInfoTrigger) HeroSkinInfoTrigger->SetEnabled(shown);
}

void UIHeroFragmentsDisplayWidget::Show() {
    if (!InfoAnimator || !InfoAnimator->IsActiveAndEnabled()) return;
    // A trigger that was set but not yet used would stay pending and close the panel again, so the
    // opposite one is reset first.
    InfoAnimator->ResetTrigger("Hide");
    HeroSkinInfoAlphaGroup->SetAlpha(1);
    SetInfoShown(true);
    InfoAnimator->SetTrigger("Show");
}

void UIHeroFragmentsDisplayWidget::Hide(bool instantly) {
    const bool canSlide = InfoAnimator && InfoAnimator->IsActiveAndEnabled();
    if (canSlide) InfoAnimator->ResetTrigger("Show");
    if (canSlide && _infoIsShown) InfoAnimator->SetTrigger("Hide");
    SetInfoShown(false);
    // The opacity drops at once if the animator cannot run or no slide is wanted; otherwise it is
    // left alone so that the slide can be seen.
    if (HeroSkinInfoAlphaGroup && (instantly || !canSlide)) HeroSkinInfoAlphaGroup->SetAlpha(0);
}

// ---- The ways to get them

std::string FragmentInfoData::MainTitle() const {
    // Open, with the value 2, reads "ffi_title_info_2", and Description reads "ffi_info_2", so a
    // new kind needs a text under both keys.
    return L10N::GetLocalizedL10NInfo(Format("ffi_title_info_{0}", int32_t(ItemType)));
}

std::string FragmentInfoData::Description() const {
    return "#B" + L10N::GetLocalizedL10NInfo(Format("ffi_info_{0}", int32_t(ItemType))) + "##";
}

void UIFragmentInfoMVVMWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    UpdateStaticData();
}

void UIFragmentInfoMVVMWidget::UpdateStaticData() {
    const Ref<FragmentInfoData> way = As<FragmentInfoData>(ScrollItemData);
    if (!way) return;
    MainTitle.SetValue(way->MainTitle());
    Description.SetValue(way->Description());
    FragmentNumberText.SetValue(std::to_string(int32_t(way->ItemType)));
    ActiveLogicalGroupID.SetValue(std::string(NameOf(way->ItemType)));
    ShowOptionalButton.SetValue(!way->OptionalButtonText.empty());
    GrayscaleOptionalButton.SetValue(way->OptionalButtonIsGray);
    OptionalButtonText.SetValue(way->OptionalButtonText);
    // Replaced along with the texts, so a widget reused for another way does not run the callback
    // of the earlier one.
    OnOptionalButtonEvent = way->OptionalButtonCallback;
}

} // namespace orvanta
