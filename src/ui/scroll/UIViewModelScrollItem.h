#pragma once

#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// A row whose data is a view model of class T: it hands that to the holder beside it, and ignores other data.
template <class T> class UIViewModelScrollItem : public UIScrollItem {
public:
    void Refresh(const Ref<IScrollItemData>& data) override {
        UIScrollItem::Refresh(data);
        if (const Ref<T> viewModel = As<T>(data)) Holder().SetViewModel(viewModel);
    }

protected:
    ViewModelHolderBase& Holder() {
        if (!_holder) _holder = GetComponent<ViewModelHolderBase>();
        return *_holder;
    }

private:
    Handle<ViewModelHolderBase> _holder;
};

} // namespace orvanta
