/*
 * Binds lists and single values of a view model to scene objects. ItemsView and ScrollItemsView
 * show each entry as a child of their own and share ChildItems, which pairs data with children and
 * reuses those set aside. ScrollView makes no children itself but passes all entries to a
 * UIScrollList. The scroll views get their binding and its three events from ScrollItemDataView
 * and override the handlers they need. The remaining classes each apply one bound value, such as a
 * lock, a view model or an attached object, to a component or object.
 */
#pragma once
// Views that show lists of a view model: as plain children, or in the game's scroll lists and decks.

#include "engine/motion/Tween.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

class ZoText;

using UIScrollEvent = WiredEvent<Ref<UIScrollList>>;
using UIDeckEvent = WiredEvent<Ref<UIDeck>>;

// What shows each item of a list as a child of its own element; children that are no longer needed wait, switched off.
template <class Item, class Data> class ChildItems {
public:
    // Takes direct children of exactly the template's type; a derived type or a deeper child is
    // passed over. They are switched off until needed, and this includes the template itself if it
    // lies there.
    void Collect(SceneObject& parent, const Item& itemTemplate) { // those laid out in the template are used first
        for (Item* item : parent.GetComponentsBelow<Item>(Search::WithInactive))
            if (item->GetTransform().Parent() == &parent.GetTransform() && typeid(*item) == typeid(itemTemplate))
                Return(item);
    }
    // Hands out the child that has waited longest and drops handles whose child has been destroyed
    // meanwhile. A child from the pool is still switched off, and the caller has to activate it
    // and call Keep. The result is null only when the pool gives nothing and there is no template,
    // or when no copy comes back.
    Item* Take(const Handle<Item>& itemTemplate, SceneObject& parent) {
        while (!_pool.empty()) {
            Item* item = _pool.front().Get();
            _pool.pop_front();
            if (item) return item;
        }
        return itemTemplate ? SceneObject::Instantiate(*itemTemplate, parent.GetTransform()) : nullptr;
    }
    void Keep(Ref<Data> data, Item* item) { _items.emplace_back(std::move(data), item); }
    // Compares addresses and searches from the end, removing one entry. If the same data was added
    // twice, the later child goes and the earlier one stays.
    void Remove(const Data* data) {
        for (size_t i = _items.size(); i-- > 0;)
            if (_items[i].first == data) {
                // The child is read from the entry, so it has to be returned before the entry is
                // erased.
                Return(_items[i].second.Get());
                _items.erase(_items.begin() + ptrdiff_t(i));
                return;
            }
    }
    void Clear() {
        // The list is emptied before the children are switched off, so code that this sets off
        // finds no old entries.
        for (auto& [data, item] : std::exchange(_items, {})) Return(item.Get());
    }
    // Gives the first match, or null if the data has no entry or its child has been destroyed.
    Item* Find(const Data* data) const {
        for (const auto& [key, item] : _items)
            if (key == data) return item.Get();
        return nullptr;
    }
    // Pools and switches off, but leaves _items alone; Remove and Clear drop the entry themselves.
    void Return(Item* item) {
        if (!item) return;
        _pool.emplace_back(item);
        item->GetSceneObject().SetActive(false);
    }

private:
    // The reference keeps the data alive while it is shown. The handle does not keep the child, so
    // readers must expect null.
    std::vector<std::pair<Ref<Data>, Handle<Item>>> _items;
    std::deque<Handle<Item>> _pool;
};

class ItemsView : public Component { // view models: each gets a holder, to which the child's own views are bound
public:
    ItemsView();
    ~ItemsView() override;
    void OnCreate() override;
    void OnRemoved() override;
    orvanta::BindingParameters BindingParameters{true};
    Handle<ViewModelHolderBase> itemTemplate;

    // Logs an error and adds nothing if there is neither a waiting child nor a template.
    void AddItem(const Ref<IViewModel>& model, int32_t siblingIndex); // -1: where it is
    void RemoveItem(const IViewModel* model) { _items.Remove(model); }
    void ClearAll() { _items.Clear(); }
    void InitializePool();
    void ReturnObjectToPool(ViewModelHolderBase* obj) { _items.Return(obj); }
    void OnModelChangedEventHandler(); // builds all anew
    // This version adds and removes just the entries that changed and does not follow their order.
    virtual void OnCollectionChangedEventHandler(ICollectionProperty* sender, const CollectionChangedArgs& args);

private:
    // The binding calls this method, which passes the change on to the override of the derived
    // class.
    void HandleChange(ICollectionProperty* sender, const CollectionChangedArgs& args) {
        OnCollectionChangedEventHandler(sender, args);
    }
    Ref<ViewModelListBinding> _binding;
    ChildItems<ViewModelHolderBase, IViewModel> _items;
    BOOST_DESCRIBE_CLASS(ItemsView, (Component), (BindingParameters, itemTemplate), (), ())
};

// Every change rebuilds the whole list, since only the rebuild gives each child its index. That
// sets the view model of all children again, even if one entry changed.
class ViewModelItemsView : public ItemsView { // keeps the children in the order of the list
public:
    ~ViewModelItemsView() override;
    void OnCollectionChangedEventHandler(ICollectionProperty*, const CollectionChangedArgs&) override {
        OnModelChangedEventHandler();
    }
    BOOST_DESCRIBE_CLASS(ViewModelItemsView, (ItemsView), (), (), ())
};

