/*
 * Declares the tool that adds old walls and optional content to the graphics settings. Work that
 * takes time runs as tasks started by event handlers, which don't wait for them.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class GraphicOptions;
class OptionalContent;
class QualityManager;
class ResourcesManager;
class ResourcesQuality;
class UIFormGraphicSettingsWithContent;

class GraphicSettingsWithContentTool : public ToolBase { // shows the picture's settings and the optional content
public:
    GraphicSettingsWithContentTool(MapView* view, QualityManager& qualityManager, ResourcesQuality& resourcesQuality,
                                   ResourcesManager& resourcesManager);
    ~GraphicSettingsWithContentTool() override;
    // The question about texture quality may have left another button looking chosen, so the
    // stored one is shown again.
    void OnChildRemoved() override { UpdateRadioButtons(); }

protected:
    void AddAllForms() override;
    void AddForm(std::string_view name) override;

private:
    void SetupFormGraphicSettingsWithContent(UIFormGraphicSettingsWithContent& form);
    void CloseEventHandler() { Destroy(false); }
    void OldWallVariantChangeHandler(const UIEventArgs& args);
    // Runs after opening, so the window doesn't wait for the sizes.
    void AfterFormOpenedEventHandler() { SetupFormContentSettingsAsync().Forget(); }
    Task<> SetupFormContentSettingsAsync();
    void DownloadAssetsEventHandler();
    void RemoveAssetsEventHandler();
    void UpdateRadioButtons();

    // Needed beside _graphics because the tool switches the old walls itself.
    QualityManager& _qualityManager;
    const Ref<GraphicOptions> _graphics;
    const Ref<OptionalContent> _content;
};

} // namespace orvanta
