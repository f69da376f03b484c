/*
 * Fills the scene from lists of a view model, either with pooled children or through a
 * UIScrollList, and holds the longer methods of the small views. In the list views, OnCreate
 * prepares the pool or the scroll list, adds the handlers and starts the binding last, since
 * starting may already deliver a list. A changed model leads to a rebuild: children go back to the
 * pool and are taken again, or the whole list goes to the scroll list, which reports when it is
 * populated. Work that needs sizes or places of new children waits one frame.
 */
#include "ui/mvvm/views/ScrollViews.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadTasksRankConstants.h"
#include "core/log/zoLog.h"
#include "core/values/MathUtil.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<ItemsView> itemsView;
static const Registered<ViewModelItemsView> viewModelItemsView;
static const Registered<ScrollItemDataView> scrollItemDataView;
static const Registered<ScrollView> scrollView;
static const Registered<ScrollItemsView> scrollItemsView;
static const Registered<ScrollLockView> scrollLockView;
static const Registered<LockDeckView> lockDeckView;
static const Registered<ScrollButtonsVisibilityView> scrollButtonsVisibilityView;
static const Registered<ViewModelToHolderView> viewModelToHolderView;
static const Registered<SetViewModelToHolderView> setViewModelToHolderView;
static const Registered<GetUIDeckView> getUIDeckView;
static const Registered<GetUIScrollView> getUIScrollView;
static const Registered<SetAsChildView> setAsChildView;

// Tells the binding which view it serves, by class name and path in the scene.
static BindingSource SourceOf(const Component& view) {
    return {std::string(ClassInfo::Of(view).Name()), view.GetSceneObject().Path()};
}

// ---- View models as children

ItemsView::ItemsView() = default;
ItemsView::~ItemsView() = default;
ViewModelItemsView::~ViewModelItemsView() = default;

// Without a template there is no type to compare the children with, so none are taken over.
void ItemsView::InitializePool() {
    if (itemTemplate) _items.Collect(GetSceneObject(), *itemTemplate);
}

void ItemsView::OnCreate() {
    // The pool comes first: if the binding delivers a list while it starts, the children laid out
    // in the scene are reused instead of new ones being made.
    InitializePool();
    _binding = New<ViewModelListBinding>(BindingParameters, SourceOf(*this));
    _binding->OnCollectionChangedEvent.Add(this, &ItemsView::HandleChange);
    _binding->OnModelChangedEvent.Add(this, &ItemsView::OnModelChangedEventHandler);
    _binding->Start();
}

void ItemsView::OnRemoved() {
    // There is no binding to leave if OnCreate has not run.
    if (!_binding) return;
    _binding->OnCollectionChangedEvent.Remove(this, &ItemsView::HandleChange);
    _binding->OnModelChangedEvent.Remove(this, &ItemsView::OnModelChangedEventHandler);
}

void ItemsView::OnModelChangedEventHandler() {
    ClearAll();
    // The index is given because waiting children stay under the same parent. With children A, B,
    // C and a new list of two, A goes to 0 and B to 1, while C waits switched off behind them.
    for (int32_t i = 0; i < _binding->Count(); ++i) AddItem((*_binding)[i], i);
}

void ItemsView::AddItem(const Ref<IViewModel>& model, int32_t siblingIndex) {
    ViewModelHolderBase* item = _items.Take(itemTemplate, GetSceneObject());
    if (!item) return zoLog::Error(this, "AddItem -> there is no template to make an item from");
    item->GetSceneObject().SetActive(true);
    // With -1 a child from the pool stays at the place it had when it was returned.
    if (siblingIndex >= 0) item->GetTransform().SetSiblingIndex(siblingIndex);
    _items.Keep(model, item);
    item->SetViewModel(model);
}

void ItemsView::OnCollectionChangedEventHandler(ICollectionProperty*, const CollectionChangedArgs& args) {
    // Additions come before removals, so a child freed by this change can be reused only by a
    // later one. No place is given either; ViewModelItemsView is for lists whose order matters.
    for (const Ref<RefCounted>& item : args.NewItems) AddItem(As<IViewModel>(item), -1);
    for (const Ref<RefCounted>& item : args.OldItems) RemoveItem(As<IViewModel>(item).get());
}

// ---- Scroll items

ScrollItemDataView::ScrollItemDataView() = default;
ScrollItemDataView::~ScrollItemDataView() = default;

