#pragma once

#include "engine/base/Event.h"
#include "platform/device/RODIzaviva.h"

namespace orvanta {

class HostPage;
class ZoIdWebGLLib;

class RODIzavivaWebGL : public RODIzaviva { // what the page around the web build gives
public:
    RODIzavivaWebGL(HostPage& page, ZoIdWebGLLib& webGLLib) : _page(page), _webGLLib(webGLLib) {}

    inline static Event<> OnBeforeUnloadEvent; // The page is about to close.

    void Init() override { RegisterOnBeforeUnload(); }
    void OpenReview() override { OpenReviewAsync().Forget(); }
    Task<> OpenReviewAsync(); // one at a time

    void RegisterOnBeforeUnload();
    void ReloadPage();
    void PlayAudioClip(int32_t id, std::string_view url);
    void StopAudioClip(int32_t id);

private:
    Task<> OpenReviewAsyncInternal();

    HostPage& _page;
    ZoIdWebGLLib& _webGLLib;
    Task<> _task; // the last review
};

} // namespace orvanta
