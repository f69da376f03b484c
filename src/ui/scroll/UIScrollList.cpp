/*
 * Holds the list's data and the widgets that show a part of it. Refresh starts Populate, which
 * waits until the list is active, takes in the data with Validate and runs Fill; Fill starts with
 * one row and lets AddItem extend the list at both ends. The two bounds name the data of the
 * outermost widgets, so a bound is moved first and its row added after. _lower and _upper tell
 * AddItem which widgets it may reuse, and go stale when the content moves until FindEdges runs
 * again. Widgets wait in _freeWidgets during a fill and go back to the pool after it.
 */
#include "ui/scroll/UIScrollList.h"

#include "core/tasks/Job.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace orvanta {

static const Registered<UIScrollList> registered;

// ---- The data

int32_t UIScrollList::ScrollData::IndexOf(const IScrollItemData* data) const {
    const auto found = _places.find(data);
    return found == _places.end() ? -1 : found->second;
}

Ref<IScrollItemData> UIScrollList::ScrollData::CurrentLower() const {
    return _items.empty() ? nullptr : _items[bounds.lower];
}

Ref<IScrollItemData> UIScrollList::ScrollData::CurrentUpper() const {
    return _items.empty() ? nullptr : _items[bounds.upper];
}

bool UIScrollList::ScrollData::Step(int32_t& bound, int32_t direction) const {
    const int32_t next = bound + direction;
    if (next < 0 || next >= Count()) return false;
    bound = next;
    return true;
}

// Both bounds meet at this row, as Fill starts from one row and widens them.
void UIScrollList::ScrollData::SetToIndex(int32_t index) {
    if (index >= 0 && index < Count()) bounds = {index, index};
}

void UIScrollList::ScrollData::Validate(ScrollItems data) {
    const Ref<IScrollItemData> first = bounds.lower < Count() ? _items[bounds.lower] : nullptr;
    _items = std::move(data);
    _places.clear();
    _places.reserve(_items.size());
    // emplace leaves an entry that is already there, so a repeated object keeps its first place.
    for (int32_t i = 0; i < Count(); ++i) _places.emplace(_items[i].get(), i);
    // If B was the first shown of A, B, C and the new data is X, A, B, C, lower goes from 1 to 2.
    // If B is gone, the number stays while it is in range, else it becomes 0.
    if (const int32_t place = first ? IndexOf(first.get()) : -1; place >= 0) bounds.lower = place;
    if (bounds.lower >= Count()) bounds.lower = 0;
    bounds.upper = bounds.lower;
}

// ---- Its life

UIScrollList::UIScrollList() = default;
UIScrollList::~UIScrollList() = default;

void UIScrollList::Initialize() {
    if (std::exchange(_scrollInited, true)) return;
    if (!scrollRect) scrollRect = GetComponent<UIManagedScrollRect>();
    _pool = SharedScrollItemsPool::GetPool(scrollItemWidget.Get());
    _axis = scrollRect->Scrolls(Axis::Horizontal) ? Axis::Horizontal : Axis::Vertical;
    content = &ui_layout->Rectangle();
    scrollRect->ScrollEvent.Add(this, &UIScrollList::Wheel);
    scrollRect->PositionChanged.Add(this, &UIScrollList::OnValueChanged);
    scrollRect->PositionChanged.Add(this, &UIScrollList::RaiseScrollLimitEvent);
    // CenterContent overwrites the layout's padding, so the original is kept to return to.
    _padding = ui_layout->padding;
}

void UIScrollList::OnDisable() {
    JobHelper::kill_job(populateJob);
    JobHelper::kill_job(ScrollToJob);
    if (scrollRect) scrollRect->StopMovement();
    if (!PutWidgetsToPoolOnDestroyOnly) ReturnWidgets();
}

void UIScrollList::OnRemoved() {
    // The jobs stop first, so that none of them adds rows after the widgets have gone back.
    JobHelper::kill_job(populateJob);
    JobHelper::kill_job(ScrollToJob);
    JobHelper::kill_job(jumpToJob);
    if (scrollRect) scrollRect->ScrollEvent.Remove(this, &UIScrollList::Wheel);
    ReturnWidgets();
    ReleasePool();
}

void UIScrollList::ReturnWidgets() {
    if (!_pool || !scrollItemWidget || !scrollItemWidget->useSharedPool || !ui_layout) return;
    for (UIScrollItem* widget : GetAllScrollWidgets()) RemoveWidget(*widget);
    RemoveFreeWidgets();
    ui_layout->rectChildren.clear();
    _lower.clear();
    _upper.clear();
}

