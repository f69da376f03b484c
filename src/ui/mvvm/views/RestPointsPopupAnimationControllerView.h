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
    // Without a value the pop-up stays as it is.
    std::optional<bool> Show;
    // It is called once the pop-up is hidden.
    Callback<void()> CompletedCallback;
    Callback<void(int32_t)> OnToggleItemCallback;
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
    // It is the first item, and the others are its copies.
    Handle<UIRestPointsToggleItem> toggleItem;
    ConfigQueryHelpers* _configQueryHelpers = nullptr;
    Ref<Data> _data;
    bool _shown = false, _itemsInitialized = false, _subscribeToEvents = false;
    BOOST_DESCRIBE_CLASS(RestPointsPopupAnimationControllerView, (ValueView), (), (), (restPointsButton, toggleItem))
};

} // namespace orvanta