void ScrollItemDataView::OnCreate() {
    _binding = New<ScrollItemDataListBinding>(BindingParameters, SourceOf(*this));
    // These handlers are virtual, so a pointer to the base method still calls the override of the
    // derived view.
    _binding->OnCollectionChangedEvent.Add(this, &ScrollItemDataView::OnCollectionChangedEventHandler);
    _binding->OnModelChangedEvent.Add(this, &ScrollItemDataView::OnModelChangedEventHandler);
    _binding->OnFocusItemEvent.Add(this, &ScrollItemDataView::OnFocusEventHandler);
    _binding->Start();
}

void ScrollItemDataView::OnRemoved() {
    if (!_binding) return;
    _binding->OnCollectionChangedEvent.Remove(this, &ScrollItemDataView::OnCollectionChangedEventHandler);
    _binding->OnModelChangedEvent.Remove(this, &ScrollItemDataView::OnModelChangedEventHandler);
    _binding->OnFocusItemEvent.Remove(this, &ScrollItemDataView::OnFocusEventHandler);
}

bool ScrollItemDataView::HasViewModel() const {
    return BindingParameters.ModelHolderBase && BindingParameters.ModelHolderBase->ViewModel();
}

ScrollView::ScrollView() = default;
ScrollView::~ScrollView() = default;

// Looked up at the first use and then kept. Callers use the result unchecked, so a ScrollView
// needs a UIScrollList on its object.
UIScrollList* ScrollView::Scroll() {
    if (!_scroll) _scroll = GetComponent<UIScrollList>();
    return _scroll.Get();
}

void ScrollView::OnCreate() {
    UIScrollList& scroll = *Scroll();
    // ControlLock may switch centring off, so the setting made in the scene is kept here and put
    // back before each refresh.
    _centerContent = scroll.centerContent;
    // Before the binding starts: a list that is there already is filled in this call.
    SetLoadingLabelText(GlobalConstants::DialogStrings::Loading);
    SetActiveLoadingLabelText(true);
    scroll.ScrollPopulated.Add(this, &ScrollView::OnScrollPopulatedHandler);
    scroll.ScrollMoved.Add(this, &ScrollView::OnScrollMovedHandler);
    scroll.MouseWheelHappend.Add(this, &ScrollView::OnMouseWheelHappenedHandler);
    ScrollItemDataView::OnCreate();
}

void ScrollView::OnRemoved() {
    ScrollItemDataView::OnRemoved();
    // The field is read directly, so that removal does not start a search for a list that was
    // never used.
    if (!_scroll) return;
    _scroll->ScrollPopulated.Remove(this, &ScrollView::OnScrollPopulatedHandler);
    _scroll->ScrollMoved.Remove(this, &ScrollView::OnScrollMovedHandler);
    _scroll->MouseWheelHappend.Remove(this, &ScrollView::OnMouseWheelHappenedHandler);
}

void ScrollView::SetLoadingLabelText(std::string_view value) {
    if (loadingText) loadingText->SetText(value);
}

void ScrollView::SetActiveLoadingLabelText(bool value) {
    if (loadingText) loadingText->GetSceneObject().SetActive(value);
}

void ScrollView::OnModelChangedEventHandler() {
    // Without a view model the list and the label stay as they are.
    if (!HasViewModel()) return;
    SetActiveLoadingLabelText(true);
    UIScrollList& scroll = *Scroll();
    if (Binding()->Count() == 0) {
        scroll.Clear();
        SetLoadingLabelText(GlobalConstants::FormSquadTasksRankConstants::NoData);
        // Listeners are told directly. Going through OnScrollPopulatedHandler would switch off the
        // label that now says there is no data.
        return OnScrollPopuplated(Ref(&scroll));
    }
    SetLoadingLabelText(GlobalConstants::DialogStrings::Loading);
    ScrollItems items;
    for (int32_t i = 0; i < Binding()->Count(); ++i) items.push_back((*Binding())[i]);
    // Undoes what ControlLock may have set for the previous content, before the new items are laid
    // out.
    scroll.centerContent = _centerContent;
    scroll.Refresh(std::move(items));
}

void ScrollView::OnScrollPopulatedHandler(UIScrollList& scroll) {
    SetActiveLoadingLabelText(false);
    if (ControlScrollLockByContentSize) ControlLock(scroll);
    // Remembering the size here keeps ControlScrollResetIfScrollSizeChanged from taking the size
    // of the first filling for a change. Listeners come last, so they find the lock and the
    // margins already settled.
    _lastScrollSize = scroll.scrollSize();
    OnScrollPopuplated(Ref(&scroll));
}

