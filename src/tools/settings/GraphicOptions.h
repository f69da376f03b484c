/*
 * Declares the handlers behind a graphics settings part, so that the tools showing such a part can
 * share them. The object works on one part at a time, the one last given to Setup, and sends
 * changes to the two managers it refers to.
 */
#pragma once

#include "render/quality/DeviceFeatures.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class GraphicSettingsPart;
class QualityManager;
class ResourcesQuality;

// What the player changes in a GraphicSettingsPart. The tool whose window shows it owns this.
class GraphicOptions : public RefCounted {
public:
    // Keeps references only, so the tool and both managers must outlive this object. The tools
    // pass themselves while still being constructed, so the constructor must not call anything on
    // the tool.
    GraphicOptions(ToolBase& tool, QualityManager& qualityManager, ResourcesQuality& resourcesQuality)
        : _tool(tool)
        , _qualityManager(qualityManager)
        , _resourcesQuality(resourcesQuality) {}

    void Setup(GraphicSettingsPart& part);
    void UpdateRadioButtons(); // to the stored quality of textures

private:
    using Quality = EAssetDownloaderSettingsQuality;

    void ShadowsTypeChangeHandler();
    void FPSTypeChangeHandler();
    void PhysicsChangeHadler(const UIEventArgs& args);
    void MetallicChangeHandler(const UIEventArgs& args);
    void BenchmarkEventHandler();
    void AutoQualityHandler();
    void LowQualityHandler();
    void HighQualityHandler();
    void AskForQuality(Quality quality);
    static void SetupFormMessageBoxYesNoToQualityChange(UIFormMessageBox& form, Quality quality);
    void YesToQualityChangeClickHandler(const UIEventArgs& args);
    void NoToQualityChangeClickHandler(const UIEventArgs&) { UpdateRadioButtons(); }
    void SetNewQuality(Quality quality);

    ToolBase& _tool;
    QualityManager& _qualityManager;
    ResourcesQuality& _resourcesQuality;
    // Empty until Setup has run, and checked before each update of the part.
    Handle<GraphicSettingsPart> _part;
};

} // namespace orvanta
