/*
 * Runs two debug panels. The first connects a dropdown and a toggle to the shared plate renderer
 * and writes the resulting mode as text after each change. The second creates a test effect when
 * its toggle goes on and clears it when the toggle goes off, with a flag that covers the time in
 * which the creation is still running.
 */
#include "debug/console/DebugForms.h"

#include "app/root/AppViews.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Fields.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "ui/text/ZoText.h"
#include "views/map/MapView.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

static const Registered<UIFormSwitchBackplateMaterial_Debug> registered;
static const Registered<UIFormTestPomShaderForWebGL_Debug> registeredTest;

void UIFormSwitchBackplateMaterial_Debug::OnStart() {
    if (ChangeModeDropDown) {
        std::vector<std::string> names;
        for (const auto quality : MembersOf<BackPlateRenderMgr::MaterialQualityEnum>()) {
            names.push_back(NameOf(quality));
        }
        ChangeModeDropDown->ClearOptions();
        ChangeModeDropDown->AddOptions(names);
        // The listener comes after the options are filled in, so filling them can't reach the
        // handler. The handler passes the chosen index on as a number, so the order of the names
        // matters.
        ChangeModeDropDown->ValueChanged.Add(this, &UIFormSwitchBackplateMaterial_Debug::DropdownValueChanged);
    }
    if (ToggleBackplate) {
        // The toggle takes the renderer's present state before the listener is added, so this
        // doesn't count as a switch by the user.
        ToggleBackplate->SetIsOn(StaticDependenciesHolder::BackplateRender->IsActive());
        ToggleBackplate->ValueChanged.Add(this, &UIFormSwitchBackplateMaterial_Debug::ToggleValueChanged);
    }
    UpdateModeText();
}

void UIFormSwitchBackplateMaterial_Debug::UpdateModeText() {
    const BackPlateRenderMgr& plates = *StaticDependenciesHolder::BackplateRender;
    if (CurrentModeTxt) {
        // ToggleValueChanged writes this flag: true shows the name of the material quality, false
        // shows "Disable".
        const bool on = plates.DisablePlateRegistrationDebug;
        CurrentModeTxt->SetText("Current mode: " + (on ? NameOf(plates.MaterialQuality()) : "Disable"));
    }
}

void UIFormSwitchBackplateMaterial_Debug::DropdownValueChanged(int32_t value) {
    if (MapView* view = StaticDependenciesHolder::AppViews->GetCurrentMapView()) {
        view->SetBackplateQualityAndResetBackplateMgr_Debug(value);
    }
    UpdateModeText();
}

void UIFormSwitchBackplateMaterial_Debug::ToggleValueChanged(bool isOn) {
    // The flag must be set before UpdateModeText, which reads it.
    StaticDependenciesHolder::BackplateRender->DisablePlateRegistrationDebug = isOn;
    StaticDependenciesHolder::BackplateRender->SetIsActive(isOn);
    UpdateModeText();
}

void UIFormTestPomShaderForWebGL_Debug::OnStart() {
    // The other switches have no effect to show yet.
    if (Toggle_VertexOn_POM) {
        Toggle_VertexOn_POM->ValueChanged.Add(this, &UIFormTestPomShaderForWebGL_Debug::OnToggleValueChanged);
    }
}

void UIFormTestPomShaderForWebGL_Debug::OnToggleValueChanged(bool isOn) {
    if (!isOn) {
        // The exchange empties _holder in the same step, so the next switch to on finds none and
        // creates a new effect.
        VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(_holder, nullptr));
    } else if (!_holder && !_isCreating) {
        CreateEffect(this).Forget();
    }
}

Task<> UIFormTestPomShaderForWebGL_Debug::CreateEffect(Ref<UIFormTestPomShaderForWebGL_Debug> self) {
    VfxInstantiateProperties properties;
    properties.Name = "Boost_material_test";
    properties.Type = ObjectPrefabType::Unknown;
    properties.UseParentLayer = properties.UseAutoDisable = false;
    properties.ForceDelete = true;
    // Set before the first wait, so that switching on again meanwhile doesn't start a second
    // creation.
    _isCreating = true;
    const auto created = co_await VfxInstantiateHelper::CreateVFXHolderAsync(properties, DestroyToken()).Quietly();
    // Cleared before the result is looked at, so a cancelled creation doesn't block the next try.
    _isCreating = false;
    if (!created.Cancelled) {
        _holder = created.Value;
    }
}

} // namespace orvanta
