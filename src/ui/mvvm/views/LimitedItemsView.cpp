/*
 * Shows the models of a bound list in a fixed set of holders and makes no new ones. Free holders
 * wait in _pool, taken from the front and returned to the back, while _items pairs each shown
 * model with its holder. A new list frees all holders and starts over; a change within the list
 * touches just the models it names.
 */
#include "ui/mvvm/views/LimitedItemsView.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/ViewModelHolderBase.h"

namespace orvanta {

static const Registered<LimitedItemsView> registered;

LimitedItemsView::LimitedItemsView() = default;
LimitedItemsView::~LimitedItemsView() = default;

void LimitedItemsView::OnCreate() {
    for (const Handle<ViewModelHolderBase>& holder : _holderItems) Return(holder);
    _binding = New<ViewModelListBinding>(BindingParameters, BindingSource{"LimitedItemsView", GetSceneObject().Path()});
    _binding->OnCollectionChangedEvent.Add(this, &LimitedItemsView::OnCollectionChanged);
    _binding->OnModelChangedEvent.Add(this, &LimitedItemsView::OnModelChanged);
    // Comes last: with the pool still empty, Add would drop the models reported from here on.
    _binding->Start();
}

void LimitedItemsView::OnModelChanged() {
    for (const auto& [model, holder] : std::exchange(_items, {})) Return(holder);
    for (int32_t i = 0; i < _binding->Count(); ++i) Add((*_binding)[i]);
}

void LimitedItemsView::OnCollectionChanged(ICollectionProperty*, const CollectionChangedArgs& args) {
    for (const Ref<RefCounted>& item : args.NewItems) Add(As<IViewModel>(item));
    for (const Ref<RefCounted>& item : args.OldItems) Remove(As<IViewModel>(item.get()));
}

void LimitedItemsView::Add(const Ref<IViewModel>& model) {
    // With 3 holders and 5 models the last two leave no entry in _items, which is why Remove
    // accepts models it cannot find.
    if (_pool.empty()) return;
    const Handle<ViewModelHolderBase> holder = _pool.front();
    _pool.pop_front();
    holder->GetSceneObject().SetActive(true);
    holder->SetViewModel(model);
    _items.emplace_back(model, holder);
}

void LimitedItemsView::Remove(const IViewModel* model) {
    const auto found = std::ranges::find_if(_items, [&](const auto& item) { return item.first == model; });
    if (found == _items.end()) return;
    // Before the erase, which would invalidate found.
    Return(found->second);
    _items.erase(found);
}

void LimitedItemsView::Return(const Handle<ViewModelHolderBase>& holder) {
    _pool.push_back(holder);
    holder->GetSceneObject().SetActive(false);
}

} // namespace orvanta
