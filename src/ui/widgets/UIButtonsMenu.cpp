/*
 * Fills a column of ready-made buttons with texts, places it beside a target and shows or hides
 * it. A set-up first goes through Fill, which gathers the children once, resets them and assigns
 * the texts; placement comes after it, because it measures the filled entries. On the way the menu
 * moves under the target, perhaps under the list, and at last under the form if there is one.
 * Hiding drops the target and the list of entries, so a hidden menu needs a new set-up before the
 * next Show.
 */
#include "ui/widgets/UIButtonsMenu.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIForm.h"
#include "ui/motion/ItemsAnimator.h"
#include "ui/scroll/UIManagedScrollRect.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/widgets/ButtonsSetup.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

static const Registered<UIMenuButton> menuButton;
static const Registered<UIButtonsMenu> registered;

using Mode = UIButtonsMenu::VerticalAlingmentMode;

static Rect AreaOf(const Handle<UIMenuButton>& entry) {
    return RectTransform::Of(&entry->GetTransform())->LocalRect();
}

// World heights of the lower and the upper edge; GetWorldCorners starts at the bottom left and
// goes on to the top left.
static std::pair<float, float> BottomAndTop(const RectTransform& rectangle) {
    std::array<Vector3, 4> corners;
    rectangle.GetWorldCorners(corners);
    return {corners[0].y, corners[1].y};
}

UIButtonsMenu::UIButtonsMenu() = default;
UIButtonsMenu::~UIButtonsMenu() = default;

void UIButtonsMenu::Initialize() {
    // A second walk would miss icons, because ApplySetup moves them from the menu to an entry.
    if (std::exchange(_inititialized, true)) return;
    _menuAnimator = GetComponent<ItemsAnimator>();
    for (int32_t i = 0; i < GetTransform().ChildCount(); ++i) {
        const Transform& child = GetTransform().Child(i);
        // The order of the checks matters: an entry that also has a ZO_Btn or an Image must count
        // as an entry, and a button with an Image as a button.
        if (auto* entry = child.GetComponent<UIMenuButton>())
            _menuButtons.emplace_back(entry);
        else if (auto* button = child.GetComponent<ZO_Btn>())
            _buttons.emplace_back(button);
        else if (auto* icon = child.GetComponent<Image>())
            _icons.emplace_back(icon);
    }
}

// ---- Set-up

void UIButtonsMenu::SetupButtonsWithAutoAlignment(RectTransform* item, UIScrollList* scroll, const Texts& content,
                                                  bool pinToEdges) {
    SetupButtonsWithAutoAlignmentCustomButtonsSetup(item, scroll, {}, pinToEdges, content);
}

void UIButtonsMenu::SetupButtonsWithAutoAlignmentCustomButtonsSetup(RectTransform* item, UIScrollList* scroll,
                                                                    const ButtonsSetup& customButtonsSetup,
                                                                    bool pinToEdges, const Texts& content) {
    if (Fill(item, content, customButtonsSetup)) Place(scroll, {.PinToEdges = pinToEdges});
}

void UIButtonsMenu::SetupButtons(Mode alignment, RectTransform* item, UIScrollList* scroll, const Texts& content) {
    SetupButtonsCustomButtonsSetup(alignment, item, scroll, {}, /*pinToEdges=*/false, content);
}

void UIButtonsMenu::SetupButtonsCustomButtonsSetup(Mode alignment, RectTransform* item, UIScrollList* scroll,
                                                   const ButtonsSetup& customButtonsSetup, bool pinToEdges,
                                                   const Texts& content) {
    if (Fill(item, content, customButtonsSetup)) Place(scroll, {.Alignment = alignment, .PinToEdges = pinToEdges});
}

void UIButtonsMenu::SetupButtonsWidgetCustomCenter(RectTransform* item, UIScrollList* scroll,
                                                   std::optional<Vector2> offset, bool pinToEdges, Mode alignment,
                                                   const Texts& content) {
    if (Fill(item, content, {})) Place(scroll, {alignment, offset.value_or(Vector2()), pinToEdges});
}

void UIButtonsMenu::SetupButtonsWithoutAutoAlignment(RectTransform* item, const Texts& content,
                                                     const ButtonsSetup& customButtonsSetup, Mode alignment) {
    if (!Fill(item, content, customButtonsSetup)) return;
    PlaceBesideTarget(alignment, {});
    StandInFront();
}

