/*
 * Declares the data, the nested widgets and the form with which a player picks a card fragment to
 * ask for. One data object carries the whole list to the deck widget, which has a prefab for
 * lines, and each line has a prefab for tiles. A clicked tile passes itself to a shared event, and
 * the form forwards a pointer to it, so listeners read what they need from the live widget.
 */
#pragma once

#include "features/skins/SkinsHelper.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

class CanvasGroup;
class UIDeck;
class UISegmentedCardWidget;
class UISelectableItem;
class ZoFontStyle;
class ZoText;

class DonateRequestCardFragmentsData : public RefCounted, public IScrollItemData {
public:
    using Fragments = std::vector<SkinsHelper::FragmentData>;
    explicit DonateRequestCardFragmentsData(Fragments fragments) : FragmentsData(std::move(fragments)) {}
    std::string Name() const override { return {}; }
    // Const, so new contents need a new data object rather than a change to this one.
    const Fragments FragmentsData;
};

class UIDonateRequestCardFragmentWidget : public UIScrollItem { // a fragment that can be asked for
public:
    ~UIDonateRequestCardFragmentWidget() override;
    // One event serves all tiles: a listener subscribes once and learns from the argument which
    // tile was clicked.
    static inline Event<UIDonateRequestCardFragmentWidget&> OnClickedEvent;

    Handle<SceneObject> IconContainer, RequestButtonBorder;
    Handle<UISegmentedCardWidget> Icon;
    Handle<CanvasGroup> GlobalCanvasGroup;
    float LockedAlphaValue = 0.5f;
    Handle<UISelectableItem> RequestButton;
    Handle<ZoText> Counter, Name;
    Handle<ZoFontStyle> NormalStyle, CanUpgradeStyle;

    using UIScrollItem::Refresh;
    // This overload would hide the base's Refresh if the using-declaration above didn't bring it
    // back into scope.
    void Refresh(const SkinsHelper::FragmentData& fragment);
    // Stays 0 until the first Refresh with a fragment.
    int32_t Code() const { return _code; }
    void ItemClicked() { OnClickedEvent(*this); }

private:
    int32_t _code = 0;
    BOOST_DESCRIBE_CLASS(UIDonateRequestCardFragmentWidget, (UIScrollItem),
                         (IconContainer, RequestButtonBorder, Icon, GlobalCanvasGroup, LockedAlphaValue, RequestButton,
                          Counter, Name, NormalStyle, CanUpgradeStyle, ItemClicked),
                         (), ())
};

// Derives from UIBase and not from UIScrollItem, because it is filled with a plain vector by its
// deck and isn't given scroll data.
class UIDonateRequestFragmentsLine : public UIBase { // the fragments of one card
public:
    Handle<UIDonateRequestCardFragmentWidget> Prefab;
    void Refresh(const DonateRequestCardFragmentsData::Fragments& line);
    BOOST_DESCRIBE_CLASS(UIDonateRequestFragmentsLine, (UIBase), (Prefab), (), ())
};

class UIDonateRequestCardFragmentsDeckWidget : public UIScrollItem {
public:
    Handle<UIDonateRequestFragmentsLine> LinePrefab;
    void RefreshBase(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIDonateRequestCardFragmentsDeckWidget, (UIScrollItem), (LinePrefab), (), ())
};

// Adds no behaviour, but is a type of its own that can be registered. Its clicks use the inherited
// OnClickedEvent, to which the form subscribes.
class UIDonateSkinnableItemWidget : public UISkinnableItemWidget {
    BOOST_DESCRIBE_CLASS(UIDonateSkinnableItemWidget, (UISkinnableItemWidget), (), (), ())
};

class UIFormRequestCardFragments : public UIForm { // all fragments that the player has found
public:
    ~UIFormRequestCardFragments() override;
    void OnEnable() override;
    void OnRemoved() override;

    UIAction<> OnCloseClickedEvent;
    UIAction<UISkinnableItemWidget*> OnDonateRequestCardClickedEvent;
    UIAction<UIDonateRequestCardFragmentWidget*> OnDonateRequestCardFragmentClickedEvent;

    void Refresh(DonateRequestCardFragmentsData::Fragments fragmentsData);

    Handle<ZoText> TitleText;
    Handle<UIDeck> Deck;

    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }

private:
    void Listen(bool listen);
    // The event gives a reference and the action carries a pointer, so the pointer is not null
    // when it is sent.
    void OnCardClicked(UISkinnableItemWidget& card) { InvokeUIAction(OnDonateRequestCardClickedEvent, &card); }
    void OnFragmentClicked(UIDonateRequestCardFragmentWidget& tile) {
        InvokeUIAction(OnDonateRequestCardFragmentClickedEvent, &tile);
    }

    // Changed only by Listen, and must match whether the handlers are really connected.
    bool _subscribeToEvents = false;
    BOOST_DESCRIBE_CLASS(UIFormRequestCardFragments, (UIForm), (TitleText, Deck, CloseClicked), (), ())
};

} // namespace orvanta
