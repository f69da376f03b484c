/*
 * Declares the screenshot of the top canvas, blurred on request, and its release.
 */
#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class UIFormManager {
public:
    Task<> MakeTopCanvasScreenshotAsync(bool blur, CancellationToken token);
    void ReleaseTopCanvasScreenshoter();
};

} // namespace orvanta
