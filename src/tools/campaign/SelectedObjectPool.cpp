/*
 * Hands out widgets made from one template and takes them back for reuse, the longest-waiting
 * first. InitializeUiTemplate has to find the template before AddWidget can make any. The queue
 * holds handles, so a widget destroyed elsewhere is noticed and dropped at the next Dequeue.
 */
#include "tools/campaign/SelectedObjectPool.h"

#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/FormUtility.h"
#include "ui/selection/UISelectedObjectWidget.h"

namespace orvanta {

static const Registered<SelectedObjectPool> registered;

void SelectedObjectPool::InitializeUiTemplate() {
    _template = _resourcesManager->FindTemplateForPath(UI_TEMPLATE_PATH, /*useMap=*/false);
    // The capacity bounds only this advance filling; Enqueue accepts widgets beyond it.
    while (_template && _pool.size() < POOL_CAPACITY) {
        const size_t before = _pool.size();
        AddWidget();
        // An attempt that added nothing would be repeated forever, so the filling ends here.
        if (_pool.size() == before) return;
    }
}

void SelectedObjectPool::AddWidget() {
    if (_template) Enqueue(FormUtility::InstantiateItem<UISelectedObjectWidget>(*_template));
}

void SelectedObjectPool::Enqueue(UISelectedObjectWidget* item) {
    if (!item || item->GetSceneObject().IsEnding()) return;
    item->GetSceneObject().SetActive(false);
    item->GetTransform().SetParent(nullptr, /*keepWorld=*/false);
    _pool.emplace_back(item);
}

UISelectedObjectWidget* SelectedObjectPool::Dequeue() {
    std::erase_if(_pool, [](const auto& button) { return !button; }); // A form may have taken its buttons with it.
    if (_pool.empty()) AddWidget();
    if (_pool.empty()) {
        zoLog::Error(this, std::string("There is no button in ") + UI_TEMPLATE_PATH);
        return nullptr;
    }
    UISelectedObjectWidget* oldest = _pool.front().Get();
    _pool.pop_front();
    return oldest;
}

} // namespace orvanta
