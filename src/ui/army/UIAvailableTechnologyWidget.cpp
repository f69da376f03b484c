// The tiles of units stand here together, with the ship's widget that holds some of them.

#include "ui/army/UIAvailableTechnologyWidget.h"

#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "features/army/UnitDetails.h"
#include "features/profile/ProfileArmyData.h"
#include "features/quests/UnlockersHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "features/zerg/ZergCellData.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/army/ShipInfoWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using GlobalConstants::DialogStrings;

static const Registered<UIAvailableTechnologyWidget> technology;
static const Registered<UIAvailableZergWidget> zerg;
static const Registered<UIAvailableRuzozGeneticLabWidget> geneticLab;
static const Registered<UIArmyUnitProfileItem> profileItem;
static const Registered<UIUnitOrderItemWidgetNormal> orderItem;
static const Registered<ShipInfoWidget> shipInfo;

// The destructors stand here because types such as ProfileArmyData and Tween, which the headers
// only forward-declare, are complete in this file.
UIAvailableTechnologyWidget::~UIAvailableTechnologyWidget() = default;
UIAvailableZergWidget::~UIAvailableZergWidget() = default;
UIArmyUnitProfileItem::UIArmyUnitProfileItem() = default;
UIArmyUnitProfileItem::~UIArmyUnitProfileItem() = default;
UIUnitOrderItemWidgetNormal::~UIUnitOrderItemWidgetNormal() = default;
ShipInfoWidget::~ShipInfoWidget() = default;

void UIAvailableTechnologyWidget::OnEnable() {
    UIScrollItem::OnEnable();
    TextNew->SetText(DialogStrings::NewUnit);
}

void UIAvailableTechnologyWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<AvailableTechnologyItem> item = Data();
    if (!item) return;
    // The info button needs something to tell: a code of at least 1 or a description. Remove mode
    // hides it in either case.
    SetShown(InfoButton, !item->HideInfo && !item->RemoveMode && (item->code >= 1 || !item->Description.empty()));
    SetShown(LevelCounterGroup, !item->isBuilding && item->level > 0);
    if (!item->isBuilding) LevelCounter->SetText(std::to_string(item->level));
    SetShown(CounterGroup, !item->isNew);
    SetShown(TextNew, item->isNew);
    TextNew->SetText(DialogStrings::NewUnit);
    // The result of the atlas lookup decides whether the container shows. An item without an icon
    // name is looked up by its class id, so class 42 asks for "42".
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(
                                Icon.Get(), item->Icon.empty() ? std::to_string(item->class_id) : item->Icon));
    ShowCount(*item);
}

void UIAvailableTechnologyWidget::ShowCount(const AvailableTechnologyItem& item) {
    // Outside remove mode the count of marks is taken as 0, which selects the plain text and the
    // normal style below.
    const int32_t marked = item.RemoveMode ? item.ItemsToRemoveCount() : 0;
    Counter->SetText(marked > 0 ? Format("{0} (-{1})", item.Text(), cards::Digits(marked)) : item.Text());
    Counter->SetZoFontStyle(marked > 0 ? RemoveModeCounterFontStyle : NormalCounterFontStyle);
    // The config value switches removal off for all tiles, whatever mode their records are in.
    SetShown(RemoveButton, item.ItemsCount() > 0 && item.RemoveMode && ConfigConstants::remove_units_enable > 0);
    if (!item.RemoveMode) return;
    // The button goes dead and grey once all units are marked: with 3 units it works at 0, 1 and 2
    // marks and stops at 3.
    RemoveButton->SetInteractable(marked < item.ItemsCount());
    UIExtentions::SetGrayScale(RemoveButton.Get(), marked >= item.ItemsCount());
}

void UIAvailableTechnologyWidget::OnRemove() {
    const Ref<AvailableTechnologyItem> item = Data();
    // The same limit as on the button is tested again, so a call that arrives by another way
    // cannot mark more units than there are.
    if (!item || !item->RemoveMode || item->ItemsToRemoveCount() >= item->ItemsCount()) return;
    item->SetItemsToRemoveCount(item->ItemsToRemoveCount() + 1);
    // The tile redraws itself, since the squad block's handler renews only its buttons and not the
    // tiles.
    RefreshBase(Ref<IScrollItemData>(item));
    // Sent last, so that the handler finds the record with its new mark.
    GetSceneObject().CallUpwards(removeMessageHandlerName, Ref(this));
}

