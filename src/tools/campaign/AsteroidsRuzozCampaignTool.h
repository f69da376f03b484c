#pragma once

#include "tools/campaign/AsteroidsCampaignTool.h"

namespace orvanta {

class RuzozHelper;

// The root tool of the zerg campaign's map. It has no port, no partners and no news, but a black hole.
class AsteroidsRuzozCampaignTool : public AsteroidsCampaignTool {
public:
    AsteroidsRuzozCampaignTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper, RuzozHelper& ruzozHelper);
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    CameraMode GetToolCameraMode() const override;
    void SaveAsteroidDataAndShowEffects() override {}

protected:
    void Initialize() override { InitializeWithBlackHole().Forget(); }
    void AddAllForms() override;
    void ListenToCustomAsteroidObjects(bool listen) override;
    void ListenToGalacticPortObject(bool) override {}
    void DeselectCustomAsteroidObjects() override;

private:
    Task<> InitializeWithBlackHole();
    void SetAsteroidTarget();

    RuzozHelper& _ruzozHelper;
    BOOST_DESCRIBE_CLASS(AsteroidsRuzozCampaignTool, (AsteroidsCampaignTool), (), (), ())
};

} // namespace orvanta
