/*
 * Shows one modal form and passes its events to OptionalContent, which does the work. Sizes and
 * downloads run unawaited with the tool's cancellation token, while removal is a plain call.
 */
#include "tools/settings/ContentSettingsTool.h"

#include "tools/chain/ToolForms.h"
#include "tools/settings/OptionalContent.h"
#include "ui/settings/UIFormGraphicSettings.h"

namespace orvanta {

ContentSettingsTool::ContentSettingsTool(MapView* view, ResourcesManager& resourcesManager)
    : ToolBase(view)
    , _content(New<OptionalContent>(resourcesManager)) {}

ContentSettingsTool::~ContentSettingsTool() = default;

void ContentSettingsTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormContentSettings>().Name());
}

void ContentSettingsTool::AddForm(std::string_view name) {
    // Other names are ignored without an error. AddAllForms comes through here as well, so the
    // form is set up in one place.
    if (name != ClassInfo::Of<UIFormContentSettings>().Name()) return;
    ShowFormModal<UIFormContentSettings>([this](UIFormContentSettings& form) { SetupFormContentSettings(form); });
}

void ContentSettingsTool::SetupFormContentSettings(UIFormContentSettings& form) {
    Subscribe(form.CloseEvent, &ContentSettingsTool::CloseEventHandler);
    Subscribe(form.Downloads->DownloadAssetsEvent, &ContentSettingsTool::DownloadAssetsEventHandler);
    Subscribe(form.Downloads->RemoveAssetsEvent, &ContentSettingsTool::RemoveAssetsEventHandler);
    // Not awaited, so the form is usable while the sizes are still being found.
    _content->ShowSizes(form.Downloads, ToolCancellationToken()).Forget();
}

void ContentSettingsTool::DownloadAssetsEventHandler() {
    _content->DownloadAllLabels(GetForm<UIFormContentSettings>()->Downloads, ToolCancellationToken()).Forget();
}

void ContentSettingsTool::RemoveAssetsEventHandler() {
    _content->Remove();
}

} // namespace orvanta
