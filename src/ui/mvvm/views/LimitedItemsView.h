#pragma once

#include "engine/scene/Component.h"
#include "ui/mvvm/Binding.h"

namespace orvanta {

// Shows a list of view models in the holders that the template has laid out: what finds none free is not shown.
class LimitedItemsView : public Component {
public:
    LimitedItemsView();
    ~LimitedItemsView() override;
    void OnCreate() override;
    orvanta::BindingParameters BindingParameters{/*toCollection=*/true};

private:
    void OnModelChanged();
    void OnCollectionChanged(ICollectionProperty*, const CollectionChangedArgs& args);
    void Add(const Ref<IViewModel>& model);
    void Remove(const IViewModel* model);
    void Return(const Handle<ViewModelHolderBase>& holder);

    std::vector<Handle<ViewModelHolderBase>> _holderItems;
    std::vector<std::pair<Ref<IViewModel>, Handle<ViewModelHolderBase>>> _items;
    std::deque<Handle<ViewModelHolderBase>> _pool;
    Ref<ViewModelListBinding> _binding;
    BOOST_DESCRIBE_CLASS(LimitedItemsView, (Component), (BindingParameters), (), (_holderItems))
};

} // namespace orvanta
