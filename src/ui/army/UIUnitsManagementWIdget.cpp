/*
 * Lays out one panel of the army screen, for an army, zergs, larvae or energy, and a small widget
 * for each factory. Refresh keeps the data and calls the Lay methods in turn; each shows or hides
 * its own part, and later ones override some choices of LayButtons. Units marked for removal are
 * kept in _unitsToRemove apart from the data. Most clicks only raise events with the data type, so
 * the work itself is left to the listeners.
 */
#include "ui/army/UIUnitsManagementWIdget.h"

#include "battle/buildings/FactoryBuilderMapObject.h"
#include "config/ColorsValues.h"
#include "config/texts/BubblesStrings.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "features/army/ReinforcementInputData.h"
#include "ui/army/UIReinforceItemWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormReinforceConfirmationConstants;
using enum ArmyManagementData::DataType;

static const Registered<UIArmyManagementFactoryWidget> armyManagementFactoryWidgetClass;
static const Registered<UIUnitsManagementWIdget> unitsManagementWIdgetClass;

// Hides the parent rather than the part, so that whatever else lies under that parent goes with
// it.
static void SetParentShown(const Component& part, bool shown) {
    part.GetTransform().Parent()->GetSceneObject().SetActive(shown);
}

void UIArmyManagementFactoryWidget::Refresh(FactoryBuilderMapObject& factory, int32_t number, bool glow) {
    _factory = &factory;
    // Fullness is judged by Total(), while the text shows GetCurrentUnits(), so the two need not
    // agree.
    const bool isFull = factory.Total() == factory.GetLimit();
    SetShown(Checkbox, isFull);
    ProgressText->SetText(Format(isFull                     ? "#G{0}/{1}##"
                                 : factory.IsWorkingState() ? "#Y{0}/{1}##"
                                                            : "{0}/{1}",
                                 factory.GetCurrentUnits(), factory.GetLimit()));
    FactoryNumberText->SetText(IntKey(number));
    SetShown(Glow, glow);
}

void UIArmyManagementFactoryWidget::OnClick() {
    if (_factory) ClickEvent(_factory.Get());
}

void UIUnitsManagementWIdget::OnCreate() {
    UIBase::OnCreate();
    // The event belongs to the class ZoText, not to one text, so OnRemoved has to take this
    // handler off again.
    ZoText::TimeBecameInThePast.Add(this, &UIUnitsManagementWIdget::OnTimeBecameInThePast);
}

void UIUnitsManagementWIdget::OnEnable() {
    UIBase::OnEnable();
    FinishNowButton->SetText(GlobalConstants::FormSelectedObjectConstants::ButtonTextFinishNow);
    GoButton->SetText(Texts::FindText);
    ActivateButton->SetText(Texts::ActivateText);
    RemoveUnitsButton->SetText(Texts::RemoveUnitsText);
    CancelButton->SetText(Texts::CancelText);
}

void UIUnitsManagementWIdget::OnRemoved() {
    ZoText::TimeBecameInThePast.Remove(this, &UIUnitsManagementWIdget::OnTimeBecameInThePast);
    UIBase::OnRemoved();
}

void UIUnitsManagementWIdget::Refresh(Ref<ArmyOrEnergyData> data) {
    // On null the panel keeps its former data and look.
    if (!data) return zoLog::Error(this, "Refresh -> data == null");
    _data = std::move(data);
    const DataType type = _data->DataType;
    ArmyText->SetText(type == army        ? Texts::ArmyText
                      : type == zergsarmy ? Texts::MaterialText
                      : type == larva     ? Texts::LarvaText
                                          : Texts::EnergyText);
    CountText->SetText(FillText(_data->CurrentValue, _data->MaxValue));
    SetShown(CheckBox, _data->IndicatorColor == ColorsValues::Green && (!IsEnergy() || _data->ShipActivated));
    // LayButtons must come before LayReadyUnits and LayShip: the first of these may set GoButton
    // and CheckBox again, and the second may hide the ship button.
    LayButtons();
    LayUnits();
    LayPrice();
    if (IsArmy()) LayFactories();
    LayReadyUnits();
    if (IsEnergy()) LayShip();
    if (!IsArmy() && RechargeTime) LayRechargeTime();
}

