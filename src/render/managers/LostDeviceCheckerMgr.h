#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/draw/Texture.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

// Watches a small picture that only the device holds: when it is gone, so are all others, and who registered here
// makes them again.
class LostDeviceCheckerMgr : public SubsystemMgrBase<LostDeviceCheckerMgr> {
public:
    Callback<void()> RestoreAfterLostDevice, RestoreAfterMarkedCouldBeLostDevice;

    void Start();
    void ShutDown();
    void MarkWhatCouldBeLostDevice(); // back in the foreground, another screen size
    bool RenderTextureIsCreated() const { return _probe && _probe->IsCreated(); }

protected:
    void OnMgrCreated() override { _isStarted = true; } // Marks are kept for the first frame after Start.

private:
    void MakeProbe();
    Task<> Check(CancellationToken token);
    void Restore(bool isLost);

    Handle<RenderTexture> _probe;
    CancellationSource _running;
    bool _isStarted = false, _couldBeLost = false;
};

} // namespace orvanta