// Fitting content locks the list and hides the dependent objects; larger content does the reverse.
// The margins follow the same decision, and a list that can scroll may then be taken to its first
// item.
void ScrollView::ControlLock(UIScrollList& scroll) {
    const bool fits = scroll.ContentSizeLessThenScrollSize();
    if (fits)
        scroll.Lock();
    else
        scroll.Unlock();
    for (const Handle<SceneObject>& object : ItemsToControlActivityOnScrollUnlock)
        if (object) object->SetActive(!fits);
    if (controlScrollOffsetsByContentSize) {
        const Padding& margins = fits ? lockedScrollOffsets : unlockedScrollOffsets;
        RectTransformExtensions::SetOffsets(*GetComponent<RectTransform>(), float(margins.Left), float(margins.Top),
                                            float(margins.Right), float(margins.Bottom));
    }
    // _scrollWasDragged is not cleared again, so after the first drag the player's position is
    // left alone for the life of the view.
    if (fits || !scrollToFirstItemOnUnlockedAndNotDragged || _scrollWasDragged) return;
    scroll.centerContent = false;
    scroll.ScrollTo(0, true);
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        if (scroll.scrollRect->Scrolls(axis)) scroll.scrollRect->SetNormalizedPosition(axis, 0);
}

void ScrollView::OnScrollMovedHandler(UIScrollList& sender) {
    // Moves made by code arrive here as well, and only a drag may stop the jump to the first item.
    if (sender.Dragging()) _scrollWasDragged = true;
    OnScrollMoved(Ref(&sender));
}

void ScrollView::OnFocusEventHandler(int32_t index, bool smooth) {
    Scroll()->ScrollTo(index, smooth);
}

// Runs each frame and spreads a rebuild over two of them. If the size goes from 400 to 600, this
// frame stores 600 and sets the flag, and the next one clears the list and fills it again. Storing
// the size at once keeps the same change from being noticed twice.
void ScrollView::ControlScrollResetIfScrollSizeChanged() {
    if (!shouldReSetupScrollOnSizeChanged) return;
    UIScrollList& scroll = *Scroll();
    // This is the frame after the change.
    if (std::exchange(_awaitsRebuild, false)) {
        scroll.Clear();
        OnModelChangedEventHandler();
    }
    if (!scroll.Initialized() || MathUtil::Approximately(scroll.scrollSize(), _lastScrollSize)) return;
    _lastScrollSize = scroll.scrollSize();
    _awaitsRebuild = true;
}

ScrollItemsView::ScrollItemsView() = default;
ScrollItemsView::~ScrollItemsView() = default;

RectTransform& ScrollItemsView::Rectangle() const {
    return *GetComponent<RectTransform>();
}

void ScrollItemsView::InitializePool() {
    if (itemTemplate) _items.Collect(GetSceneObject(), *itemTemplate);
}

void ScrollItemsView::OnCreate() {
    InitializePool();
    // The base starts the binding, which may ask for items at once, so the pool has to be ready.
    ScrollItemDataView::OnCreate();
}

void ScrollItemsView::OnModelChangedEventHandler() {
    ClearAll();
    for (int32_t i = 0; i < Binding()->Count(); ++i) AddItem((*Binding())[i]);
    // Nobody awaits this task; the token ends it if the view is destroyed before the next frame.
    if (scrollRect) CheckContentSize(DestroyToken()).Forget();
}

void ScrollItemsView::AddItem(const Ref<IScrollItemData>& data) {
    UIScrollItem* item = _items.Take(itemTemplate, GetSceneObject());
    if (!item) return zoLog::Error(this, "AddItem -> there is no template to make an item from");
    // Puts the child last, since one from the pool keeps its old place. Taking A and then B from
    // A, B, C gives B, C, A and then C, A, B, so the shown ones end up in list order behind the
    // waiting ones.
    item->GetTransform().SetSiblingIndex(GetTransform().ChildCount() - 1);
    item->GetSceneObject().SetActive(true);
    _items.Keep(data, item);
    item->RefreshBase(data);
}

bool ScrollItemsView::HasContentOverSize() const {
    if (!scrollRect) return false;
    const Rect content = Rectangle().LocalRect(), view = scrollRect->Rectangle().LocalRect();
    // Where both directions scroll, the height alone decides. Content of exactly the view's size
    // counts as fitting.
    return scrollRect->Scrolls(Axis::Vertical) ? content.height > view.height : content.width > view.width;
}

