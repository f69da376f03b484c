/*
 * Two parts of a debug menu: a form that shows one section, and the scroll item for a row. The
 * form leaves navigation to others: its back, root and close handlers just raise the matching
 * UIAction, and whoever listens does the moving. In the row, a button press goes straight to
 * InvokeCallback, while the switch handler takes the new state.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class DebugItem;
class InputProxy;
class Toggle;
class UIScrollList;
class ZoText;

class UIDebugItemWidget : public UIScrollItem { // a row of the debug menu: a button, a switch, or a button with a text
public:
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnToggle(bool isOn);
    void OnButton() { InvokeCallback(); }

private:
    void InvokeCallback();

    Handle<Toggle> toggle;
    Handle<SceneObject> button;
    Handle<ZoText> label, desc;
    Handle<InputProxy> inputField;
    Ref<DebugItem> _data;
    bool _refresh = false; // the row itself sets its switch, not the tester
    BOOST_DESCRIBE_CLASS(UIDebugItemWidget, (UIScrollItem), (OnToggle, OnButton), (),
                         (toggle, button, label, desc, inputField))
};

class UIFormDebugPanel : public UIForm { // one section of the debug menu
public:
    UIAction<> CloseEvent, BackEvent, RootEvent, OnSearchChangeEvent;
    Handle<UIScrollList> scroll;
    Handle<ZoText> title;
    Handle<SceneObject> backButton, rootButton;
    Handle<InputProxy> input;

    void OnEnable() override;
    // The optional lets a caller pass no list at all, which is a different value from an empty
    // list.
    void RefreshScroll(std::optional<ScrollItems> items);
    void ShowButtons() { ShowButtons(true); }
    // Both argument-free overloads forward to the private one with a flag.
    void HideButtons() { ShowButtons(false); }

    void OnBack() { InvokeUIAction(BackEvent); }
    void OnRoot() { InvokeUIAction(RootEvent); }
    void OnClose() { InvokeUIAction(CloseEvent); }
    // Raises the same event as OnClose, so a listener cannot tell the two apart.
    void CloseForm() { InvokeUIAction(CloseEvent); }
    void OnTextChanged(const std::string& text);

protected:
    void AfterFormOpened() override;
    void AfterFormClosed() override;

private:
    void ShowButtons(bool show);
    BOOST_DESCRIBE_CLASS(UIFormDebugPanel, (UIForm),
                         (scroll, title, backButton, rootButton, input, OnBack, OnRoot, OnClose, CloseForm,
                          OnTextChanged),
                         (), ())
};

} // namespace orvanta