bool UIUnitsManagementWIdget::OffersGo() const {
    return IsFinished() && _data->VisualMode != ReinforcementInputData::VisualMode::SquadWar;
}

void UIUnitsManagementWIdget::LayButtons() {
    SetShown(RemoveUnitsButton, false);
    SetShown(CancelButton, false);
    SetParentShown(*ShipButton, !IsArmy());
    ShipButton->SetInteractable(_data->ShipActivated);
    UIExtentions::SetGrayScale(ShipButton.Get(), !_data->ShipActivated);
    SetShown(ShipIsAsleep, IsEnergy() && !_data->ShipActivated);

    // Activation takes the place of GoButton: with finished energy and a sleeping ship that can be
    // activated, only ActivateButton shows.
    const bool offersActivation = IsEnergy() && !_data->ShipActivated && _data->ShipCanBeActivated;
    // While the work is unfinished, FinishNow picks exactly one of these two buttons; once it is
    // finished, neither shows.
    SetShown(ReinforceButton, !IsFinished() && !_data->FinishNow);
    SetShown(FinishNowButton, !IsFinished() && _data->FinishNow);
    SetShown(GoButton, OffersGo() && !offersActivation);
    SetShown(ActivateButton, offersActivation);
    SetShown(ReinforceButtonGlow, _data->ShowReinforcementHelp);
    SetShown(FinishButtonGlow, _data->ShowReinforcementHelp);
}

void UIUnitsManagementWIdget::LayUnits(int32_t pagesOn) {
    // An army lists its units even when finished. The others show none then, and energy shows none
    // while it can be finished at once.
    const bool showsNone = (!IsArmy() && IsFinished()) || (IsEnergy() && _data->FinishNow);
    _pages.Turn(pagesOn);
    _pages.Lay(ReinforcementWidgets, showsNone ? decltype(_data->Units)() : _data->Units, LeftScrollButton,
               RightScrollButton);
}

void UIUnitsManagementWIdget::LayPrice() {
    size_t used = 0;
    bool canPay = true;
    for (const auto& [resource, cost] : _data->Costs) {
        // Every cost counts here, even one for which no text is left.
        canPay = canPay && cost->Enough();
        if (used < ResourcesCosts.size())
            ResourcesCosts[used++]->SetText(PriceText(*cost));
        else
            zoLog::Error(this, "There is no text left for the price " + cost->ToString());
    }
    // With three texts and two costs, used ends at 2, so the third text's parent is hidden.
    for (size_t i = 0; i < ResourcesCosts.size(); ++i) SetParentShown(*ResourcesCosts[i], i < used);
    const std::string caption = IsEnergy()                 ? GlobalConstants::DialogStrings::Recharge
                                : _data->DataType == larva ? Texts::ReinforceLarvaButtonText
                                                           : Texts::ReinforceButtonText;
    ReinforceButton->SetText(canPay ? caption : Format("#O{0}##", caption));
    SetShown(CostCounters, !IsFinished());
}

void UIUnitsManagementWIdget::LayFactories() {
    // Nothing more can be ordered, yet the indicator is red: the factories are shown in place of
    // the units.
    const bool staysShort = (IsFinished() || _data->FinishNow) && _data->IndicatorColor == ColorsValues::Red;
    SetShown(FactoryLayout, staysShort);
    SetShown(UnitsLayout, !staysShort);
    for (size_t i = 0; i < Factories.size(); ++i) {
        // Widgets beyond the number of factories get null and are hidden; the others are numbered
        // from 1.
        FactoryBuilderMapObject* factory = i < _data->Factories.size() ? _data->Factories[i].Get() : nullptr;
        SetShown(Factories[i], factory != nullptr);
        if (factory) Factories[i]->Refresh(*factory, int32_t(i) + 1, _data->ShowReinforcementHelp);
    }
}

