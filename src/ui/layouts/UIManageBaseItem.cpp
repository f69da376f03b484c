/*
 * Draws one saved base layout as a tile with preview, selection frame, title, lock and copy arrow.
 * Tiles do not know each other: they share a static mode and static events, so a newly selected
 * tile tells the rest, and a change of mode reaches every subscribed tile. A form fills a tile
 * with ShowLayout, looks at ReloadScreenshot, and passes the bytes of the picture to LoadTexture.
 * Handles to the parts are tested before use, so a tile may lack some of them.
 */
#include "ui/layouts/UIManageBaseItem.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormManageBaseConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadWarState.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIManageBaseItem> registered;

namespace {

// An empty handle is as unusable as a disabled animator; callers then skip the animation, while
// the state behind it is still set.
bool IsUsable(const Handle<Animator>& animator) {
    return animator && animator->IsActiveAndEnabled();
}

void SetShown(const Component* part, bool shown) {
    if (part) part->GetSceneObject().SetActive(shown);
}

} // namespace

UIManageBaseItem::UIManageBaseItem() = default;
UIManageBaseItem::~UIManageBaseItem() = default;

void UIManageBaseItem::SetCurrentMode(Mode mode) {
    // Raising the event for an unchanged mode would trigger the arrow animations of all tiles
    // again.
    if (mode == _currentMode) return;
    _currentMode = mode;
    OnModeChanged();
}

void UIManageBaseItem::Subscribe() {
    // The old flag comes back from exchange, so repeated calls add nothing until Unsubscribe.
    // OnCreate and each SetSelected come here; without the flag a tile would hear one event
    // several times.
    if (std::exchange(_subscribedToSelected, true)) return;
    OnSelected.Add(this, &UIManageBaseItem::OnSelectedHandler);
    OnModeChanged.Add(this, &UIManageBaseItem::OnModeChangedHandler);
    OnRememberIdleStateAnimationTime.Add(this, &UIManageBaseItem::RememberIdleTime);
}

void UIManageBaseItem::Unsubscribe() {
    _subscribedToSelected = false;
    OnSelected.Remove(this, &UIManageBaseItem::OnSelectedHandler);
    OnModeChanged.Remove(this, &UIManageBaseItem::OnModeChangedHandler);
    OnRememberIdleStateAnimationTime.Remove(this, &UIManageBaseItem::RememberIdleTime);
}

void UIManageBaseItem::OnCreate() {
    Subscribe();
}

void UIManageBaseItem::OnEnable() {
    // The remembered state is entered at normalized time 1, its end, so a tile that is shown again
    // does not replay its selection.
    if (_selectionAnimatorStateForResore && IsUsable(SelectionAnimator))
        SelectionAnimator->Play(*_selectionAnimatorStateForResore, 1);
    else
        ControlSelectionAnimation(true);
    if (_currentMode == Mode::Copy) ManageArrow(true);
    if (BaseImage && (_noImage || !BaseImage->GetTexture())) BaseImage->SetTexture(EmptyLayoutIcon);
}

void UIManageBaseItem::OnDisable() {
    if (Arrow) Arrow->SetActive(false);
    if (SelectionAnimator && SelectionAnimator->Enabled()) {
        // An id of 0 counts as no state and leaves the one remembered earlier.
        if (const int32_t state = SelectionAnimator->State().Id) _selectionAnimatorStateForResore = state;
    }
}

void UIManageBaseItem::OnRemoved() {
    // The events are static and outlive the tile, so its handlers have to go with it.
    Unsubscribe();
    DestroyScreenshotTexure();
}

void UIManageBaseItem::SetSelected(bool selected) {
    Subscribe();
    // This must be worked out before _selected changes. Selecting a tile twice raises OnSelected
    // once, and deselecting never raises it, which keeps OnSelectedHandler from starting a chain
    // of events.
    const bool isNew = selected && !Selected();
    _selected = selected;
    OnModeChangedHandler();
    if (isNew) OnSelected(*this);
    ControlSelectionAnimation(false);
}