void UIScrollList::ReleasePool() {
    if (_pool && !(scrollItemWidget && scrollItemWidget->useSharedPool)) _pool->DestroyItems();
}

void UIScrollList::RemoveWidget(UIScrollItem& widget) {
    widget.SetVisible(false);
    if (_pool) _pool->EnqueueItem(widget);
}

void UIScrollList::RemoveFreeWidgets() {
    for (const Handle<UIScrollItem>& widget : std::exchange(_freeWidgets, {}))
        if (widget) RemoveWidget(*widget);
}

void UIScrollList::RemoveInvisibleWidgets() {
    // Set first, as OnValueChanged could otherwise answer a moving content by adding rows again.
    _formClosing = true;
    std::vector<UIScrollItem*> widgets = GetAllScrollWidgets();
    const auto remove = [&](UIScrollItem* widget) {
        ui_layout->Remove(widget->Rectangle());
        RemoveWidget(*widget);
    };
    const auto firstSeen = std::ranges::find_if(widgets, &UIScrollItem::Visible);
    std::for_each(widgets.begin(), firstSeen, remove);
    // Stops at firstSeen at the latest, as that one is visible. If none is, the first pass has
    // removed all of them, and the check on firstSeen keeps them from being removed twice.
    while (!widgets.empty() && firstSeen != widgets.end() && !widgets.back()->Visible()) {
        remove(widgets.back());
        widgets.pop_back();
    }
    _lower.clear();
    _upper.clear();
}

void UIScrollList::Refresh(ScrollItems data) {
    Initialize();
    JobHelper::kill_job(populateJob);
    // Stored before it starts, so that a Refresh or Clear called by a handler during its first
    // steps finds it. The local reference keeps the job while it runs, even if such a call
    // replaces the member.
    populateJob = Job::make(Populate(std::move(data)), false);
    const Ref<Job> job = populateJob;
    job->start();
}

void UIScrollList::Clear() {
    if (!_populated && JobHelper::is_running(populateJob)) return Refresh({}); // Else rows that are gone still come.
    if (_data) Empty();
}

void UIScrollList::Empty() {
    _data->Validate({});
    for (UIScrollItem* widget : GetAllScrollWidgets()) {
        if (usePool)
            RemoveWidget(*widget);
        else
            DestroyObject(&widget->GetSceneObject());
    }
    // They are left from a fill that was broken off.
    RemoveFreeWidgets();
    ui_layout->Clear();
    _lower.clear();
    _upper.clear();
    content->SetAnchoredPosition({0, 0});
}

Routine UIScrollList::Populate(ScrollItems data) {
    // Keeps the list object in memory across the yields; it can still be destroyed in the scene
    // meanwhile, hence the check after each of them.
    const Ref self(this);
    if (spinner) spinner->SetActive(true);
    _populated = false;
    while (!IsDestroyed() && !GetSceneObject().ActiveInHierarchy()) co_yield orvanta::Step();
    if (IsDestroyed()) co_return;
    // Undoes the last CenterContent, which changes these two sides alone.
    ui_layout->padding.Left = _padding.Left;
    ui_layout->padding.Top = _padding.Top;
    ui_layout->ArrangeChildren();
    if (!_data) {
        _data = std::make_unique<ScrollData>();
        if (skipOneFrameInRefresh) co_yield orvanta::Step();
        if (IsDestroyed()) co_return;
    }
    _data->Validate(std::move(data));
    if (_data->Count() > 0) {
        for (Routine fill = Fill(false); fill.MoveNext();) {
            co_yield orvanta::Step();
            if (IsDestroyed()) co_return;
        }
        if (centerContent) CenterContent();
    } else {
        Empty();
    }
    // Set before the events, so that a ScrollTo from a handler need not wait.
    _populated = true;
    ScrollPopulated(*this);
    if (!std::exchange(_initialized, true)) ScrollInitialized(*this);
    if (spinner) spinner->SetActive(false);
}

// ---- Widgets

UIScrollItem* UIScrollList::WidgetOf(const Handle<RectTransform>& child) {
    return child ? child->GetComponent<UIScrollItem>() : nullptr;
}

std::vector<UIScrollItem*> UIScrollList::GetAllScrollWidgets() const {
    std::vector<UIScrollItem*> widgets;
    if (!ui_layout) return widgets;
    for (const Handle<RectTransform>& child : ui_layout->rectChildren)
        if (UIScrollItem* widget = WidgetOf(child)) widgets.push_back(widget);
    return widgets;
}