// Owns the binding and connects it to three handlers that do nothing here. A derived view that
// prepares something in OnCreate does so before calling this one, as the binding starts inside it.
class ScrollItemDataView : public Component { // the base of views that show a list of scroll items
public:
    ScrollItemDataView();
    ~ScrollItemDataView() override;
    void OnCreate() override;
    void OnRemoved() override;
    orvanta::BindingParameters BindingParameters;
    // Null until OnCreate has run.
    const Ref<ScrollItemDataListBinding>& Binding() const { return _binding; }
    bool HasViewModel() const;

protected:
    virtual void OnCollectionChangedEventHandler(ICollectionProperty*, const CollectionChangedArgs&) {}
    virtual void OnModelChangedEventHandler() {}
    // ScrollItemsView does not override this, so requests for focus have no effect there; its
    // ScrollTo is called directly.
    virtual void OnFocusEventHandler(int32_t index, bool smooth) {}

private:
    Ref<ScrollItemDataListBinding> _binding;
    BOOST_DESCRIBE_CLASS(ScrollItemDataView, (Component), (BindingParameters), (), ())
};

// Filling runs in two halves: OnModelChangedEventHandler hands over the items under a loading
// text, and OnScrollPopulatedHandler removes the text and settles the lock once the list reports
// back. An empty list ends in the first half.
class ScrollView : public ScrollItemDataView { // hands the whole list to the scroll list beside it
public:
    ScrollView();
    ~ScrollView() override;
    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override { ControlScrollResetIfScrollSizeChanged(); }

    bool ControlScrollLockByContentSize = false; // no scrolling while everything fits
    // Shown while the list can scroll and hidden while everything fits; untouched unless
    // ControlScrollLockByContentSize is set.
    std::vector<Handle<SceneObject>> ItemsToControlActivityOnScrollUnlock;
    // OnScrollPopuplated is raised for an empty list as well, so listeners must not count on items
    // being there.
    UIScrollEvent OnScrollPopuplated, OnScrollMoved, OnMouseWheel;
    UIScrollList* Scroll();
    void SetLoadingLabelText(std::string_view value);
    void SetActiveLoadingLabelText(bool value);

protected:
    // Single changes are not applied one by one; the scroll list gets all items anew.
    void OnCollectionChangedEventHandler(ICollectionProperty*, const CollectionChangedArgs&) override {
        OnModelChangedEventHandler();
    }
    void OnModelChangedEventHandler() override;
    void OnFocusEventHandler(int32_t index, bool smooth) override;

private:
    void OnScrollPopulatedHandler(UIScrollList& scroll);
    void OnScrollMovedHandler(UIScrollList& sender);
    void OnMouseWheelHappenedHandler(UIScrollList& sender) { OnMouseWheel(Ref(&sender)); }
    void ControlLock(UIScrollList& scroll);
    void ControlScrollResetIfScrollSizeChanged();

    // Read in ControlLock, so this and the margins below matter only together with
    // ControlScrollLockByContentSize.
    bool controlScrollOffsetsByContentSize = false;
    Padding unlockedScrollOffsets, lockedScrollOffsets;
    bool scrollToFirstItemOnUnlockedAndNotDragged = false;
    // Rebuilds the list in the frame after its size has changed, for instance when the window is
    // resized.
    bool shouldReSetupScrollOnSizeChanged = false;
    Handle<ZoText> loadingText;
    Handle<UIScrollList> _scroll;
    // _centerContent is the setting from the scene, _scrollWasDragged stays true after the first
    // drag, and _awaitsRebuild carries a change of size into the next frame.
    bool _centerContent = false, _scrollWasDragged = false, _awaitsRebuild = false;
    float _lastScrollSize = 0;
    BOOST_DESCRIBE_CLASS(ScrollView, (ScrollItemDataView),
                         (ControlScrollLockByContentSize, ItemsToControlActivityOnScrollUnlock, OnScrollPopuplated,
                          OnScrollMoved, OnMouseWheel),
                         (),
                         (controlScrollOffsetsByContentSize, unlockedScrollOffsets, lockedScrollOffsets,
                          scrollToFirstItemOnUnlockedAndNotDragged, shouldReSetupScrollOnSizeChanged, loadingText))
};

