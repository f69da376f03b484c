/*
 * Declares a tool for looking at another player's asteroid, where Back does the same as the
 * handler that leads to the asteroid, not the one for home.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class CameraModeChangeHelper;

class AsteroidsVisitTool : public ToolBase { // shows a visited player's asteroid, and two ways back
public:
    AsteroidsVisitTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper)
        : ToolBase(view)
        , _cameraModeChangeHelper(cameraModeChangeHelper) {
        _supportOwnBackHandler = true;
    }
    Task<> SetupTool(CancellationToken cancellationToken) override;
    CameraMode GetToolCameraMode() const override;
    void BackHandler() override { ToAsteroidClickHandler(); }

protected:
    void AddAllForms() override;

private:
    void HomeClickHandler();
    void ToAsteroidClickHandler();

    // Held by reference, so the helper must outlive the tool.
    CameraModeChangeHelper& _cameraModeChangeHelper;
};

} // namespace orvanta
