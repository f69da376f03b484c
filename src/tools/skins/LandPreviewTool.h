#pragma once

#include "tools/skins/AsteroidBuyTool.h"

namespace orvanta {

class AsteroidSkinWidgetModel;
class AsteroidSkinsChangedSignal;
class UIFormPreviewLandSkin;

class LandPreviewTool : public AsteroidBuyTool { // The player sees his base on a land that he has not chosen yet.
public:
    explicit LandPreviewTool(MapView* view);
    ~LandPreviewTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    Ref<AsteroidSkinWidgetModel> GetSelectedAsteroidModel();
    void SetupFormPreviewLandSkin(UIFormPreviewLandSkin& form);
    void ActionButtonClicked();
    void GoBack();
    void AsteroidSkinsChanged(const AsteroidSkinsChangedSignal& signal);

    Ref<AsteroidSkinWidgetModel> _selectedAsteroidModel; // found on first need
};

} // namespace orvanta
