/*
 * Draws rows of a reinforcement list in two ways. The first widget reads a DeployedUnits record
 * and sets icon, count and level itself, with energy and larvae shown as special icons; the modern
 * one only passes a view model on to the holder on its object. Both ignore items of a type they
 * don't know.
 */
#include "ui/army/UIReinforceItemWidget.h"

#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "sync/records/DeployedUnits.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIReinforceItemWidget> reinforceItemWidgetClass;
static const Registered<UIReinforceItemWidgetModern> reinforceItemWidgetModernClass;

void UIReinforceItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto units = As<DeployedUnits>(data);
    if (!units) return;
    // Both flags must be set before SetUnitClass, which chooses the icon by them.
    _energy = units->Energy;
    _larva = units->Larva;
    SetUnitClass(units->UnitClass);
    SetUnitCount(units->UnitsCount);
    SetLevel(units->UnitLevel);
}

void UIReinforceItemWidget::SetUnitClass(int32_t unitClass) {
    // Energy and larvae have no unit class, so UnitClass() keeps its former value for them. If
    // both flags are set, the energy icon wins.
    if (!_energy && !_larva) _unitClass = unitClass;
    const std::string icon = _energy  ? "ui_icon_energy_capacity"
                             : _larva ? "ui_larva_recharge"
                                      : std::to_string(unitClass);
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), icon));
}

void UIReinforceItemWidget::SetUnitCount(int32_t count) {
    if (std::exchange(_unitCount, count) == count) return;
    // A count of 3 reads "+3" with the mark and "3" without it.
    CountText->SetText(Format(showRefillCountMark ? "+{0}" : "{0}", count));
    SetShown(CountText, count > 0);
}

void UIReinforceItemWidget::SetLevel(int32_t level) {
    SetShown(LevelCounterRoot, level > 0);
    LevelCounter->SetText(IntKey(level));
}

void UIReinforceItemWidgetModern::OnCreate() {
    UIScrollItem::OnCreate();
    _holder = GetComponent<ViewModelHolderBase>();
}

void UIReinforceItemWidgetModern::Refresh(const Ref<IScrollItemData>& value) {
    UIScrollItem::Refresh(value);
    const Ref<IViewModel> viewModel = As<IViewModel>(value);
    if (!viewModel) return;
    // The static data is updated first, so the holder receives a model that is already filled.
    viewModel->UpdateStaticData();
    if (!_holder) _holder = GetComponent<ViewModelHolderBase>(); // A row may be filled before it wakes.
    _holder->SetViewModel(viewModel);
}

} // namespace orvanta
