/*
 * Declares a form that turns clicks into events and leaves what follows, such as closing, to its
 * listeners. The handles and click methods are listed for Boost.Describe, so renaming one changes
 * the name that reflection sees.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class UIResourcesInfoPanel;
class UIScrollList;
class ZoText;

class UIFormSelectReward : public UIForm { // The player takes one of several rewards.
public:
    ~UIFormSelectReward() override;
    void OnDisable() override;

    UIAction<> OnCloseEvent, BackClickedEvent;
    UIAction<> GetRewardItemClickedEvent; // with the chosen SelectRewardItemData

    Handle<UIResourcesInfoPanel> ResourcesPanel;
    Handle<UIScrollList> RewardScroll;
    Handle<ZoText> LoadingMessageTextSprite;

    void UpdateResourcesInfoPanel();
    // Takes the list by value because it is moved on into the scroll. An empty list clears the
    // scroll at once.
    void UpdateRewardScroll(ScrollItems rewards);

    void GetRewardItemClicked(Component* sender);
    void BackButtonClicked() { InvokeUIAction(BackClickedEvent); }
    void CloseButtonClicked() { InvokeUIAction(OnCloseEvent); }

private:
    // Subscribed anew for each refresh; it takes itself off on its first call.
    void OnScrollPopulated(UIScrollList& list);

    BOOST_DESCRIBE_CLASS(UIFormSelectReward, (UIForm),
                         (ResourcesPanel, RewardScroll, LoadingMessageTextSprite, GetRewardItemClicked,
                          BackButtonClicked, CloseButtonClicked),
                         (), ())
};

} // namespace orvanta