// The cell's state decides nearly all that shows here. Empty shows the vacancy, Busy the larva
// price, and both locked states the lock marks, to which LockedWithProgress adds the slider.
void UIAvailableZergWidget::Refresh(const Ref<IScrollItemData>& data) {
    using enum ZergCellData::States;
    UIScrollItem::Refresh(data);
    const Ref<ZergCellData> cell = As<ZergCellData>(data);
    if (!cell) return;
    SetShown(icon, cell->ZergItem.has_value());
    SetShown(LarvaCountContainer, cell->State == Busy);
    SetLevel(cell->ZergItem ? cell->ZergItem->Level : 0);
    if (cell->ZergItem) FormUtility::SetImageFromAtlas(icon.Get(), std::to_string(cell->ZergItem->ClassId));
    // The price is written only for a busy cell whose item has a cost. Otherwise cost is null and
    // the old text stays.
    if (const CostValueType* cost =
            cell->ZergItem && cell->State == Busy ? cell->ZergItem->DeployCost.get() : nullptr) {
        larvaCount->SetText(std::to_string(cost->Value));
        larvaCount->SetZoFontStyle(cost->Enough() ? enoughLarvaFontStyle : lackOfLarvaeFontStyle);
    }
    for (const auto& mark : {BackLocked, IconLocked})
        SetShown(mark, cell->State == LockedWithProgress || cell->State == Locked);
    SetShown(Vacancy, cell->State == Empty);
    // Locked cells, with or without progress, cannot be pressed.
    ButtonWidget->SetInteractable(cell->State == Empty || cell->State == Busy);
    SetShown(SliderContainer, cell->State == LockedWithProgress);
    SliderProgress->SetValue(cell->UnlockProgress);
    // Progress is a share of 1 and is rounded down, so 0.996 shows as 99% and 100% appears only
    // when it is reached.
    SliderValue->SetText(Format("{0}%", Maths::FloorToInt(cell->UnlockProgress * 100)));
    NumCell->SetText(std::to_string(cell->CellId));
}

void UIAvailableZergWidget::SetLevel(int32_t level) {
    SetShown(LevelDisplay, level > 0);
    // Inactive images have to be part of the search, or marks switched off by an earlier call
    // would not be found again. level falls by one for each image: with level 2 and four images
    // the tests see 2, 1, 0 and -1, so the first two light up.
    for (Image* mark : LevelDisplay->GetSceneObject().GetComponentsBelow<Image>(Search::WithInactive))
        mark->GetSceneObject().SetActive(level-- > 0);
}

void UIArmyUnitProfileItem::RefreshBase(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Kept for UnlockerTimerClick, which needs the unlocker's code later; a record of another type
    // makes it null.
    Data = As<ProfileArmyData>(data);
    if (!Data) return;
    const bool isShip = Data->ClassId == GlobalConstants::ObjectsClassIds::Ship;
    const bool isHero = cards::Holds(GlobalConstants::HeroesClassIds::IdsList, Data->ClassId);
    // The ship's sprite name has a prefix before the class id, while units, perks and heroes use
    // the bare id.
    SetShown(IconContainer,
             FormUtility::SetImageFromAtlas(Icon.Get(), Format(isShip ? "ship_skins_{0}" : "{0}", Data->ClassId)));
    // Heroes have a level counter of their own, so one of the two is hidden and the text below
    // goes to the other.
    SetShown(LevelCounterRoot, !isHero);
    SetShown(HeroLevelCounter, isHero);
    (isHero ? HeroLevelCounter : LevelCounter)->SetText(std::to_string(Data->Level));
    UnlockersHelper::SetupButtonStyleWithUnlockersCheck(Data->UnlockerCode, *Button);
    SetShown(UnlockerTimerRoot, Data->ShowUnlockerTimer);
    // Called with false as well, so that a tile reused for another record stops the arrow it
    // turned before.
    TurnArrow(Data->IsActiveUnlockerTimer && Data->ShowUnlockerTimer);
}

void UIArmyUnitProfileItem::TurnArrow(bool turns) {
    // Killed whatever the argument is: false thereby stops the arrow, and a second true does not
    // leave two sequences turning it.
    if (_timerSequence) _timerSequence->Kill();
    if (!turns) return;
    const Ref<TweenSequence> ticks = TweenSequence::Create();
    ticks->Call([arrow = UnlockerTimerArrow] { arrow->SetLocalRotation({}); });
    // Each quarter turn is a rest of 0.7 seconds and a move of 0.3, so the four of them make a
    // round of 4 seconds, after which the call above sets the arrow back to its start.
    for (const float angle : {-90.f, -180.f, -270.f, -360.f})
        ticks->Wait(0.7f).Append(Tweens::LocalTurn(*UnlockerTimerArrow, {0, 0, angle}, 0.3f)->SetEase(Ease::OutBounce));
    _timerSequence = ticks->SetRepeats(-1)->SetUnscaled()->SetOwner(GetSceneObject());
}

void UIArmyUnitProfileItem::UnlockerTimerClick() {
    if (Data) OnUnlockerTimerClicked(UnlockerTimerRoot->GetComponent<RectTransform>(), Data->UnlockerCode);
}

void UIUnitOrderItemWidgetNormal::OnCreate() {
    UIScrollItem::OnCreate();
    // Only a tile with a selection frame has to hear that another tile was chosen.
    if (Selection) OnItemSelectedEvent.Add(this, &UIUnitOrderItemWidgetNormal::OnItemSelected);
}

