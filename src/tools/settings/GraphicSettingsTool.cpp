/*
 * Opens the modal window of graphics settings and leaves its controls to a GraphicOptions object.
 * The tool itself handles only closing, and passes refreshes of the quality buttons on.
 */
#include "tools/settings/GraphicSettingsTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "tools/chain/ToolForms.h"
#include "tools/settings/GraphicOptions.h"
#include "ui/settings/UIFormGraphicSettings.h"

namespace orvanta {

Ref<GraphicSettingsTool> GraphicSettingsTool::Create(MapView* view) {
    // Callers give only the view and need not know the managers that the constructor takes.
    return FactorySlot<GraphicSettingsTool>().Create(view);
}

GraphicSettingsTool::GraphicSettingsTool(MapView* view, QualityManager& qualityManager,
                                         ResourcesQuality& resourcesQuality)
    : ToolBase(view)
    , _graphics(New<GraphicOptions>(*this, qualityManager, resourcesQuality)) {}

// Defined here because the header only declares GraphicOptions, and releasing _graphics needs the
// complete type.
GraphicSettingsTool::~GraphicSettingsTool() = default;

void GraphicSettingsTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormGraphicSettings>().Name());
}

void GraphicSettingsTool::AddForm(std::string_view name) {
    // Any name but that of the tool's one form is ignored.
    if (name != ClassInfo::Of<UIFormGraphicSettings>().Name()) return;
    ShowFormModal<UIFormGraphicSettings>([this](UIFormGraphicSettings& form) {
        Subscribe(form.CloseEvent, &GraphicSettingsTool::CloseEventHandler);
        _graphics->Setup(*form.Graphics);
    });
}

void GraphicSettingsTool::UpdateRadioButtons() {
    _graphics->UpdateRadioButtons();
}

} // namespace orvanta
