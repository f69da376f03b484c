#include "ui/donations/UIFormDonateUnits.h"

#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormDonateUnitsConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormDonateUnitsConstants;

static const Registered<UIDonateUnitsItemWidget> registeredItem;
static const Registered<UIFormDonateUnits> registeredForm;

// ---- One kind

UIDonateUnitsItemWidget::~UIDonateUnitsItemWidget() = default;

void UIDonateUnitsItemWidget::Refresh(const Ref<UnitDetails>& unit, const ChatMessage& request, int32_t unitsInside) {
    _unit = unit;
    std::string reason;
    const bool canDonate = request.CanDonate(*unit, reason);
    const int32_t count = unit->CurrentCountWithDonateQueue();
    const bool isLocked = count < 1 || request.limit_left() < unit->HousingSpace() || !canDonate;
    GlobalCanvasGroup->SetAlpha(isLocked ? LockedAlphaValue : 1);
    OrderButton->SetInteractable(!isLocked);
    FormUtility::SetImageFromAtlas(Icon.Get(), std::to_string(unit->ClassId));
    ShowText(UnitsLeftSprite, Format("{0} {1}", std::max(0, count), Texts::LeftText.Text()));
    ShowText(LevelCounter, std::to_string(unit->Level));
    ShowText(CanNotDonateReson, reason, !reason.empty());
    SetShown(UnitsInsideLayout, unitsInside > 0);
    ShowText(UnitsInsideCounter, std::to_string(unitsInside));
}

// ---- All of them

UIFormDonateUnits::~UIFormDonateUnits() = default;

void UIFormDonateUnits::OnEnable() {
    UIForm::OnEnable();
    ShowText(DonateUnitsLabelSprite, Texts::DonateUnitsLabelText.Text());
}

void UIFormDonateUnits::UpdateUnitsInfo(Units unitsInfo, const Counts& onlineUnitsInside,
                                        const Ref<ChatMessage>& message) {
    _unitsInfo = std::move(unitsInfo);
    SetColumns();
    Refresh(onlineUnitsInside, message);
}

void UIFormDonateUnits::SetColumns() const { // Many kinds stand closer.
    constexpr size_t many = 22;
    const int32_t columns = _unitsInfo.size() < many ? 7 : 8;
    auto& grid = *UnitsGroup->GetComponent<GridLayoutGroup>();
    const float width = UnitsGroup->GetComponent<RectTransform>()->LocalRect().width + grid.Spacing().x;
    grid.SetConstraint(GridConstraint::FixedColumnCount);
    grid.SetConstraintCount(columns);
    grid.SetCellSize({width / static_cast<float>(columns) - grid.Spacing().x, grid.CellSize().y});
}

static std::map<int32_t, int32_t> ByClass(const UIFormDonateUnits::Counts& units) {
    std::map<int32_t, int32_t> counts;
    for (const auto& [code, count] : units)
        if (const Dictionary* unit =
                StaticDependenciesHolder::ConfigQueryHelpers->GetConfigUnitsOrBuildingsByCode(code))
            counts[DictionaryUtils::GetIntOrDefault(unit, "class_id", 0)] += count;
    return counts;
}

void UIFormDonateUnits::Refresh(const Counts& unitsInside, const Ref<ChatMessage>& message) {
    std::map<int32_t, int32_t> inside = ByClass(unitsInside);
    for (const Ref<UnitDetails>& unit : _unitsInfo) {
        Handle<UIDonateUnitsItemWidget>& cell = _allDonateUnits[unit->ClassId];
        if (!cell) {
            cell = FormUtility::InstantiateItem<UIDonateUnitsItemWidget>(DonateUnitsPrefab->GetSceneObject());
            cell->GetTransform().SetParent(&UnitsGroup->GetTransform(), /*keepsWorldPlace=*/false);
        }
        cell->Refresh(unit, *message, inside[unit->ClassId]);
    }
    const int32_t most = message->is_squad_war ? message->limit() : message->max_user_limit();
    const int32_t given = message->is_squad_war ? message->limit_donated() : most - message->user_limit();
    ShowText(DonateUnitsCounterSprite, std::to_string(given) + "/" + std::to_string(most));
}

void UIFormDonateUnits::OnDonateUnitClicked(Component* sender) {
    const auto* cell = FormUtility::FindParentObject<UIDonateUnitsItemWidget>(sender);
    if (cell && cell->Unit()) InvokeUIAction(OnDonateUnitClickedEvent, cell->Unit());
}

} // namespace orvanta