void UIManageBaseItem::SetSelectedProperty(bool selected) {
    _selected = selected;
    ControlSelectionAnimation(true);
}

void UIManageBaseItem::OnSelectedHandler(UIManageBaseItem& sender) {
    // The sender hears its own event and must skip it. Tiles of the other sheet keep their
    // selection.
    if (&sender != this && sender.MilitaryLayoutItem == MilitaryLayoutItem) SetSelected(false);
}

void UIManageBaseItem::ControlSelectionAnimation(bool immediately) {
    // Until a selection has been set, _selected is empty and the animator is left as it is.
    if (!_selected || !IsUsable(SelectionAnimator)) return;
    if (immediately)
        SelectionAnimator->Play(*_selected ? "SelectImmediately" : "NormalImmediately");
    else
        SelectionAnimator->SetTrigger(*_selected ? "Select" : "Normal");
}

void UIManageBaseItem::OnModeChangedHandler() {
    ManageArrow(false);
    if (_currentMode == Mode::Normal) _copyFromItem = false;
    UpdateSelectionVisualStyle();
}

void UIManageBaseItem::SetCopyFromItem(bool copyFrom) {
    // The arrow is not touched here, so mark the source before switching to copy mode, or it will
    // already have shown its arrow. A SetSelected in normal mode in between clears the mark.
    _copyFromItem = copyFrom;
    UpdateSelectionVisualStyle();
}

void UIManageBaseItem::UpdateSelectionVisualStyle() {
    const Color& own =
        _itemLayoutState == LayoutState::Active ? SelectedActiveLayoutColor : SelectedUnactiveLayoutColor;
    if (Selection) Selection->SetColor(IsCopySource() ? CopyModeSelectedColor : own);
    UpdateTitleLabel();
}

void UIManageBaseItem::UpdateTitleLabel() {
    if (!TitleLabel) return;
    using namespace GlobalConstants;
    // Being the copy source wins over being active: an active source gets the copy title and its
    // font. A tile that is neither has its label hidden.
    const bool isActive = _itemLayoutState == LayoutState::Active, isSource = IsCopySource();
    TitleLabel->SetZoFontStyle(isSource ? CopyModeTitleFontStyle : NormalTitleFontStyle);
    std::string title;
    if (isSource)
        title = FormManageBaseConstants::CopyBaseLabel;
    else if (isActive)
        title = MilitaryLayoutItem ? FormManageBaseConstants::YourCurrentWarBaseLabel
                                   : FormManageBaseConstants::YourCurrentBaseLabel;
    TitleLabel->SetText(title);
    SetShown(TitleLabel.Get(), isActive || isSource);
}

void UIManageBaseItem::ManageArrow(bool immediately) {
    if (_currentMode == Mode::Copy && !_copyFromItem)
        ShowArrow(immediately);
    else
        HideArrow();
}

void UIManageBaseItem::ShowArrow(bool immediately) {
    // The arrow comes first, because an animator on an inactive object would not be usable.
    if (Arrow) Arrow->SetActive(true);
    if (!IsUsable(ArrowAnimator)) return;
    // Starting the idle animation at the shared time puts an arrow that appears later in step with
    // the others.
    if (immediately && _naTime)
        ArrowAnimator->Play("Idle", *_naTime);
    else
        ArrowAnimator->SetTrigger(immediately ? "ShowImmediately" : "Show");
}

void UIManageBaseItem::HideArrow() {
    // The arrow object itself stays active here; OnDisable is what switches it off.
    if (IsUsable(ArrowAnimator)) ArrowAnimator->SetTrigger("Hide");
}

