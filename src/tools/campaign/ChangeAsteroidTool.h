#pragma once

#include "tools/skins/AsteroidBuyTool.h"

namespace orvanta {

class AsteroidSkinWidgetViewModel;
class ChangeAsteroidViewModel;
class UIFormChangeAsteroid;

// The player chooses another land for his base. It is the root tool while he does.
class ChangeAsteroidTool : public AsteroidBuyTool {
public:
    static Ref<ChangeAsteroidTool> GetTool(MapView* view, const Value& data); // with what Save gave, or nothing
    ChangeAsteroidTool(MapView* view, std::optional<int32_t> selectedIndex);
    ~ChangeAsteroidTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    CameraMode GetToolCameraMode() const override;
    Value Save() override;
    void BackHandler() override { ReturnHomeHandler(); }

protected:
    void AddAllForms() override;

private:
    using Land = AsteroidSkinWidgetViewModel;

    void Listen(bool listen) override;
    void RebuildList();
    void ShowSelection();
    void AsteroidSkinClicked(Land& land);
    void SetButtonClicked(Land& land);
    void SetDemoButtonClicked(Land& land);
    void TryDemoButtonClicked(Land& land);
    Task<> TryDemo(Ref<Land> land);
    void PreviewButtonClicked(Land& land);
    void ReturnHomeHandler();

    Ref<ChangeAsteroidViewModel> _lands;
    std::optional<int32_t> _selectedIndex;
};

} // namespace orvanta
