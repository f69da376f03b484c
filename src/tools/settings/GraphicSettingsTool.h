/*
 * Declares the tool for the plain window of graphics settings, which keeps its GraphicOptions for
 * as long as it lives.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class GraphicOptions;
class QualityManager;
class ResourcesQuality;

class GraphicSettingsTool : public ToolBase { // shows the settings of the picture
public:
    static Ref<GraphicSettingsTool> Create(MapView* view);
    GraphicSettingsTool(MapView* view, QualityManager& qualityManager, ResourcesQuality& resourcesQuality);
    ~GraphicSettingsTool() override;
    // Once a child such as the question about quality is gone, the buttons show the stored quality
    // again, whatever the answer was.
    void OnChildRemoved() override { UpdateRadioButtons(); }

protected:
    void AddAllForms() override;
    void AddForm(std::string_view name) override;

private:
    void CloseEventHandler() { Destroy(false); }
    void UpdateRadioButtons();

    const Ref<GraphicOptions> _graphics;
};

} // namespace orvanta