void UIButtonsMenu::AddContentToButtons(const Texts& content,
                                        const std::map<std::string, std::string>& customIconsSetup) {
    // The target and the place stay as they are. Initialize must have run before, or there are no
    // entries to fill.
    ButtonsSetup setups;
    for (const auto& [text, icon] : customIconsSetup) setups[text].IconContentStringKey = icon;
    AddEntries(content, setups);
}

bool UIButtonsMenu::Fill(RectTransform* item, const Texts& content, const ButtonsSetup& setups) {
    // The children must be known before Clear can reset them.
    Initialize();
    _target = item;
    Clear(/*clearContentString=*/true);
    AddEntries(content, setups);
    // Placement may run only on true, since it dereferences the target and takes the first and the
    // last entry.
    return item && !_activeButtonsContent.empty();
}

void UIButtonsMenu::AddEntries(const Texts& content, const ButtonsSetup& setups) {
    _activeButtonsContent.clear();
    // The shorter list decides: with three entries and four texts, the fourth text is left out.
    for (size_t i = 0; i < _menuButtons.size() && i < content.size(); ++i) {
        ZO_Btn& button = *_menuButtons[i]->Button;
        button.ContentString = content[i];
        button.SetText(content[i]);
        _menuButtons[i]->GetSceneObject().SetActive(true);
        if (const auto setup = setups.find(content[i]); setup != setups.end()) ApplySetup(button, setup->second);
        _activeButtonsContent.push_back(_menuButtons[i]);
    }
}

void UIButtonsMenu::ApplySetup(ZO_Btn& button, const ButtonSetupInfo& setup) {
    // The first entry that brings an identifier sets it for the whole menu, until Clear.
    if (_replayIdend.empty()) _replayIdend = setup.ReplayIdent;
    if (setup.Selected && SelecteButtonStyle) button.SetStyle(SelecteButtonStyle);
    UIExtentions::SetGrayScale(&button, setup.Gray);
    // The icon is moved, not copied, so when two entries name the same one, the later entry has
    // it. An unknown name moves nothing.
    const auto icon =
        std::ranges::find(_icons, setup.IconContentStringKey, [](const auto& each) { return each->Name(); });
    if (icon == _icons.end()) return;
    (*icon)->GetTransform().SetParent(&button.GetTransform(), /*keepWorld=*/false);
    (*icon)->GetSceneObject().SetActive(true);
}

// ---- Placement

bool UIButtonsMenu::InsideBounds(float selectedWidgetY, float menuHalfHeight, float scrollUpY, float scrollBottomY) {
    return scrollUpY >= selectedWidgetY + menuHalfHeight && scrollBottomY <= selectedWidgetY - menuHalfHeight;
}

// In a list from 0 to 100, a menu with a half height of 20 is centred on a row at 50. At 90 it
// would pass the top, but there is room below, so it gets Bottom; at 10 it gets Top. A menu too
// high for both sides gets Top as well.
Mode UIButtonsMenu::GetAlignment(float selectedWidgetY, float menuHalfHeight, float scrollUpY, float scrollBottomY) {
    if (InsideBounds(selectedWidgetY, menuHalfHeight, scrollUpY, scrollBottomY)) return Mode::Center;
    return scrollBottomY < selectedWidgetY - menuHalfHeight ? Mode::Bottom : Mode::Top;
}

Mode UIButtonsMenu::AlignmentIn(const UIScrollList& scroll, float worldY) const {
    const RectTransform& area = scroll.scrollRect ? scroll.scrollRect->Rectangle() : scroll.Rectangle();
    const auto [bottom, top] = BottomAndTop(area);
    // MenuSize is in local units and the edges are in world units, hence the scale.
    return GetAlignment(worldY, MenuSize().y / 2 * area.WorldScale().y, top, bottom);
}

// Adds up the active entries instead of reading the menu's own rectangle. Three entries of 40 with
// a spacing of 5 and a vertical padding of 10 in total give 140. There must be at least one entry,
// as size() - 1 is unsigned and would wrap round.
Vector2 UIButtonsMenu::MenuSize() const {
    Vector2 size{0, Spacing() * float(_activeButtonsContent.size() - 1) + GetPadding().Vertical()};
    for (const Handle<UIMenuButton>& entry : _activeButtonsContent)
        size = {std::max(size.x, AreaOf(entry).width), size.y + AreaOf(entry).height};
    return size;
}

