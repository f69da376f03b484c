/*
 * Declares the caravan sheet and its item card. Clicks and the end of the countdown leave through
 * static events, so a listener subscribes once for the type and not for single widgets.
 */
#pragma once

#include "ui/port/UIPortItemWidget.h"

namespace orvanta {

class UIInventoryItemAnimationController;

class UICaravanInventoryItemWidget : public UIPortItemWidget { // an inventory item that the caravan offers today
public:
    ~UICaravanInventoryItemWidget() override;
    // Shared by the cards of this type; the argument tells which one was clicked.
    inline static Event<UICaravanInventoryItemWidget&> OnClickedEvent;
    Handle<ZoText> YouHaveCounter;
    // May be missing: the two animation methods check it before use.
    Handle<UIInventoryItemAnimationController> InventoryItemAnimationController;

    void Refresh(const Ref<IScrollItemData>& item) override;
    void PlayClaimAnimation(Callback<void()> completed);
    void RememberParentForAnimation(); // The animation then lies above the whole window.

private:
    void Clicked() override { OnClickedEvent(*this); }
    void ControlLocked(const InventoryHelper::InventoryItem& item);
    static std::string GetItemsCount(int32_t count);
    static int32_t GetInventoryItemsRandomCount(int32_t code);
    BOOST_DESCRIBE_CLASS(UICaravanInventoryItemWidget, (UIPortItemWidget),
                         (YouHaveCounter, InventoryItemAnimationController), (), ())
};

class UICaravanContentWidget : public UIPortContentWidget { // the caravan, or the wish to build the port
public:
    ~UICaravanContentWidget() override;
    inline static Event<> OnNextCaravanTimeBecameInThePastEvent;
    // Refresh activates exactly one of the two, depending on whether the port is built.
    Handle<SceneObject> HasOrvantaPortLayout, NoOrvantaPortLayout;
    Handle<ZoText> BuildOrvantaPortLabel;
    Handle<ZO_Btn> BuildOrvantaPort;

    void OnEnable() override;
    // The items are ignored while the port is not built.
    void Refresh(const InventoryHelper::Items& items);

private:
    // Turns the hook of the base sheet into the static event, which the port form passes on as its
    // own action.
    void TimeHasCome() override { OnNextCaravanTimeBecameInThePastEvent(); }
    BOOST_DESCRIBE_CLASS(UICaravanContentWidget, (UIPortContentWidget),
                         (HasOrvantaPortLayout, NoOrvantaPortLayout, BuildOrvantaPortLabel, BuildOrvantaPort), (), ())
};

} // namespace orvanta
