/*
 * Draws one unit card of a factory and keeps it up to date through repeated refreshes. Refresh
 * derives a state from the unit's details, switches the card's look when that state or the item
 * changes, and then fills in the content, the built count and the unlocker's timer. Cards are
 * refreshed often, so the last class, price and count are remembered and their texts are set again
 * only on a change. The order inside Refresh matters, because later steps read what earlier ones
 * stored.
 */
#include "ui/army/UIOrderUnitsItemWidget.h"

#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FactoryStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/quests/UnlockersHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using namespace objects;
using namespace GlobalConstants;

static const Registered<UIOrderUnitsItemWidget> registered;

// The order of the checks sets the priority: a unit that is not available is locked even when the
// factory is full, and a new one that doesn't fit shows the limit. With 48 of 50 places taken, a
// unit of size 4 gives 52 > 50 and so limit, while one of size 2 gives exactly 50 and still fits.
UIOrderUnitsItemWidget::State UIOrderUnitsItemWidget::GetCurrentState(const UnitDetails& data) {
    if (!data.Available) return State::locked;
    if (data.currentUnits + data.HousingSpace() > data.maxUnits) return State::limit;
    return data.IsNew ? State::new_unit : State::available;
}

void UIOrderUnitsItemWidget::OnRemoved() {
    // The arrow's sequence repeats without end, so it has to be stopped by hand.
    if (_unlockerTimerSequence) _unlockerTimerSequence->Kill();
    UIScrollItem::OnRemoved();
}

void UIOrderUnitsItemWidget::Refresh(const Ref<IScrollItemData>& itemData) {
    // Taken before the base call, so that it compares with the item held since the last refresh.
    const bool isOtherData = itemData != ScrollItemData;
    UIScrollItem::Refresh(itemData);
    _data = As<UnitDetails>(itemData);
    // An item of another type leaves the card without data: ClassId becomes -1 and the rest stays
    // as it was drawn.
    ClassId = _data ? _data->ClassId : -1;
    if (!_data) return;

    if (const State state = GetCurrentState(*_data); isOtherData || state != _currentState) ShowState(state);
    if (std::exchange(_lastUnitClass, ClassId) != ClassId) {
        SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), IntKey(ClassId)));
        NameText->SetText(L10N::GetLocalizedL10NInfo(Format("unit_{0}", ClassId)));
    }
    if (!itemButton->Interactable()) {
        itemButton->SetInteractable(true);
        itemButton->ForceRefresh();
    }
    ShowContent();
    ShowBuiltUnits();
    SetShown(InfoButton, Holder::LibModel->TutorialCompleted());

    const bool isUnlocker = _data->UnlockerCode > 0;
    UnlockersHelper::SetupButtonStyleWithUnlockersCheck(_data->UnlockerCode, *itemButton);
    UnitsCountGroup->SetAnchoredPosition(isUnlocker ? unitsCountPositionUnlockers : unitsCountPositionDefault);
    SetUnlockerTimerActivity(isUnlocker);
    // ShowBuiltUnits has to run first, since the count it stores is read here. A card with an
    // unlocker and 3 built units hides its level; with 0 built it shows it.
    SetShown(LevelCounterRoot, _currentState == State::available && (!isUnlocker || _lastAlreadyBuiltUnitsCount <= 0));
}

void UIOrderUnitsItemWidget::ShowState(State state) {
    // Indexed by the value of State, so the order must follow the enum: limit is 3 and picks the
    // fourth name.
    static constexpr std::array groups{NEW_UNIT_GROUP_NAME, AVAILABLE_GROUP_NAME, LOCKED_GROUP_NAME, LIMIT_GROUP_NAME};
    _currentState = state;
    DisableAllLogicalGroups();
    EnableLogicalGroup(groups[size_t(state)]);
    canvasGroup->SetAlpha(state == State::locked || state == State::limit ? 0.5f : 1);
}