void UIButtonsMenu::Place(UIScrollList* scroll, const Placement& placement) {
    const auto [bottom, top] = BottomAndTop(*_target);
    // A given alignment wins; otherwise the middle of the target decides, and without a list the
    // menu is centred.
    const Mode alignment =
        placement.Alignment.value_or(scroll ? AlignmentIn(*scroll, (bottom + top) / 2) : Mode::Center);
    PlaceBesideTarget(alignment, placement.Offset);
    // A given alignment was not checked against the list, so the menu's new place is tested here.
    // Center then means that it fits, and PinToEdge leaves it at its height.
    if (scroll && placement.PinToEdges)
        PinToEdge(*scroll, placement.Alignment ? AlignmentIn(*scroll, GetTransform().Position().y) : alignment);
    StandInFront();
}

void UIButtonsMenu::StandInFront() { // Under the form, no list clips or covers the menu, nor recycles it with a row.
    if (const auto* form = GetSceneObject().GetComponentAbove<UIForm>())
        GetTransform().SetParent(&form->GetTransform(), /*keepWorld=*/true);
    // A change of parent can alter the local scale, so it is reset before StayWithinHeight
    // measures the menu in world units.
    GetTransform().SetLocalScale({1, 1, 1});
    StayWithinHeight();
}

void UIButtonsMenu::StayWithinHeight() { // A menu may be higher than its list.
    const auto* canvas = GetSceneObject().GetComponentAbove<Canvas>();
    if (!canvas) return;
    const auto [bottom, top] = BottomAndTop(*canvas->GetSceneObject().GetComponent<RectTransform>());
    const float half = MenuSize().y / 2 * Rectangle().WorldScale().y;
    Vector3 place = GetTransform().Position();
    // On a canvas from 0 to 100, a menu with a half height of 20 at 95 comes down to 80. The lower
    // limit is applied last, so a menu higher than the canvas keeps its bottom edge on it and
    // passes the top.
    place.y = std::max(std::min(place.y, top - half), bottom + half);
    GetTransform().SetPosition(place);
}

void UIButtonsMenu::PlaceBesideTarget(Mode alignment, Vector2 offset) {
    const Vector2 half = MenuSize() / 2;
    Vector2 place{AlignmentOf(Axis::Horizontal) == 0 ? half.x + GetPadding().Left : -half.x - GetPadding().Right, 0};
    // The entry nearest to the row stays level with it. With three entries of 40 and no spacing or
    // padding, the half height is 60, so Top moves the centre up by 60 - 20 = 40 and the last
    // entry lies beside the row; Bottom does the same downwards with the first.
    if (alignment == Mode::Top) place.y = half.y - AreaOf(_activeButtonsContent.back()).height / 2;
    if (alignment == Mode::Bottom) place.y = AreaOf(_activeButtonsContent.front()).height / 2 - half.y;
    // The target becomes the parent first, because the anchored position counts from it.
    GetTransform().SetParent(_target.Get(), /*keepWorld=*/true);
    Rectangle().SetAnchoredPosition(place + offset);
    StayOnScreen();
}

void UIButtonsMenu::StayOnScreen() { // A menu that would leave it goes to the target's other side.
    const auto* canvas = GetSceneObject().GetComponentAbove<Canvas>();
    if (!canvas) return;
    std::array<Vector3, 4> screen{}, menu{};
    canvas->GetSceneObject().GetComponent<RectTransform>()->GetWorldCorners(screen);
    // The menu must already stand at its new place, since these corners decide whether it changes
    // sides.
    Rectangle().GetWorldCorners(menu);
    const Vector2 place = Rectangle().AnchoredPosition();
    if (menu[2].x > screen[2].x || menu[0].x < screen[0].x) Rectangle().SetAnchoredPosition({-place.x, place.y});
}

void UIButtonsMenu::PinToEdge(const UIScrollList& scroll, Mode alignment) {
    RectTransform& list = scroll.Rectangle();
    GetTransform().SetParent(&list, /*keepWorld=*/true);
    if (alignment == Mode::Center) return;
    // At this distance between the centres the edges meet: a list of 400 and a menu of 140 give
    // 130. Bottom is chosen for a row near the top, so it goes up against the upper edge, and Top
    // goes down against the lower one.
    const float room = (list.LocalRect().height - MenuSize().y) / 2;
    Rectangle().SetAnchoredPosition({Rectangle().AnchoredPosition().x, alignment == Mode::Bottom ? room : -room});
}