// The distance by which the rows behind it move when it comes or goes: 44 for a row of 40 without
// margins and spacing 4.
float UIScrollList::LengthOf(const UIScrollItem& widget) const {
    return UILayout::GetChildSizeAlongAxisWithMargins(widget.Rectangle(), _axis) + ui_layout->spacing;
}

void UIScrollList::ShowData(UIScrollItem& widget, const Ref<IScrollItemData>& data) {
    widget.index = _data->IndexOf(data.get());
    widget.first = widget.index == 0;
    widget.last = widget.index + 1 == _data->Count();
    try {
        widget.RefreshBase(data);
    } catch (...) { // one bad row is no reason to lose the others
        Log::Write(std::current_exception(), &widget);
    }
}

// Free widgets are already under the content and come out in the order they were put in. Their
// fromPool is cleared, so Fill does not give up a frame for them. Handles whose widget is gone are
// skipped.
UIScrollItem* UIScrollList::TakeFreeWidget() {
    UIScrollItem* widget = nullptr;
    while (!widget && !_freeWidgets.empty()) {
        widget = _freeWidgets.front().Get();
        _freeWidgets.pop_front();
        if (widget) widget->fromPool = false;
    }
    if (widget) return widget;
    widget = _pool ? _pool->DequeueItem() : nullptr;
    if (!widget) throw InvalidOperationError("The list " + GetSceneObject().Path() + " has no template for its rows");
    if (!widget->GetSceneObject().ActiveSelf()) widget->GetSceneObject().SetActive(true);
    RectTransform& rectangle = widget->Rectangle();
    rectangle.SetParent(content.Get(), false);
    // Pivot and anchors are at the upper left, so a row's anchored position counts from the
    // content's start.
    rectangle.SetPivot({0, 1});
    rectangle.SetAnchorMin({0, 1});
    rectangle.SetAnchorMax({0, 1});
    return widget;
}

// Shows the data at the lower or upper bound at that end of the row. What is out of view at the other end is used anew.
UIScrollItem* UIScrollList::AddItem(bool lower) {
    const Ref<IScrollItemData> data = lower ? _data->CurrentLower() : _data->CurrentUpper();
    std::vector<UIScrollItem*>& opposite = lower ? _upper : _lower;
    // The caller has already moved the bound to the new row. With one spare per side and rows 0
    // and 1 out of view at the start, adding at the end takes row 0's widget and moves the lower
    // bound on to 1.
    const bool isRecycled = int32_t(opposite.size()) > elementOutOfScrollCount;
    UIScrollItem* widget = isRecycled ? opposite.front() : TakeFreeWidget();
    float formerLength = 0;
    if (isRecycled) {
        if (lower) {
            _data->PreviousUpper();
        } else {
            _data->NextLower();
            // Measured before ShowData, which may change the length.
            formerLength = LengthOf(*widget);
        }
    } else if (ui_layout->fitSize) {
        ui_layout->FitSize(widget->Rectangle());
    }
    ShowData(*widget, data);
    if (isRecycled) ui_layout->Remove(widget->Rectangle());
    if (lower) {
        const float length = LengthOf(*widget);
        const bool isFirst = ui_layout->rectChildren.empty();
        ui_layout->Insert(widget->Rectangle());
        // The new row pushes the others on by its length, and the content's shift takes that back.
        // The very first row has no others to hold in place.
        if (!isFirst) ChangeContent(-length);
    } else {
        ui_layout->Add(widget->Rectangle());
        if (isRecycled) ChangeContent(formerLength);
    }
    widget->SetVisible(!ChildRectInvisible(widget->Rectangle()));
    FindEdges();
    return widget;
}

void UIScrollList::FindEdges() {
    _lower.clear();
    _upper.clear();
    const auto& children = ui_layout->rectChildren;
    for (auto child = children.begin(); child != children.end() && ChildRectInvisible(**child); ++child)
        if (UIScrollItem* widget = WidgetOf(*child)) _lower.push_back(widget);
    // The view stands before all rows, or behind them.
    if (_lower.size() == children.size()) {
        // When all rows lie behind the view they are spares of the end, where the outermost is the
        // last one: hence the reversal.
        if (!_lower.empty() && IsBehindView(*children.front())) {
            std::ranges::reverse(_lower);
            _upper.swap(_lower);
        }
        return;
    }
    for (auto child = children.rbegin(); child != children.rend() && ChildRectInvisible(**child); ++child)
        if (UIScrollItem* widget = WidgetOf(*child)) _upper.push_back(widget);
}

// Moves the content against a changed start of the row, so that what stayed in it keeps its place on the screen.
void UIScrollList::ChangeContent(float delta) {
    UpdateContentPosition(delta);
    ui_layout->ArrangeChildren();
}