void UIOrderUnitsItemWidget::ShowContent() {
    switch (_currentState) {
    case State::new_unit:
        NewItemText->SetText(DialogStrings::NewUnit);
        return SetLockedReason("");
    case State::available:
        LevelCounter->SetText(IntKey(_data->Level));
        ShowPrice();
        return SetLockedReason("");
    case State::locked:
        return SetLockedReason(
            _data->LabUnit
                ? L10N::Format(FactoryStrings::UnitsLaboratoryRequired, {std::to_string(_data->RequiredUnitLabLevel)})
                : L10N::Format(FactoryStrings::FactoryRequired, {std::to_string(_data->RequiredFactoryLevel)}));
    case State::limit: // A smaller unit may still fit.
        // With 48 of 50 places taken and a unit of size 4 the text asks for room for 4; at 50 of
        // 50 it says that the limit is reached.
        return SetLockedReason(
            _data->currentUnits < _data->maxUnits
                ? L10N::Format("army_needs_room", {std::to_string(_data->HousingSpace())})
                : ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::LimitHasBeenReachedNoFormat));
    }
}

void UIOrderUnitsItemWidget::SetLockedReason(std::string reason) {
    _lockedReason = std::move(reason);
    LockedText->SetText(_lockedReason);
}

void UIOrderUnitsItemWidget::ShowPrice() {
    // Set before the early return below, because the remembered price doesn't include the
    // unlocker.
    SetShown(CostText, _data->UnlockerCode <= 0);
    const CostValueType& cost = *_data->UnitCost;
    // Whether the player can pay is part of the key: the same price must change its style when his
    // resources change.
    const std::tuple price(cost.Value, cost.Type, cost.Enough());
    if (std::exchange(_previousCost, price) == price) return;
    CostText->SetText(cost.GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true, /*showPlus=*/false));
    CostText->SetZoFontStyle(cost.Enough() ? availableStyle : unavailableStyle);
}

void UIOrderUnitsItemWidget::ShowBuiltUnits() {
    LibModel& model = *Holder::LibModel;
    const IntKey factory(_data->factoryId);
    const bool isZerg =
        Holds(DictionaryUtils::GetListOrEmpty(ItemOf(model.Get(WorldSections::Map, factory, "code")), "classes"),
              "zerg_building");
    // Zerg buildings keep their counts in a section of their own, so the building's classes are
    // looked up first.
    const int32_t count = model.Get(isZerg ? "zerg_base_factory_units" : "factory_units", factory, IntKey(ClassId));
    // The remembered count starts empty, so even a first count of 0 passes this check and hides
    // the group.
    if (std::exchange(_lastAlreadyBuiltUnitsCount, count) == count) return;
    SetShown(UnitsCountGroup, count > 0);
    UnitsInQueue->SetText(TextHelper::ToDigitNumber(count));
}

void UIOrderUnitsItemWidget::SetUnlockerTimerActivity(bool isEnable) {
    SetShown(UnlockerTimerRoot, isEnable);
    if (isEnable == bool(_unlockerTimerSequence)) return; // Each second shows the card anew, while the arrow turns on.
    if (!isEnable) return std::exchange(_unlockerTimerSequence, nullptr)->Kill();
    // The turns below aim at fixed angles, so the arrow must start from zero, wherever a killed
    // sequence left it.
    UnlockerTimerArrow->SetLocalRotation({});
    const Ref<TweenSequence> ticks = TweenSequence::Create();
    // Each step waits 0.7 s and turns for 0.3 s, so it takes one second, and a round takes four.
    // The targets are -90, -180, -270 and -360 degrees; the last equals the start, so the repeat
    // shows no jump.
    for (int32_t step = 1; step <= 4; ++step)
        ticks->Wait(0.7f).Append(
            Tweens::LocalTurn(*UnlockerTimerArrow, {0, 0, -90.0f * float(step)}, 0.3f)->SetEase(Ease::OutBounce));
    _unlockerTimerSequence = ticks->SetRepeats(-1)->SetUnscaled();
}

void UIOrderUnitsItemWidget::UnlockerTimerClick() {
    if (_data) OnUnlockerTimerClicked(UnlockerTimerButton.Get(), _data->UnlockerCode);
}

} // namespace orvanta