Task<> ScrollItemsView::CheckContentSize(CancellationToken token) {
    // The children were only just added, so the content is measured a frame later.
    co_await Frame::Next(token);
    const bool isOver = HasContentOverSize();
    for (const Handle<SceneObject>& element : overSizeElements)
        if (element) element->SetActive(isOver);
    if (scrollRect) scrollRect->SetEnabled(isOver);
}

// Takes the distance to scroll from the left end and turns it into a position, which is zero or
// negative as the content moves left. With content 1000 wide and a view of 400, 600 is hidden, so
// a value of 750 is cut to 600 and the target is -600.
void ScrollItemsView::MoveX(float value, bool instantly) {
    if (!HasContentOverSize()) return;
    RectTransform& content = Rectangle();
    // scrollRect is set here, because HasContentOverSize returns false without it.
    const RectTransform& view = scrollRect->Viewport() ? *scrollRect->Viewport() : scrollRect->Rectangle();
    const float hidden = std::max(content.SizeDelta().x - view.SizeDelta().x, 0.0f);
    const float target = -std::clamp(value, 0.0f, hidden);
    if (instantly) return content.SetAnchoredPosition({target, content.AnchoredPosition().y});
    // Two moves at once would pull the content to different places, so the earlier one ends first.
    if (_sequence) _sequence->Kill();
    _sequence = Tweens::AnchoredMoveX(content, target, scrollDuration)->SetUnscaled()->SetOwner(GetSceneObject());
}

// The position is zero or negative, so its absolute value is the distance scrolled. At -100 with a
// step of 200 this asks for -100, which MoveX cuts to 0, the left end.
void ScrollItemsView::StepUp() {
    MoveX(std::abs(Rectangle().AnchoredPosition().x) - stepValue, false);
}

void ScrollItemsView::StepDown() {
    MoveX(std::abs(Rectangle().AnchoredPosition().x) + stepValue, false);
}

void ScrollItemsView::ScrollTo(const Ref<IScrollItemData>& target, bool instantly) {
    ScrollLater(target, instantly, DestroyToken()).Forget();
}

// The target is taken by value, so the reference lives on while the task waits for the next frame.
Task<> ScrollItemsView::ScrollLater(Ref<IScrollItemData> target, bool instantly, CancellationToken token) {
    // New items have their places only by then.
    co_await Frame::Next(token);
    const UIScrollItem* item = GetItemByData(target.get());
    // The item may have left the list during that frame.
    if (!item) co_return;
    const RectTransform& place = item->rectTransform();
    // Half the width is taken off: a place of 450 and a width of 100 give 400, the left edge of an
    // item whose pivot is in its middle.
    MoveX(place.AnchoredPosition().x - place.SizeDelta().x * 0.5f, instantly);
}

// ---- Small ones

void ScrollButtonsVisibilityView::Show(Transform&, const bool& value) {
    if (!Target) return zoLog::Error(this, "Target is null");
    // Invert turns the value round: true with Invert set switches the target off.
    Target->SetActive(value != Invert);
}

void SetAsChildView::OnValueChanged(const Ref<Data>& value) {
    if (!HasViewModel()) return;
    // This comes before the check for an empty value, so a value of none also removes the previous
    // object.
    if (destroyPreviousObject && _current) DestroyObject(_current->Target);
    _current = value;
    if (!value || !value->Target) return;
    SceneObject& object = *value->Target;
    // A negative index means that there is no layer to set, and the object keeps its own.
    if (const int32_t layer = Layers::Index(value->LayerName); layer >= 0) object.SetLayerOfAll(layer);
    Transform& place = object.GetTransform();
    place.SetParent(&GetTransform(), true);
    // Local values count from the parent, so they are applied after the object has moved under
    // this one. Those not given are left alone.
    if (value->Position) place.SetLocalPosition(*value->Position);
    if (value->EulerRotation) place.SetLocalEuler(*value->EulerRotation);
    if (value->LocalScale) place.SetLocalScale(*value->LocalScale);
    if (!value->DisableParticles) return;
    for (ParticleSystem* particles : object.GetComponentsBelow<ParticleSystem>(Search::ActiveOnly))
        particles->GetSceneObject().SetActive(false);
}

} // namespace orvanta
