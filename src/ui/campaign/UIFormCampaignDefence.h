#pragma once

#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIMaskableGraphicAnimator;
class UIReplaySide;
class UIScrollList;
class UISmoothTextCounter;
class ZoText;

class UICampaignDefenceWidget : public UIScrollItem { // One kind of perk that is left for the defence.
public:
    static inline Event<UICampaignDefenceWidget&> OnSelected; // All other cards give way.

    ~UICampaignDefenceWidget() override;
    void OnDisable() override;
    void OnFrame() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void Clear();
    DeployWidgetState State() const { return _state; }
    void SetState(DeployWidgetState value);
    bool allowSendClickedMessage() const override { return _state == DeployWidgetState::Normal; }

    Handle<RectTransform> Container;
    Handle<Image> BackNormal, Icon;
    Handle<SceneObject> IconContainer;
    Handle<ZoText> CountText;
    std::vector<Handle<Image>> Stars;
    std::string NormalStateBackId, SelectedStateBackId;
    float SelectedStateY = 6, SelectedMotionSpeed = 60; // units, units a second
    int32_t UnitCode = INT32_MIN;

private:
    void OnCardSelected(UICampaignDefenceWidget& selected);
    void SetStars(int32_t number);

    DeployWidgetState _state{};
    bool _isListening = false;

    BOOST_DESCRIBE_CLASS(UICampaignDefenceWidget, (UIScrollItem),
                         (Container, BackNormal, Icon, IconContainer, CountText, Stars, NormalStateBackId,
                          SelectedStateBackId, SelectedStateY, SelectedMotionSpeed),
                         (), ())
};

// The player defends a campaign's base: he chooses the perk that his next tap drops on the attackers.
class UIFormCampaignDefence : public UIForm {
public:
    using Items = std::map<int32_t, int32_t>; // how many of each code are left

    ~UIFormCampaignDefence() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> OnExitEvent;
    int32_t DamageDone = 0, Stars = 0; // UpdateWidgets shows them.

    Handle<UISmoothTextCounter> DamageCounter;
    Handle<UIMaskableGraphicAnimator> StarsAnimator;
    Handle<UIReplaySide> Attacker, Defender;
    Handle<SceneObject> ReturnHomeButton, Frames;
    Handle<UIScrollList> DefenceItemsScroll;

    void ResetForm();
    void Setup(const Items& defenceItems, int32_t selectedDefenceItemCode);
    void UpdateWidgets();
    void UpdatePerksCooldown(bool cooldownIsActive);
    void ResetCooldownFlag() { _cooldownIsActive = false; }
    void Deploy(const Items& defenceItems); // One of the selected has just been used.
    void HideReturnHomeButton();
    int32_t SelectedDefenceItemCode() const { return _selectedCode; }

    void ReturnHomeButtonClicked() { InvokeUIAction(OnExitEvent); }
    void ItemClicked(Component* sender);

private:
    Ref<DeployUnitsInfo> Describe(int32_t code, int32_t count) const;
    void OnCardSelected(UICampaignDefenceWidget& card);
    void OnScrollPopulated(UIScrollList& list);
    void Redraw(const Ref<DeployUnitsInfo>& record);

    int32_t _selectedCode = -1;
    bool _cooldownIsActive = false;
    DeployUnitsInfo::List _records; // in the order of the list

    BOOST_DESCRIBE_CLASS(UIFormCampaignDefence, (UIForm),
                         (DamageCounter, StarsAnimator, Attacker, Defender, ReturnHomeButton, Frames,
                          DefenceItemsScroll, ReturnHomeButtonClicked, ItemClicked),
                         (), ())
};

} // namespace orvanta
