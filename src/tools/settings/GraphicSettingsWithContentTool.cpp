#include "tools/settings/GraphicSettingsWithContentTool.h"

#include "engine/ui/Toggle.h"
#include "render/quality/QualityManager.h"
#include "tools/chain/ToolForms.h"
#include "tools/settings/GraphicOptions.h"
#include "tools/settings/OptionalContent.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/settings/UIFormGraphicSettings.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = GraphicSettingsWithContentTool;
using WithContentForm = UIFormGraphicSettingsWithContent;

Tool::GraphicSettingsWithContentTool(MapView* view, QualityManager& qualityManager, ResourcesQuality& resourcesQuality,
                                     ResourcesManager& resourcesManager)
    : ToolBase(view)
    , _qualityManager(qualityManager)
    , _graphics(New<GraphicOptions>(*this, qualityManager, resourcesQuality))
    , _content(New<OptionalContent>(resourcesManager)) {}

Tool::~GraphicSettingsWithContentTool() = default;

void Tool::AddAllForms() {
    AddForm(ClassInfo::Of<WithContentForm>().Name());
}

void Tool::AddForm(std::string_view name) {
    if (name != ClassInfo::Of<WithContentForm>().Name()) return;
    ShowFormModal<WithContentForm>([this](WithContentForm& form) { SetupFormGraphicSettingsWithContent(form); });
}

void Tool::SetupFormGraphicSettingsWithContent(WithContentForm& form) {
    Subscribe(form.CloseEvent, &Tool::CloseEventHandler);
    Subscribe(form.Downloads->DownloadAssetsEvent, &Tool::DownloadAssetsEventHandler);
    Subscribe(form.Downloads->RemoveAssetsEvent, &Tool::RemoveAssetsEventHandler);
    Subscribe(form.AfterFormOpenedEvent, &Tool::AfterFormOpenedEventHandler);
    Subscribe(form.OldWallVariantChangeEvent, &Tool::OldWallVariantChangeHandler);
    form.OldWallToggle->SetIsOnWithoutNotify(_qualityManager.HasOldWalls());
    form.SetupFormContentVisibility(false);
    _graphics->Setup(*form.Graphics);
}

void Tool::UpdateRadioButtons() {
    _graphics->UpdateRadioButtons();
}

void Tool::OldWallVariantChangeHandler(const UIEventArgs& args) {
    bool isOn = false;
    UIEventArgsWithObj::GetParamBool(args, isOn);
    _qualityManager.SetOldWalls(isOn);
    if (View()) View()->AdjustRowOfWalls(View()->Walls);
}

Task<> Tool::SetupFormContentSettingsAsync() {
    const Ref self(this);
    const Handle<WithContentForm> form = GetForm<WithContentForm>();
    const bool hasContent = co_await _content->ShowSizes(form->Downloads, ToolCancellationToken());
    if (form) form->SetupFormContentVisibility(hasContent);
}

void Tool::DownloadAssetsEventHandler() {
    _content->DownloadAllLabels(GetForm<WithContentForm>()->Downloads, ToolCancellationToken()).Forget();
}

void Tool::RemoveAssetsEventHandler() {
    _content->Remove();
}

} // namespace orvanta
