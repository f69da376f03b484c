/*
 * Passes requests from the game to the surrounding web page. Sounds and reloading are one-way
 * messages, and the page's unload event is raised again as a static event of the class. Reviews go
 * through ZoIdWebGLLib in two steps, a question and a request, and share one stored task so that
 * they do not overlap.
 */
#include "platform/device/RODIzavivaWebGL.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/outside/HostPage.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

void RODIzavivaWebGL::RegisterOnBeforeUnload() {
    // The lambda captures nothing and raises a static event, so it does not depend on this object
    // staying alive.
    _page.Listen("beforeunload", [](std::string_view) { OnBeforeUnloadEvent(); });
}

void RODIzavivaWebGL::ReloadPage() {
    _page.Tell("location.reload");
}

void RODIzavivaWebGL::PlayAudioClip(int32_t id, std::string_view url) {
    _page.Tell("PlayAudioClip", std::array<Value, 2>{id, url});
}

void RODIzavivaWebGL::StopAudioClip(int32_t id) {
    _page.Tell("StopAudioClip", std::array<Value, 1>{id});
}

Task<> RODIzavivaWebGL::OpenReviewAsync() {
    // While a review is pending, callers get the same task; once it has ended, the next call
    // starts a new one.
    if (!_task.IsPending()) _task = OpenReviewAsyncInternal();
    return _task;
}

Task<> RODIzavivaWebGL::OpenReviewAsyncInternal() {
    // Errors end here in the log, so the task finishes normally for those who wait for it and for
    // OpenReview, which forgets it.
    try {
        const CanReviewData answer = (co_await _webGLLib.CanReview()).CanReview;
        zoLog::Info(this, Format("CanReview returned {0}", Json::WriteRecord(answer)));
        if (!answer.Value) co_return;
        const bool shown = (co_await _webGLLib.RequestReview()).Shown;
        zoLog::Info(this, Format("RequestReview returned Shown={0}", shown));
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("OpenReview error: {0}", error.what()));
    }
}

} // namespace orvanta
