/*
 * Labels the buttons of a visit when the form is enabled.
 */
#include "ui/hud/UIFormVisit.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/controls/ZO_Btn.h"

namespace orvanta {

static const Registered<UIFormVisit> registered;

void UIFormVisit::OnEnable() {
    UIForm::OnEnable();
    // The flag is read once per enabling, so it must be set before the form opens; a later change
    // alters neither the return text nor the previous and next buttons.
    const bool isInWar = Holder::LibModel->IsSquadWarVisit;
    ReturnHomeButton->SetText(L10N::GetLocalizedL10NInfo(isInWar ? "fv_to_squad_war_text" : "fv_home_text"));
    AsteroidMapButton->SetText(L10N::GetLocalizedL10NInfo("to_asteroid_map_text"));
    SetShown(PrevNextButtonsGroup, isInWar);
}

} // namespace orvanta
