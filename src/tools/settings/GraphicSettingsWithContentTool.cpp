/*
 * Shows the graphics settings together with a switch for old walls and the optional content. The
 * common graphics controls go to GraphicOptions, sizes, download and removal go to
 * OptionalContent, and the walls are handled here. The content section starts hidden; once the
 * form has opened, its sizes are fetched, and the section appears if there is any content.
 */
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

GraphicSettingsWithContentTool::GraphicSettingsWithContentTool(MapView* view, QualityManager& qualityManager,
                                                               ResourcesQuality& resourcesQuality,
                                                               ResourcesManager& resourcesManager)
    : ToolBase(view)
    , _qualityManager(qualityManager)
    , _graphics(New<GraphicOptions>(*this, qualityManager, resourcesQuality))
    , _content(New<OptionalContent>(resourcesManager)) {}

// Defined here, where GraphicOptions and OptionalContent are complete types, since both Refs are
// released with the tool.
GraphicSettingsWithContentTool::~GraphicSettingsWithContentTool() = default;

void GraphicSettingsWithContentTool::AddAllForms() {
    AddForm(ClassInfo::Of<WithContentForm>().Name());
}

void GraphicSettingsWithContentTool::AddForm(std::string_view name) {
    // The tool has a single form, so other names are ignored.
    if (name != ClassInfo::Of<WithContentForm>().Name()) return;
    ShowFormModal<WithContentForm>([this](WithContentForm& form) { SetupFormGraphicSettingsWithContent(form); });
}

void GraphicSettingsWithContentTool::SetupFormGraphicSettingsWithContent(WithContentForm& form) {
    Subscribe(form.CloseEvent, &Tool::CloseEventHandler);
    Subscribe(form.Downloads->DownloadAssetsEvent, &Tool::DownloadAssetsEventHandler);
    Subscribe(form.Downloads->RemoveAssetsEvent, &Tool::RemoveAssetsEventHandler);
    Subscribe(form.AfterFormOpenedEvent, &Tool::AfterFormOpenedEventHandler);
    Subscribe(form.OldWallVariantChangeEvent, &Tool::OldWallVariantChangeHandler);
    // With a notification, filling in the toggle would run OldWallVariantChangeHandler as if the
    // player had switched it.
    form.OldWallToggle->SetIsOnWithoutNotify(_qualityManager.HasOldWalls());
    // Nobody knows yet whether there is content; SetupFormContentSettingsAsync decides that later.
    form.SetupFormContentVisibility(false);
    _graphics->Setup(*form.Graphics);
}

void GraphicSettingsWithContentTool::UpdateRadioButtons() {
    _graphics->UpdateRadioButtons();
}

void GraphicSettingsWithContentTool::OldWallVariantChangeHandler(const UIEventArgs& args) {
    bool isOn = false;
    UIEventArgsWithObj::GetParamBool(args, isOn);
    _qualityManager.SetOldWalls(isOn);
    // Walls already on the map are adjusted at once. Without a view, only the manager is told.
    if (View()) View()->AdjustRowOfWalls(View()->Walls);
}

Task<> GraphicSettingsWithContentTool::SetupFormContentSettingsAsync() {
    // The player may close the form during the wait below, so it is held by a handle and checked
    // again before its visibility is set.
    const Handle<WithContentForm> form = GetForm<WithContentForm>();
    const bool hasContent = co_await _content->ShowSizes(form->Downloads, ToolCancellationToken());
    if (form) form->SetupFormContentVisibility(hasContent);
}

void GraphicSettingsWithContentTool::DownloadAssetsEventHandler() {
    // A click can't wait for the download, so the task is let go. OptionalContent itself turns
    // down a press while a download is running.
    _content->DownloadAllLabels(GetForm<WithContentForm>()->Downloads, ToolCancellationToken()).Forget();
}

void GraphicSettingsWithContentTool::RemoveAssetsEventHandler() {
    _content->Remove();
}

} // namespace orvanta
