/*
 * Opens a modal popup from ready-made parameters and, when its bottom button is clicked, closes it
 * and passes the player on to the screen below. What happens then depends on which tool is active
 * once the popup is destroyed and on which known texts the parameters carry. A click that matches
 * none of these pairs just closes the popup.
 */
#include "tools/hud/PopupInfoTool.h"

#include "battle/buildings/ShipBuilderMapObject.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/GuiHintsButtons.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "model/world/ShopCategory.h"
#include "sync/records/PopupParameters.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "ui/dialogs/UIFormPopup.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

PopupInfoTool::PopupInfoTool(MapView* view, Ref<PopupParameters> popupParameters)
    : ToolBase(view)
    , _popupParameters(std::move(popupParameters)) {}

PopupInfoTool::~PopupInfoTool() = default;

void PopupInfoTool::AddAllForms() {
    ShowFormModal<UIFormPopup>([this](UIFormPopup& form) { SetupFormPopup(form); });
}

void PopupInfoTool::SetupFormPopup(UIFormPopup& form) {
    Subscribe(form.OnCloseClickedEvent, &PopupInfoTool::OnPopupFormClosed);
    Subscribe(form.OnBottomButtonClickedEvent, &PopupInfoTool::OnPopupApplyClicked);
    form.InitializePopup(*_popupParameters);
    // Asked after InitializePopup, so that the form answers for these parameters.
    IgnoreAndroidBackButton = form.IgnoreBackButton();
}

bool PopupInfoTool::IsBuyResourceButton() const {
    const auto& buttons = _popupParameters->buttons;
    // The size is checked first, so buttons[0] exists. A popup with two buttons does not count,
    // even if one of them says Buy.
    return buttons.size() == 1 && buttons[0]->text == GlobalConstants::DialogStrings::Buy.Text();
}

void PopupInfoTool::OnPopupApplyClicked() {
    // Closing comes first, because ActiveTool is then asked for the tool that takes over, not for
    // this popup.
    Destroy(false);
    const Ref<ToolBase> root = View() ? View()->ActiveTool() : nullptr;
    const auto home = As<MainBuilderTool>(root);
    const auto zergBase = As<RuzozBaseTool>(root);
    // A hint is recognised by its shown text, so the popup must carry the same text as the
    // constant for the ship and army branches to match.
    const bool isShipHint = _popupParameters->description == GlobalConstants::GuiHintsButtons::HintShip.Text();
    const bool isArmyHint = _popupParameters->description == GlobalConstants::GuiHintsButtons::HintArmy.Text();
    if (home && isShipHint) return ShowShip(*home);
    if (home && isArmyHint) return home->MoveCameraToMilitaryBase();
    // IsBuyResourceButton has proved that there is exactly one button, so index 0 can be read for
    // its resource type.
    if ((home || zergBase) && IsBuyResourceButton())
        return root->OpenShopCategory(ShopCategory::Supply, -1, _popupParameters->buttons[0]->icon_resource_type);
    if (zergBase && isArmyHint) zergBase->MoveCameraToMilitaryBase();
}

void PopupInfoTool::ShowShip(MainBuilderTool& root) {
    constexpr int32_t wreckClassId = 90200;
    root.MoveCameraToShip();
    const Ref<ShipBuilderMapObject> ship = View()->Ship;
    // The camera has moved by now in any case. A ship of another class, or one that can be
    // activated, gets no highlight and no zoom.
    if (!ship || ship->ClassId() != wreckClassId || ship->CanBeActivated()) return;
    root.HighlightObject(wreckClassId, "repair", ship->GameObject(), ship.get());
    if (!As<BuilderMapView>(View())) return;
    Holder::FlyBy
        ->CameraZoomIn(Holder::GameCamera->GetTransform().Position(), /*endPercent=*/0, /*useStartPoint=*/false,
                       /*startPoint=*/0, /*resetToDefault=*/false)
        .Forget();
}

} // namespace orvanta