void UIUnitOrderItemWidgetNormal::OnRemoved() {
    OnItemSelectedEvent.Remove(this, &UIUnitOrderItemWidgetNormal::OnItemSelected);
    UIScrollItem::OnRemoved();
}

// The first reason that fits wins, so the order matters. The aurora test must precede the plain
// perk test, which would catch those perks too. A perk with AuroraPerk set and RequiredAuroraLevel
// 4 gives the aurora text with 4, even if it has a LockedText, because that is read only for units
// that are not perks.
static std::string WhyLocked(const UnitDetails& unit) {
    const auto needs = [](std::string_view key, int32_t level) { return L10N::Format(key, {std::to_string(level)}); };
    if (unit.HasClass(ObjectClasses::Perks) && unit.AuroraPerk)
        return needs("fs_aurora_required_level", unit.RequiredAuroraLevel);
    if (unit.HasClass(ObjectClasses::Perks)) return needs("fbu_perk_upgrade_to_title", unit.RequiredFactoryLevel);
    if (!unit.LockedText.empty()) return unit.LockedText;
    return unit.LabUnit ? needs("fs_units_laboratory_required", unit.RequiredUnitLabLevel)
                        : needs("fs_factory_required", unit.RequiredFactoryLevel);
}

void UIUnitOrderItemWidgetNormal::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<UnitDetails> unit = Data();
    if (!unit) return;
    // A new unit does not count as locked even while it is unavailable: it shows the label for new
    // units, no lock and no level.
    const bool isLocked = !unit->IsNew && !unit->Available;
    NewItemText->SetText(DialogStrings::NewUnit);
    SetShown(NewItemText, unit->IsNew);
    SetShown(InfoButton, StaticDependenciesHolder::LibModel->TutorialCompleted());
    SetShown(LockedGroup, isLocked);
    SetShown(LockedText, isLocked);
    // The background on the tile's own object is optional, hence the check.
    if (Image* back = GetComponent<Image>()) back->SetEnabled(!isLocked);
    SetLevel(unit->Available && !unit->IsNew ? unit->Level : 0);
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), std::to_string(unit->ClassId)));
    SetShown(CheckedImage, unit->Checked && unit->Available);
    // This also runs for a new unit that is unavailable, but there the text stays hidden.
    if (!unit->Available) LockedText->SetText(WhyLocked(*unit));
}

Ref<UnitDetails> UIUnitOrderItemWidgetNormal::Data() const {
    return As<UnitDetails>(ScrollItemData);
}

void UIUnitOrderItemWidgetNormal::SetSelected(bool selected) {
    _selected = selected;
    SetShown(Selection, selected);
    // Only choosing a tile raises the event. The other tiles answer with SetSelected(false), which
    // raises nothing, so the calls come to an end.
    if (Selection && selected) OnItemSelectedEvent(*this);
}

void UIUnitOrderItemWidgetNormal::OnItemSelected(UIUnitOrderItemWidgetNormal& item) {
    // The chosen tile hears its own event too and has to skip it, or it would lose the selection
    // at once.
    if (&item != this) SetSelected(false);
}

void UIUnitOrderItemWidgetNormal::SetMainShipSkinPerk(bool isMain) {
    SetShown(MainShipSkinPerkIndicator, isMain);
}

void UIUnitOrderItemWidgetNormal::SetLevel(int32_t level) {
    SetShown(LevelCounterRoot, level > 0);
    LevelCounter->SetText(std::to_string(level));
}

void ShipInfoWidget::ResetAll() {
    // The other methods of this class do not switch the object on again, so whoever fills it next
    // has to do that.
    GetSceneObject().SetActive(false);
    UILineScaleWidget::ResetLineScaleWidgets(LineScaleWidgetsPool);
    for (const auto& item : PerkItems) SetShown(item, false);
}

void ShipInfoWidget::RefreshPerksInfo(const ScrollItems& data) {
    // With 2 records and 4 tiles, tiles 0 and 1 get data, while 2 and 3 are hidden and refreshed
    // with null, so that GetItem no longer finds their former perks. Records beyond the last tile
    // are dropped.
    for (size_t place = 0; place < PerkItems.size(); ++place) {
        SetShown(PerkItems[place], place < data.size());
        PerkItems[place]->Refresh(place < data.size() ? data[place] : nullptr);
    }
}

UIUnitOrderItemWidgetNormal* ShipInfoWidget::GetItem(int32_t classId) const {
    for (const auto& item : PerkItems)
        if (item->Data() && item->Data()->ClassId == classId) return item.Get();
    return nullptr;
}

void ShipInfoWidget::ShowSkinMainPerkIndicator(int32_t classId) {
    // For an unknown class GetItem returns null, which equals no tile, so all indicators go off.
    // If two tiles hold the class, only the first is marked.
    for (const auto& item : PerkItems) item->SetMainShipSkinPerk(item.Get() == GetItem(classId));
}

void ShipInfoWidget::RefreshDescription(std::string_view text) {
    Description->SetText(text);
}

} // namespace orvanta
