/*
 * Tests on each frame whether a small render texture still exists and, if it is gone, makes it
 * anew and calls the restore callback. Start launches the loop, which runs until ShutDown cancels
 * it. A mark set from outside goes through the same Restore, but has a callback of its own.
 */
#include "render/managers/LostDeviceCheckerMgr.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "ui/squad/BadgeWidgetHelper.h"

namespace orvanta {

constexpr int32_t probeSize = 32;

void LostDeviceCheckerMgr::Start() {
    // Ends an earlier run, so that a second Start does not leave two loops checking.
    ShutDown();
    _isStarted = true;
    MakeProbe();
    _running = CancellationSource::Create();
    Check(_running.Token()).Forget();
}

// Leaves _couldBeLost alone, because Start passes through here and earlier marks must outlast it.
void LostDeviceCheckerMgr::ShutDown() {
    _isStarted = false;
    _running.Cancel();
    DestroyObject(_probe);
}

void LostDeviceCheckerMgr::MarkWhatCouldBeLostDevice() {
    if (_isStarted) _couldBeLost = true;
}

void LostDeviceCheckerMgr::MakeProbe() {
    DestroyObject(_probe);
    _probe = RenderTexture::Make({.Width = probeSize, .Height = probeSize});
    zoLog::Debug(this,
                 _probe->Create() ? "m_checkerRenderTexture  IS CREATED" : "m_checkerRenderTexture  IS  NOT CREATED");
}

Task<> LostDeviceCheckerMgr::Check(CancellationToken token) {
    while (!co_await Frame::Next(token).Quietly()) {
        const bool isLost = !RenderTextureIsCreated();
        if (isLost) {
            zoLog::Debug(this, "Lost Device Captured");
            MakeProbe();
        }
        if (isLost || _couldBeLost) Restore(isLost);
    }
}

void LostDeviceCheckerMgr::Restore(bool isLost) {
    // Taken down before the callbacks, so a mark made during one of them is kept for the next
    // frame.
    const bool couldBeLost = std::exchange(_couldBeLost, false);
    BadgeWidgetHelper::ClearRTTTextures();
    if (isLost && RestoreAfterLostDevice) {
        zoLog::Debug(this, "LostDeviceCheckerMgrRoutine -> called RestoreAfterLostDevice");
        RestoreAfterLostDevice();
    }
    if (couldBeLost && RestoreAfterMarkedCouldBeLostDevice) {
        zoLog::Debug(this, "LostDeviceCheckerMgrRoutine -> called CheckValidResourcesAfterPause");
        RestoreAfterMarkedCouldBeLostDevice();
    }
}

} // namespace orvanta
