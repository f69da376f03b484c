/*
 * Shows the block of a given component class and makes it from its template on first use. Both
 * views start a coroutine that switches to a present block or else awaits the template,
 * instantiates it below the view and switches then. The type asked for last stays in _wanted and
 * is compared after each wait, so an overtaken request ends quietly. Listeners hear of the block
 * through the view's event or the value's callback.
 */
#include "ui/mvvm/views/InvariantContentViews.h"

#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

static const Registered<InvariantContentView> invariantContentView;
static const Registered<InvariantContentCallbackParamView> invariantContentCallbackParamView;

// Matches the exact class, not derived ones. Without a match it returns before touching anything,
// so the block shown so far stays visible.
Component* InvariantContent::SwitchTo(const ClassInfo& type) {
    Component* shown = nullptr;
    for (const Handle<Component>& item : _items)
        if (item && &ClassInfo::Of(*item) == &type && !shown) shown = item.Get();
    if (!shown) return nullptr;
    // Goes over a copy, so a block added to _items while SetActive runs cannot break the loop.
    for (const Handle<Component>& item : std::vector(_items))
        if (item) item->GetSceneObject().SetActive(item == shown);
    return shown;
}

Task<Handle<Component>> InvariantContent::Show(Ref<Component> view, const ClassInfo* type) {
    // Set before the first lookup, so that a present block also overtakes a load under way.
    _wanted = type;
    if (Component* present = SwitchTo(*type)) co_return Handle<Component>(present);
    const CancellationToken token = view->DestroyToken();
    const std::string name(type->Name());
    const Handle<SceneObject> found =
        co_await StaticDependenciesHolder::ResourcesManager->FindTemplateForFormItemAsync(name, token);
    // With A, B, A asked in quick succession both requests for A pass, as only the type is
    // compared. The lookup that follows keeps the second from making a twin.
    if (token.IsCancelled() || !Shall(type)) co_return Handle<Component>();
    // The block was made meanwhile.
    if (Component* present = SwitchTo(*type)) co_return Handle<Component>(present);
    if (!found) {
        zoLog::Error(view.get(), "CreateItem -> obj == null, type.Name: " + name);
        co_return Handle<Component>();
    }
    Component* item = FormUtility::InstantiateItem(*found, *type);
    if (!item) co_return Handle<Component>();
    item->GetTransform().SetParent(&view->GetTransform(), false);
    _items.emplace_back(item);
    co_return Handle<Component>(SwitchTo(*type));
}

static void TellMissing(const Component& view, const ClassInfo& type) {
    zoLog::Error(&view,
                 "OnValueChanged -> CreateInvariantContentObject -> null, type.Name: " + std::string(type.Name()));
}

void InvariantContentView::Show(Transform&, const ClassInfo* const& value) {
    if (value) ShowContent(value).Forget();
}

Task<> InvariantContentView::ShowContent(const ClassInfo* type) {
    // Holds the view across the wait, so it can still be asked whether it was destroyed.
    const Ref self(this);
    const Handle<Component> content = co_await _content.Show(self, type);
    // An overtaken request also yields none; leaving here keeps it from being logged as missing.
    if (IsDestroyed() || !_content.Shall(type)) co_return;
    if (content)
        OnContentChangedEvent(content.Lock());
    else
        TellMissing(*this, *type);
}

void InvariantContentCallbackParamView::Show(Transform&, const Ref<Params>& value) {
    if (value->ContentType) ShowContent(value).Forget();
}

Task<> InvariantContentCallbackParamView::ShowContent(Ref<Params> value) {
    const Ref self(this);
    const Handle<Component> content = co_await _content.Show(self, value->ContentType);
    if (IsDestroyed() || !_content.Shall(value->ContentType)) co_return;
    if (content)
        value->OnContentChangedEvent(content.Get());
    else
        TellMissing(*this, *value->ContentType);
}

} // namespace orvanta