void UIManageBaseItem::RememberIdleTime() {
    if (!ArrowAnimator) return;
    const CurrentAnimatorState state = ArrowAnimator->State();
    // The time is shared by all tiles: the last one found idle sets it, and if none is idle the
    // old time stays.
    if (state.Is("Idle")) _naTime = state.NormalizedTime;
}

bool UIManageBaseItem::IsGrey() const { // the base of a running war cannot be changed
    if (!MilitaryLayoutItem || _itemLayoutState != LayoutState::Active) return false;
    LibModel& model = *StaticDependenciesHolder::LibModel;
    return model.GetWarState() == SquadWarState::active && model.CanEditWarBase();
}

void UIManageBaseItem::SetItemLayoutState(LayoutState state) {
    _itemLayoutState = state;
    SetShown(LockedImage.Get(), state == LayoutState::NotFinishedOrOld);
    RefreshCenterLabel(false);
    UpdateSelectionVisualStyle();
    if (BaseImage) UIExtentions::SetGrayScale(BaseImage.Get(), IsGrey());
}

void UIManageBaseItem::SetNoImage(bool noImage) {
    _noImage = noImage;
    if (noImage) {
        DestroyScreenshotTexure();
        if (BaseImage) BaseImage->SetTexture(EmptyLayoutIcon);
    }
    RefreshCenterLabel(false);
}

void UIManageBaseItem::ShowLayout(int32_t index, LayoutState state, const std::string& screenshot, bool isFormCopying) {
    SetItemLayoutState(state);
    LayoutIndex = index;
    // The mask drops the sign bit, so a real hash lies between 0 and 0x7fffffff and cannot be
    // mistaken for -1. For example, 0xffffffff becomes 0x7fffffff.
    const int32_t hash = screenshot.empty() ? -1 : int32_t(std::hash<std::string>()(screenshot) & 0x7fffffff);
    SetNoImage(hash == -1);
    ReloadScreenshot = !isFormCopying && state != LayoutState::Empty && hash != ScreenshotHash;
    ScreenshotHash = hash;
    RefreshCenterLabel(ReloadScreenshot);
}

void UIManageBaseItem::RefreshCenterLabel(bool showLoadingIfNotActive) {
    const bool isEmpty = _itemLayoutState == LayoutState::Empty;
    // An empty slot or one without a picture has nothing to wait for, so its own label wins over
    // the loading text.
    if (!isEmpty && !_noImage && showLoadingIfNotActive) return ShowLoadingText();
    SetShown(CenterLabelPanel.Get(), isEmpty || _noImage);
    if (!CenterLabel) return;
    using namespace GlobalConstants;
    std::string label;
    if (isEmpty)
        label = FormManageBaseConstants::EmptyLabel;
    else if (_noImage)
        label = FormManageBaseConstants::NoLayoutImageLabel;
    CenterLabel->SetText(label);
}

void UIManageBaseItem::ShowLoadingText() {
    SetShown(CenterLabelPanel.Get(), true);
    if (CenterLabel) CenterLabel->SetText(GlobalConstants::DialogStrings::Loading);
}

void UIManageBaseItem::LoadTexture(BytesView data) {
    // This takes the loading text away even when no data came; the texture shown before then
    // stays.
    SetShown(CenterLabelPanel.Get(), _itemLayoutState == LayoutState::Empty);
    if (data.empty() || !BaseImage) return;
    DestroyScreenshotTexure();
    const Rect area = BaseImage->Rectangle().LocalRect();
    // A rectangle without size, as before the first layout pass, still gives a texture of 1 by 1.
    _texure = Texture2D::Make(std::max(1, Maths::ToInt(area.width)), std::max(1, Maths::ToInt(area.height)));
    _texure->LoadImage(data);
    BaseImage->SetTexture(_texure);
}

void UIManageBaseItem::DestroyScreenshotTexure() {
    // This destroys the decoded preview alone; EmptyLayoutIcon is a separate handle and survives.
    DestroyObject(_texure);
    _texure = {};
}

} // namespace orvanta