// ---- Showing and hiding

void UIButtonsMenu::Show() {
    if (!_inititialized) return;
    // A closing animation may still run, and must not go on under the reopened menu.
    if (_menuAnimator) _menuAnimator->Stop();
    GetSceneObject().SetActive(true);
    _justShown = true;
    _lastShown = this;
    if (_target && _menuAnimator) _menuAnimator->ShowOrHide(/*show=*/true);
}

bool UIButtonsMenu::HideOpenOne() {
    // All menus share _lastShown, so this reaches the menu that was shown last and no other.
    if (!_lastShown || !_lastShown->Shown()) return false;
    _lastShown->Hide(/*animation=*/true);
    return true;
}

void UIButtonsMenu::Hide(bool animation) {
    if (!_menuAnimator || !animation) return HideContent();
    // While an animation runs, the call does nothing, so a second closing is not started over the
    // first. The entries stay filled until the closing ends and calls HideContent.
    if (!_menuAnimator->Running()) _menuAnimator->ShowOrHide(/*show=*/false, {this, &UIButtonsMenu::HideContent});
}

void UIButtonsMenu::HideContent() {
    if (!_inititialized) return;
    if (_menuAnimator) _menuAnimator->Stop();
    _activeButtonsContent.clear();
    GetSceneObject().SetActive(false);
    _target = nullptr;
    // The content strings are kept, so a form that handles the click after the menu has closed can
    // still read the choice.
    ResetButtons(/*clearContentString=*/false);
}

void UIButtonsMenu::OnLateFrame() {
    if (std::exchange(_justShown, false)) return; // The tap that has opened it is still there.
    if (closeOnAnyTouch && IsTouched(hideOnlyIfTouchIsOutside ? &Rectangle() : nullptr)) Hide(/*animation=*/true);
}

void UIButtonsMenu::Clear(bool clearContentString) {
    _replayIdend.clear();
    ResetButtons(clearContentString);
    // ResetButtons does not touch the icons, which may still sit under the entries of the last
    // set-up.
    for (const Handle<Image>& icon : _icons) icon->GetSceneObject().SetActive(false);
}

void UIButtonsMenu::ResetButtons(bool clearContentString) {
    const auto reset = [&](ZO_Btn& button, SceneObject& object) {
        if (clearContentString) button.ContentString.clear();
        button.SetText("");
        button.SetInteractable(true);
        UIExtentions::SetGrayScale(&button, false);
        object.SetActive(false);
    };
    for (const Handle<UIMenuButton>& entry : _menuButtons) {
        // An entry that was selected in the last set-up may still wear the other style.
        if (DefaultButtonStyle) entry->Button->SetStyle(DefaultButtonStyle);
        reset(*entry->Button, entry->GetSceneObject());
    }
    for (const Handle<ZO_Btn>& button : _buttons) reset(*button, button->GetSceneObject());
}

RectTransform* UIButtonsMenu::Target() const {
    return _target.Get();
}

bool UIButtonsMenu::Shown() const {
    // The buttons decide, not the menu's own object: an active menu without an active button does
    // not count as shown.
    const auto isShown = [](const auto& each) { return each->IsActiveAndEnabled(); };
    return std::ranges::any_of(_menuButtons, isShown) || std::ranges::any_of(_buttons, isShown);
}

bool UIButtonsMenu::IsGone() const {
    return !Shown() && Input::Touches().empty() && !Input::AnyKey();
}

ZO_Btn* UIButtonsMenu::GetButtonFormPool() const {
    // An empty ContentString marks a free button. Nothing is reserved here, so the next call
    // returns the same one until the caller fills it.
    const auto found = std::ranges::find_if(_buttons, [](const auto& each) { return each->ContentString.empty(); });
    return found == _buttons.end() ? nullptr : found->Get();
}

UIMenuButton* UIButtonsMenu::GetMenuButtonFormPool() const {
    const auto found =
        std::ranges::find_if(_menuButtons, [](const auto& each) { return each->Button->ContentString.empty(); });
    return found == _menuButtons.end() ? nullptr : found->Get();
}

} // namespace orvanta
