#pragma once

#include "engine/base/Error.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class IScrollItemData;

enum class CollectionChange : int32_t { Add, Remove };
struct CollectionChangedArgs { // without positions: who shows the list reads it anew
    CollectionChange Action = CollectionChange::Add;
    std::vector<Ref<RefCounted>> NewItems, OldItems;
};

class ICollectionProperty : public IProperty { // a list that tells of its changes and of wishes to see one of its items
public:
    virtual int32_t Count() const = 0;
    virtual void FocusItem(int32_t index, bool smooth) = 0;
    Event<ICollectionProperty*, const CollectionChangedArgs&> CollectionChanged;
    Event<int32_t, bool> OnFocusItemEvent; // index, smooth
};

class IViewModelCollection : public ICollectionProperty {
public:
    virtual Ref<IViewModel> Item(int32_t index) const = 0;
};

class IScrollItemDataCollection : public ICollectionProperty {
public:
    virtual Ref<IScrollItemData> Item(int32_t index) const = 0;
};

[[noreturn]] void ThrowOutOfRange(int32_t index, int32_t count);
void LogFocusOutOfRange(int32_t index, int32_t count);

// What both kinds of observable list share. Only the operations named here tell of a change.
template <class T, class Collection, class Shown> class ObservableItems : public Collection {
public:
    ObservableItems() = default;
    ObservableItems(const ObservableItems& other) : _items(other._items) {} // listeners stay with the other
    ObservableItems& operator=(const ObservableItems& other) {
        _items = other._items;
        return *this;
    }

    int32_t Count() const override { return int32_t(_items.size()); }
    Ref<Shown> Item(int32_t index) const override { return (*this)[index]; }
    const Ref<T>& operator[](int32_t index) const {
        if (index < 0 || index >= Count()) ThrowOutOfRange(index, Count());
        return _items[index];
    }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }
    std::vector<Ref<T>>& Silently() { return _items; } // to insert, replace or sort without telling anybody
    int32_t IndexOf(const T* item) const {             // -1: not there
        auto found = std::find(_items.begin(), _items.end(), item);
        return found == _items.end() ? -1 : int32_t(found - _items.begin());
    }

    void Add(Ref<T> item) {
        _items.push_back(item);
        Tell(CollectionChange::Add, {item});
    }
    void AddRange(std::vector<Ref<T>> items) {
        _items.insert(_items.end(), items.begin(), items.end());
        Tell(CollectionChange::Add, items);
    }
    void SetRange(std::vector<Ref<T>> items) { // tells of the new ones alone
        _items = std::move(items);
        Tell(CollectionChange::Add, std::vector<Ref<T>>(_items));
    }
    void Clear() { Tell(CollectionChange::Remove, std::exchange(_items, {})); }
    bool Remove(const Ref<T>& item) { // the first one; tells also when it is not there
        const Ref<T> kept = item;     // it may be a reference into this list
        const int32_t index = IndexOf(kept.get());
        if (index >= 0) _items.erase(_items.begin() + index);
        Tell(CollectionChange::Remove, {kept});
        return index >= 0;
    }

    void FocusItem(int32_t index, bool smooth) override {
        if (index < 0 || index >= Count()) return RefuseFocus(index);
        _focusedIndex = index;
        this->OnFocusItemEvent(index, smooth);
    }
    void FocusItem(const T* item, bool smooth) { FocusItem(IndexOf(item), smooth); }
    Ref<T> FocusedItem() const { return _focusedIndex < 0 ? Ref<T>() : (*this)[_focusedIndex]; }

protected:
    virtual void RefuseFocus(int32_t index) const = 0;

private:
    void Tell(CollectionChange action, const std::vector<Ref<T>>& items) {
        if (!this->CollectionChanged.HasHandlers()) return;
        CollectionChangedArgs args{.Action = action};
        auto& told = action == CollectionChange::Add ? args.NewItems : args.OldItems;
        for (const Ref<T>& item : items) told.emplace_back(CountedPart(item.get()));
        this->CollectionChanged(this, args);
    }

    std::vector<Ref<T>> _items;
    int32_t _focusedIndex = -1;
};

template <class T> class ViewModelList : public ObservableItems<T, IViewModelCollection, IViewModel> {
protected:
    void RefuseFocus(int32_t index) const override { ThrowOutOfRange(index, this->Count()); }
};

// For scroll lists and decks. A wish to see what is not there is logged, not thrown.
template <class T>
class ScrollItemDataViewList : public ObservableItems<T, IScrollItemDataCollection, IScrollItemData> {
protected:
    void RefuseFocus(int32_t index) const override { LogFocusOutOfRange(index, this->Count()); }
};

template <class T> class SelectableViewModelList : public ViewModelList<T> {
public:
    Event<const Ref<T>&> OnSelectionChanged; // none: nothing is selected any more
    const Ref<T>& SelectedItem() const { return _selectedItem; }

    void Select(int32_t index) { Select(Ref<T>((*this)[index])); }
    void Select(Ref<T> item) {
        if (!item) throw ArgumentError("item", "Nothing to select");
        if (this->IndexOf(item.get()) < 0)
            throw ArgumentError("item", "The item for select  is not present in the collection");
        if (_selectedItem) _selectedItem->Deselect();
        _selectedItem = item;
        item->Select();
        OnSelectionChanged(item);
    }
    void Deselect() {
        if (_selectedItem) _selectedItem->Deselect();
        _selectedItem = nullptr;
        OnSelectionChanged(Ref<T>());
    }

private:
    Ref<T> _selectedItem;
};

} // namespace orvanta
