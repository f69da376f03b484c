// Small services of the device: sharing, the store, haptics, a web page over the game.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct ShareResult {
    std::string Result, SelectedApp;
};

class ShareSheet {
public:
    virtual ~ShareSheet() = default;
    // Ends when the sheet closes, also by cancelling.
    virtual Task<ShareResult> Share(std::string text) = 0;
};

struct StoreAnswer {
    int32_t Code = 0;
    std::string Name, Description;
}; // There is no error at 0.

class StoreServices {
public:
    virtual ~StoreServices() = default;
    virtual Task<StoreAnswer> RequestReview() = 0;
    // May follow a request that succeeded.
    virtual Task<StoreAnswer> LaunchReview() = 0;
    virtual Task<StoreAnswer> CheckForUpdate() = 0;
    virtual Task<StoreAnswer> StartImmediateUpdate() = 0;
};

class Haptics {
public:
    virtual ~Haptics() = default;
    // The kinds are success, warning and error.
    virtual void Notification(int32_t kind) = 0;
    // The kinds are light, medium and heavy.
    virtual void Impact(int32_t kind) = 0;
    virtual void Selection() = 0;
};

class InAppWebView : public RefCounted {
public:
    Event<> PageFinished;
    Event<std::string> MessageReceived;
    // The player wants to close it, and true allows it.
    Callback<bool()> ShouldClose;
    // Counts pixels from the top left.
    virtual void SetFrame(int32_t x, int32_t y, int32_t width, int32_t height) = 0;
    virtual void HideToolbar() = 0;
    virtual void Load(std::string_view address) = 0;
    virtual void Show(float fadeSeconds) = 0;
    virtual void Hide(float fadeSeconds, Callback<void()> hidden) = 0;
    virtual void Destroy() = 0;
};

class InAppWebViews {
public:
    virtual ~InAppWebViews() = default;
    virtual Ref<InAppWebView> Create() = 0;
};

} // namespace orvanta