void UIScrollList::UpdateContentPosition(float delta) {
    const Vector2 way = OnAxis(_axis == Axis::Vertical ? delta : -delta);
    // The target moves along, so a movement in progress keeps the same way to go.
    _targetPosition -= way;
    scrollRect->UpdateContentAchoredPosition(-way);
}

Routine UIScrollList::Fill(bool jump) {
    // Without a pool no row is recycled and both ends run to the limits of the data. The sums
    // below are 64 bits wide because one more than this value would overflow 32.
    if (!usePool) elementOutOfScrollCount = std::numeric_limits<int32_t>::max();
    const int32_t spares = elementOutOfScrollCount;
    for (UIScrollItem* widget : GetAllScrollWidgets()) _freeWidgets.emplace_back(widget);
    ui_layout->rectChildren.clear();
    const bool hasFrame = visibilityRect && visibilityRect->Parent() == content->Parent();
    if (jump) content->SetAnchoredPosition(hasFrame ? visibilityRect->AnchoredPosition() : Vector2{});
    _lower.clear();
    _upper.clear();
    const auto isSlow = [this](const UIScrollItem* widget) { return widget->fromPool && !oneFramePupulating; };

    AddItem(false);
    while (int32_t(_lower.size()) < spares && _data->PreviousLower())
        if (isSlow(AddItem(true))) co_yield orvanta::Step();
    // With one spare, a start that has its spare asks for 2 rows beyond the end; at the data's
    // first row the missing one is added to that, making 3.
    const int64_t missing = std::max<int64_t>(0, int64_t(spares) - int64_t(_lower.size()));
    while ((int64_t(_upper.size()) < spares + missing + 1 || !_freeWidgets.empty() || !usePool) && _data->NextUpper())
        if (isSlow(AddItem(false))) co_yield orvanta::Step();
    // Comes before the free widgets are given back, as rows added here can still use them.
    ControlWidgetsOverLimits();
    RemoveFreeWidgets();
    CheckContentPosition();
}

void UIScrollList::ControlWidgetsOverLimits() {
    int64_t missing = int64_t(elementOutOfScrollCount) - int64_t(_upper.size());
    if (missing < 1) return;
    // Rows that the start has above its share count as well: with 2 spares wanted, none at the end
    // and 3 at the start, one more is added.
    missing -= std::max<int64_t>(0, int64_t(_lower.size()) - elementOutOfScrollCount);
    for (; missing > 0 && _data->PreviousLower(); --missing) AddItem(true);
}

void UIScrollList::KeepSpares() { // a quick finger passes several rows in one frame
    // AddItem renews both edges, so the loops see each new row. It takes a widget from the other
    // side only when that side has more than its share, so one loop does not undo the other.
    FindEdges();
    while (int32_t(_lower.size()) < elementOutOfScrollCount && _data->PreviousLower()) AddItem(true);
    while (int32_t(_upper.size()) < elementOutOfScrollCount && _data->NextUpper()) AddItem(false);
}

// ---- Without a template of its own: a column with a view that clips it

void UIScrollList::MakeDefaultParts() {
    Rectangle().SetSizeDelta({300, 220});
    scrollRect = &GetSceneObject().GetOrAddComponent<UIManagedScrollRect>();
    scrollRect->SetScrolls(Axis::Horizontal, false);
    GetSceneObject().GetOrAddComponent<RectMask>();
    Image& back = GetSceneObject().GetOrAddComponent<Image>();
    if (Sprite* field = Resources::Load<Sprite>("UI/Well")) {
        back.SetSprite(field);
        back.SetType(ImageType::Sliced);
    } else {
        back.SetColor({0, 0, 0, 0.2f});
    }
    if (!ui_layout) {
        SceneObject& object = SceneObject::Create("Content", &GetTransform());
        RectTransform& rectangle = RectTransform::AddTo(object);
        // The content spans the view's width and hangs from its upper edge, so 0 is the start that
        // AlignByTop returns to.
        rectangle.SetAnchorMin({0, 1});
        rectangle.SetAnchorMax({1, 1});
        rectangle.SetPivot({0, 1});
        rectangle.SetSizeDelta({0, 0});
        rectangle.SetAnchoredPosition({0, 0});
        ui_layout = &object.AddComponent<UILayout>();
        ui_layout->type = UILayout::LayoutType::vertical;
        ui_layout->fitSize = true;
        ui_layout->spacing = 4;
    }
    scrollRect->SetContent(&ui_layout->Rectangle());
    if (!visibilityRect) visibilityRect = &Rectangle();
    usePool = true;
}

} // namespace orvanta
