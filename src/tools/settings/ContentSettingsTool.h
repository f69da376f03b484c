/*
 * Declares a tool that keeps one OptionalContent from construction to destruction and never
 * replaces it.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class OptionalContent;
class ResourcesManager;
class UIFormContentSettings;

class ContentSettingsTool : public ToolBase { // The player manages the optional content.
public:
    ContentSettingsTool(MapView* view, ResourcesManager& resourcesManager);
    // Defined in the source file, where OptionalContent is a complete type; here it is only
    // declared.
    ~ContentSettingsTool() override;

protected:
    void AddAllForms() override;
    void AddForm(std::string_view name) override;

private:
    void SetupFormContentSettings(UIFormContentSettings& form);
    void CloseEventHandler() { Destroy(false); }
    void DownloadAssetsEventHandler();
    void RemoveAssetsEventHandler();

    const Ref<OptionalContent> _content;
};

} // namespace orvanta
