#pragma once

#include "engine/scene/assets/AssetCatalogue.h"
#include "render/quality/DeviceFeatures.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class GraphicSettingsPart;
class OptionalContent;
class QualityManager;
class ResourcesManager;
class ResourcesQuality;
class UIFormContentSettings;
class UIFormGraphicSettings;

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

private:
    void ShadowsTypeChangeHandler();
    void FPSTypeChangeHandler();
    void PhysicsChangeHadler(const UIEventArgs& args);
    void MetallicChangeHandler(const UIEventArgs& args);
    void BenchmarkEventHandler();
    void AutoQualityHandler() { AskForQuality(Quality::AUTO); }
    void LowQualityHandler() { AskForQuality(Quality::LOW); }
    void HighQualityHandler() { AskForQuality(Quality::HIGH); }
    void AskForQuality(Quality quality);
    void SetNewQuality(Quality quality);
    void UpdateRadioButtons();

    QualityManager& _qualityManager;
    ResourcesQuality& _resourcesQuality;
};

class GraphicSettingsWithContentTool : public GraphicSettingsTool { // The player also manages the optional content.
public:
    GraphicSettingsWithContentTool(MapView* view, QualityManager& qualityManager, ResourcesQuality& resourcesQuality,
                                   ResourcesManager& resourcesManager);
    ~GraphicSettingsWithContentTool() override;

protected:
    void AddAllForms() override;
    UIFormGraphicSettings* Form() const override;

private:
    void AfterFormOpenedEventHandler() { SetupFormContentSettingsAsync().Forget(); }
    Task<> SetupFormContentSettingsAsync();
    void DownloadAssetsEventHandler();
    void RemoveAssetsEventHandler();

    const Ref<OptionalContent> _content;
};

class ContentSettingsTool : public ToolBase { // the optional content alone
public:
    ContentSettingsTool(MapView* view, ResourcesManager& resourcesManager);
    ~ContentSettingsTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupFormContentSettings(UIFormContentSettings& form);
    void CloseEventHandler() { Destroy(false); }
    void DownloadAssetsEventHandler();
    void RemoveAssetsEventHandler();

    const Ref<OptionalContent> _content;
};

} // namespace orvanta