void UIUnitsManagementWIdget::LayReadyUnits(int32_t pagesOn) {
    const bool isFull = IsArmy() && _data->Full();
    SetShown(ReadyUnitsLayout, isFull);
    // Removal is offered only for a full army, so marks from before are dropped as soon as it is
    // no longer full.
    if (!isFull) return _unitsToRemove.Clear();
    // The marks must be on the current ReadyUnits before LayRemoveButtons looks for them there.
    _unitsToRemove.PutOn(_data->ReadyUnits);
    _readyUnitsPages.Turn(pagesOn);
    _readyUnitsPages.Lay(ReadyUnitsWidgets, _data->ReadyUnits, ReadyUnitsLeftScrollButton, ReadyUnitsRightScrollButton);
    LayRemoveButtons();
}

void UIUnitsManagementWIdget::LayRemoveButtons() {
    // A single marked unit is enough to swap GoButton and the check mark for the remove and cancel
    // buttons.
    const bool isMarked = RemovalMarks::AnyIn(_data->ReadyUnits);
    SetShown(GoButton, !isMarked && OffersGo());
    SetShown(CheckBox, !isMarked);
    SetShown(RemoveUnitsButton, isMarked);
    SetShown(CancelButton, isMarked);
}

void UIUnitsManagementWIdget::LayShip() {
    SetShown(ShipSkin, !_data->Skins.empty());
    SetShown(SkinsLeftScrollButton, false);
    SetShown(SkinsRightScrollButton, false);
    const auto worn = std::ranges::find_if(_data->Skins, [](const Ref<SkinItem>& skin) { return skin->ActiveSkin; });
    // If no skin is active, the ship button stays as LayButtons set it.
    if (worn == _data->Skins.end()) return;
    (*worn)->IsPreviewItem = true;
    // The skin's card gets the recharge time of the first unit, which is why LayRechargeTime
    // leaves it out when there are skins.
    if (!_data->Units.empty()) (*worn)->RechargeTime = _data->Units.front()->RechargeTime;
    ShipSkin->RefreshBase(*worn);
    // The skin's card stands in for the ship button.
    SetParentShown(*ShipButton, false);
}

void UIUnitsManagementWIdget::LayRechargeTime() {
    const bool skinShowsIt = IsEnergy() && !_data->Skins.empty();
    // 0 means that there is no time to show, and hides the container.
    const int32_t end = skinShowsIt || _data->Units.empty() ? 0 : _data->Units.front()->RechargeTime;
    SetShown(RechargeTimeContainer, end != 0);
    if (end == 0) return;
    RechargeTime->SetEmptyTimeFormatStrings();
    RechargeTime->SetText(IsEnergy() ? Format("<sprite name=time> #@{0}##", end)
                                     : FormatOrAsIs(GlobalConstants::BubblesStrings::LarvaRemainingText, end));
}

void UIUnitsManagementWIdget::OnTimeBecameInThePast(ZoText& text) {
    // The event comes for any ZoText whose time has run out, so the others are sorted out by
    // address.
    if (&text != RechargeTime.Get()) return;
    text.SetText("");
    OnTimeBecameInThePastEvent();
}

void UIUnitsManagementWIdget::Raise(const Event<DataType>& event, std::string_view handler) {
    // The handler's name serves only the log, to tell which click came before any data.
    if (!_data) return zoLog::Error(this, Format("{0} -> _data == null", handler));
    event(_data->DataType);
}

void UIUnitsManagementWIdget::OpenShipClick() {
    if (_data) OpenShipEvent(_data->DataType);
}

void UIUnitsManagementWIdget::CancelClick() {
    _unitsToRemove.Clear();
    // Laying the units again brings the cleared marks to the widgets and restores the buttons.
    LayReadyUnits();
}

void UIUnitsManagementWIdget::RemoveAvailableTechnologyItem(const Value& sender) {
    _unitsToRemove.Note(sender);
    // Only the buttons depend on the new mark here, so the pages are not laid again.
    LayRemoveButtons();
}

void UIUnitsManagementWIdget::OnSkinClick(const Value& sender) {
    if (const auto* skin = FormUtility::FindParentObject<UIHeroSkinItemWidget>(sender.AsObject<Component>()))
        ShipSkinClickEvent(_data.get(), skin->ClassId());
}

} // namespace orvanta
