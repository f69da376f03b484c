#pragma once

#include "tools/settings/GraphicSettingsTool.h"

namespace orvanta {

class OptionalContent;
class ResourcesManager;

class GraphicSettingsWithContentTool : public GraphicSettingsTool { // The player also manages the optional content.
public:
    GraphicSettingsWithContentTool(MapView* view, QualityManager& qualityManager, ResourcesQuality& resourcesQuality,
                                   ResourcesManager& resourcesManager);
    ~GraphicSettingsWithContentTool() override;

protected:
    void AddAllForms() override;
    UIFormGraphicSettings* Form() const override;

private:
    void OldWallVariantChangeHandler(const UIEventArgs& args);
    void AfterFormOpenedEventHandler() { SetupFormContentSettingsAsync().Forget(); }
    Task<> SetupFormContentSettingsAsync();
    void DownloadAssetsEventHandler();
    void RemoveAssetsEventHandler();

    const Ref<OptionalContent> _content;
};

} // namespace orvanta
