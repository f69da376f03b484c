/*
 * Passes requests for canvases, transforms, scrolls and screenshots on to UICanvases, and tells
 * the prewarm step what to load ahead. The lookups keep no state here: each result comes straight
 * from _canvases. Prewarming works from two label lists, one for downloads and one for memory, and
 * the memory list serves both the address query and the load itself.
 */
#include "ui/forms/UIFormManager.h"

#include "app/managers/MessagesManager.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "engine/base/Container.h"
#include "ui/forms/UICanvases.h"
#include "ui/scroll/SharedScrollItemsPool.h"

namespace orvanta {

static const std::vector<std::string> DOWNLOAD_PREWARM_LIST{"form", "widget"};
// GetPrewarmAssets and PrewarmAssets both read this list with MapState::Both, so a label added
// here changes what is announced and what is loaded together.
static const std::vector<std::string> MEMORY_PREWARM_LIST{"prewarmForm", "prewarmWidget"};

UIFormManager::UIFormManager(UICanvases& uiCanvases, ResourcesManager& resourcesManager,
                             MessagesManager& messagesManager)
    : _canvases(uiCanvases)
    , _resourcesManager(resourcesManager)
    , _messagesManager(messagesManager) {}
UIFormManager::~UIFormManager() = default;

Task<> UIFormManager::MakeTopCanvasScreenshotAsync(bool blur, CancellationToken token) {
    return _canvases.MakeTopCanvasScreenshotAsync(std::move(token), blur);
}

void UIFormManager::ReleaseTopCanvasScreenshoter() {
    _canvases.ReleaseTopCanvasScreenshoter();
}

RectTransform* UIFormManager::GetTransformInActiveCanvas(bool pathExact, const std::vector<std::string>& path) const {
    return _canvases.GetTransformInActiveCanvas(pathExact, path);
}

RectTransform* UIFormManager::GetTransformByNameInActiveCanvas(std::string_view formName, std::string_view name) const {
    return _canvases.GetTransformByNameInActiveCanvas(formName, name);
}

IControllableScroll* UIFormManager::GetScrollInActiveCanvas(std::string_view formName, std::string_view name) const {
    return _canvases.GetScrollsInActiveCanvas(formName, name);
}

bool UIFormManager::ModalFormIsOpened() const {
    return _canvases.ModalFormIsOpened();
}

UICanvas* UIFormManager::GetTopCanvas() const {
    return _canvases.TopCanvas();
}

std::vector<std::string> UIFormManager::GetDownloadAssets() {
    return DOWNLOAD_PREWARM_LIST;
}

Task<std::vector<std::string>> UIFormManager::GetPrewarmAssets() {
    return _resourcesManager.AddressesOf(MEMORY_PREWARM_LIST, MapState::Both);
}

// The steps run one after the other: the labels, then twelve chat message widgets for the shared
// scroll pool, then the messages tool, once both awaits have come back. The parameters are taken
// by value because the coroutine may outlive the call that starts it.
Task<> UIFormManager::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    co_await _resourcesManager.PrewarmLabels(MEMORY_PREWARM_LIST, MapState::Both, progress, cancellationToken);
    co_await SharedScrollItemsPool::PrewarmWidget("UIChatMessageWidget", 12, cancellationToken);
    _messagesManager.CreateMessagesTool();
}

static const RegisteredService<UIFormManager> service;

} // namespace orvanta