// The view sits on the content itself, so moving means changing its own anchored position inside
// scrollRect. Without a scrollRect the items are still shown, but moves do nothing.
class ScrollItemsView : public ScrollItemDataView { // scroll items as plain children of a content that is moved
public:
    ScrollItemsView();
    ~ScrollItemsView() override;
    void OnCreate() override;
    void StepUp();
    void StepDown();
    // The value is the distance from the left end, not a position; it is cut to the part that is
    // hidden.
    void MoveX(float value, bool instantly); // nothing while everything fits
    // Takes effect in the next frame, and does nothing if the target has no child by then.
    void ScrollTo(const Ref<IScrollItemData>& target, bool instantly);
    UIScrollItem* GetItemByData(const IScrollItemData* data) const { return _items.Find(data); }
    bool HasContentOverSize() const;
    void AddItem(const Ref<IScrollItemData>& data);
    void RemoveItem(const IScrollItemData* data) { _items.Remove(data); }
    void ClearAll() { _items.Clear(); }
    void InitializePool();
    void ReturnObjectToPool(UIScrollItem* obj) { _items.Return(obj); }

protected:
    void OnCollectionChangedEventHandler(ICollectionProperty*, const CollectionChangedArgs&) override {
        OnModelChangedEventHandler();
    }
    void OnModelChangedEventHandler() override;

private:
    Task<> CheckContentSize(CancellationToken token);
    Task<> ScrollLater(Ref<IScrollItemData> target, bool instantly, CancellationToken token);
    RectTransform& Rectangle() const;

    std::vector<Handle<SceneObject>> overSizeElements; // shown while there is more than fits
    Handle<UIScrollItem> itemTemplate;
    Handle<ScrollRect> scrollRect;
    // The step is in the units of the content's position, and the duration applies to moves that
    // are not instant.
    float stepValue = 0, scrollDuration = 0;
    ChildItems<UIScrollItem, IScrollItemData> _items;
    // The latest animated move, kept so that the next one can stop it.
    Ref<Tween> _sequence;
    BOOST_DESCRIBE_CLASS(ScrollItemsView, (ScrollItemDataView), (StepUp, StepDown), (),
                         (overSizeElements, itemTemplate, scrollRect, stepValue, scrollDuration))
};

// ScrollView::ControlLock sets the same lock when it follows the content size; if both serve one
// list, the later call decides.
class ScrollLockView : public PartView<bool, UIScrollList, Heeds::Always> {
    void Show(UIScrollList& scroll, const bool& value) override {
        if (value)
            scroll.Lock();
        else
            scroll.Unlock();
    }
    BOOST_DESCRIBE_CLASS(ScrollLockView, (ValueView), (), (), ())
};

class LockDeckView : public PartView<bool, UIDeck, Heeds::Always> {
    void Show(UIDeck& deck, const bool& value) override {
        if (value)
            deck.Lock();
        else
            deck.Unlock();
    }
    BOOST_DESCRIBE_CLASS(LockDeckView, (ValueView), (), (), ())
};

class ScrollButtonsVisibilityView : public PartView<bool, Transform> {
public:
    Handle<ScrollButtonsController> Target;
    bool Invert = false;

private:
    void Show(Transform&, const bool& value) override;
    BOOST_DESCRIBE_CLASS(ScrollButtonsVisibilityView, (ValueView), (Target, Invert), (), ())
};

class ViewModelToHolderView : public PartView<Ref<IViewModel>, ViewModelHolderBase> { // for all that is bound to it
    void Show(ViewModelHolderBase& holder, const Ref<IViewModel>& value) override { holder.SetViewModel(value); }
    BOOST_DESCRIBE_CLASS(ViewModelToHolderView, (ValueView), (), (), ())
};

// Unlike the one above, it passes on none, too.
class SetViewModelToHolderView : public ValueViewBase<Ref<IViewModel>> {
    void OnValueChanged(const Ref<IViewModel>& value) override {
        // A value that arrives without a view model behind it is ignored, whereas none from a
        // present view model clears the holder.
        if (HasViewModel()) Beside<ViewModelHolderBase>().SetViewModel(value);
    }
    BOOST_DESCRIBE_CLASS(SetViewModelToHolderView, (ValueView), (), (), ())
};

class GetUIDeckView : public PartView<Callback<void(UIDeck*)>, UIDeck> { // hands its deck to the view model
    void Show(UIDeck& deck, const Callback<void(UIDeck*)>& value) override { value(&deck); }
    BOOST_DESCRIBE_CLASS(GetUIDeckView, (ValueView), (), (), ())
};

// The view model gets a plain pointer and does not own the list.
class GetUIScrollView : public PartView<Callback<void(UIScrollList*)>, UIScrollList> {
    void Show(UIScrollList& scroll, const Callback<void(UIScrollList*)>& value) override { value(&scroll); }
    BOOST_DESCRIBE_CLASS(GetUIScrollView, (ValueView), (), (), ())
};

struct ChildData : RefCounted { // what SetAsChildView attaches, and where
    Handle<SceneObject> Target;
    std::string LayerName; // "" keeps the layers
    // A part that is not set leaves that part of the object's transform as it is.
    std::optional<Vector3> Position, EulerRotation, LocalScale;
    bool DisableParticles = false;
};

class SetAsChildView : public ValueViewBase<Ref<ChildData>> {
public:
    using Data = ChildData;

protected:
    void OnValueChanged(const Ref<Data>& value) override;

private:
    // When off, an earlier object stays attached beside the new one.
    bool destroyPreviousObject = false;
    // Remembered so that its target can be destroyed when the next value comes.
    Ref<Data> _current;
    BOOST_DESCRIBE_CLASS(SetAsChildView, (ValueView), (), (), (destroyPreviousObject))
};

} // namespace orvanta
