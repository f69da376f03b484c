/*
 * Declares two debug panels as scene components: one for the plates' material and state, one for a
 * test effect. Both attach their handlers in OnStart, and the private handlers do the work from
 * then on.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"

namespace orvanta {

class VfxHolder;
class ZoText;

// Switches the plates under map objects on and off and between their materials. Every control may be missing.
class UIFormSwitchBackplateMaterial_Debug : public Component {
public:
    Handle<ZoText> CurrentModeTxt;
    Handle<Dropdown> ChangeModeDropDown;
    Handle<Toggle> ToggleBackplate;
    void OnStart() override;
    BOOST_DESCRIBE_CLASS(UIFormSwitchBackplateMaterial_Debug, (), (CurrentModeTxt, ChangeModeDropDown, ToggleBackplate),
                         (), ())

private:
    void UpdateModeText();
    // The value is the position in the list that OnStart has filled.
    void DropdownValueChanged(int32_t value);
    void ToggleValueChanged(bool isOn);
};

// Shows a test effect while its toggle is on.
class UIFormTestPomShaderForWebGL_Debug : public Component {
public:
    Handle<Toggle> Toggle_VertexOn_POM, Toggle_VertexOff_POM, Toggle_VertexOn_Default, Toggle_VertexOff_Default;
    Handle<Toggle> Toggle_AnomalyShader_POM, Toggle_AnomalyShader_VertexStream;
    void OnStart() override;
    BOOST_DESCRIBE_CLASS(UIFormTestPomShaderForWebGL_Debug, (),
                         (Toggle_VertexOn_POM, Toggle_VertexOff_POM, Toggle_VertexOn_Default, Toggle_VertexOff_Default,
                          Toggle_AnomalyShader_POM, Toggle_AnomalyShader_VertexStream),
                         (), ())

private:
    void OnToggleValueChanged(bool isOn);
    // The parameter stays in the coroutine's frame and so holds on to the panel while the creation
    // waits.
    Task<> CreateEffect(Ref<UIFormTestPomShaderForWebGL_Debug> self);

    // Null while no effect is held.
    Ref<VfxHolder> _holder;
    // True from the request until it ends, cancelled or not.
    bool _isCreating = false;
};

} // namespace orvanta
