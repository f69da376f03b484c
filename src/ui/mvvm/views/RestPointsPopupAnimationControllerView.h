#pragma once

#include "ui/controls/UIResourceSprite.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/results/BattleResultInfo.h"
#include "ui/widgets/UIRestPointsToggleItem.h"

namespace orvanta {

class ConfigQueryHelpers;

struct RestPointsPopupData : RefCounted {
    Ref<BattleResultInfo> Info;
    std::optional<bool> Show;                     // none: leaves the pop-up as it is
    Callback<void()> CompletedCallback;           // once it is hidden
    Callback<void(int32_t)> OnToggleItemCallback; // the way that the player chose
};

// After a battle: the pop-up that offers what a rest point can be used for, and closes with the choice.
class RestPointsPopupAnimationControllerView
    : public PartView<Ref<RestPointsPopupData>, RestPointsPopupAnimationController> {
public:
    using Data = RestPointsPopupData;
    void Construct(ConfigQueryHelpers& configQueryHelpers) { _configQueryHelpers = &configQueryHelpers; }
    void OnRemoved() override;
    void CreateRestPointsToggleItems(const Ref<Data>& value);
    void SubscribeToEvents();
    void UnsubscribeFromEvents();
    void OnToggleOnEventHandler(UIRestPointsToggleItem& sender);

private:
    void Show(RestPointsPopupAnimationController& popup, const Ref<Data>& value) override;

    Handle<ZO_Btn> restPointsButton;
    Handle<UIRestPointsToggleItem> toggleItem; // the first one; the others are its copies
    ConfigQueryHelpers* _configQueryHelpers = nullptr;
    Ref<Data> _data;
    bool _shown = false, _itemsInitialized = false, _subscribeToEvents = false;
    BOOST_DESCRIBE_CLASS(RestPointsPopupAnimationControllerView, (ValueView), (), (), (restPointsButton, toggleItem))
};

} // namespace orvanta
