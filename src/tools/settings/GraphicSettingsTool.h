#pragma once

#include "engine/scene/assets/AssetCatalogue.h"
#include "render/quality/DeviceFeatures.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class GraphicSettingsPart;
class QualityManager;
class ResourcesQuality;
class UIFormGraphicSettings;
class UIFormMessageBox;

class GraphicSettingsTool : public ToolBase { // It shows the settings of the picture.
public:
    static Ref<GraphicSettingsTool> Create(MapView* view);
    GraphicSettingsTool(MapView* view, QualityManager& qualityManager, ResourcesQuality& resourcesQuality);
    void OnChildRemoved() override;

protected:
    using Quality = EAssetDownloaderSettingsQuality;

    void AddAllForms() override;
    void SetupFormGraphicSettings(UIFormGraphicSettings& form);
    virtual UIFormGraphicSettings* Form() const;
    GraphicSettingsPart* Graphics() const; // none while there is no form
    void CloseEventHandler() { Destroy(false); }

    QualityManager& _qualityManager;

private:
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
    void UpdateRadioButtons();

    ResourcesQuality& _resourcesQuality;
};

} // namespace orvanta
