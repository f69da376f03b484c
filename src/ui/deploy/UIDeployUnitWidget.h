/*
 * Declares the card that stands for one deploy record in a scroll. The form hands it a record
 * through the scroll item's refresh, sets its selection through SetState and reads the outcome
 * back through State. Cards share two static events, so a selection made on one can reach the
 * others and the form. The reflection list at the end has to keep step with the public fields.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "features/deploy/DeployItemData.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// The handles below need no more than these names, which spares files that include this header the
// full definitions.
class CounterSpriteAnimation;
class Graphic;
class Image;
class LevelIndicator;
class RectTransform;
class SceneObject;
class UIBadgeWidget;
class UISelectableItem;
class ZO_Btn;
class ZoText;

// A card of the deploy bar. It decides from its record what it shows and whether it is locked, and sees to it that only
// one card is selected.
class UIDeployUnitWidget : public UIScrollItem {
public:
    // SelectedStatePosition is built from this height and becomes (0, 6), so a change here moves
    // both.
    static constexpr float SelectedStateY = 6;
    static constexpr Vector2 Zero{0, 0}, SelectedStatePosition{0, SelectedStateY};
    static constexpr std::string_view RUZOZ_DEPLOY_ICON = "ui_icon_zerg_hp_100";
    // The event is static and belongs to no single card, so a listener must remove itself before
    // it goes away. UIFormDeployBase adds itself in OnEnable and removes itself in OnDisable.
    inline static Event<UIDeployUnitWidget&> OnSelected;
    // A listener decides in the cards' place who gives way. It gets the selected card and each other one.
    inline static Event<UIDeployUnitWidget&, UIDeployUnitWidget&> ControlOnSelectedEvent;

    ~UIDeployUnitWidget() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    Handle<RectTransform> Container, Trigger;
    Handle<Image> BackNormal, Icon, HeroIcon, LevelCounterFrame, PerkCooldownBack;
    Handle<SceneObject> IconContainer, HeroIconContainer, LevelCounterRoot;
    Handle<ZoText> CountText, HeroLevelText, LevelCounter, HeroControlText, EnergyCountText, LarvaCountText,
        CellNumberCounter;
    Handle<SceneObject> ScaleGroup, HeroControlGroup, HeroDecorSprite, HeroAbilityBorder, HeroDroneRoot, HeroSkinGroup;
    Handle<RectTransform> Progress, CellNumberLayout;
    Handle<CounterSpriteAnimation> TargetSpriteAnimation, HeroAbilityBorderAnimation;
    Handle<Image> HeroDroneIcon, HeroSkinBorder, HeroSkinIcon, EnergyCountIcon, LarvaCountIcon;
    Handle<ZO_Btn> HeroSkinButton;
    Handle<SceneObject> EnergyCounterGroup, LarvaCounterGroup;
    Handle<LevelIndicator> ZergLevelIndicator;
    std::vector<Handle<Graphic>> CellNumberGraphics;
    // It darkens the plate of a grey card, so that the picture stands out.
    Handle<SceneObject> GrayShade;
    Handle<UIBadgeWidget> BadgeWidget;
    Handle<RectTransform> ChooseHeroSkinPopupMarkerSelectedState, ChooseHeroSkinPopupMarkerNormalState,
        NoChangeButtonPopupMarker;
    Handle<UISelectableItem> SelectableButton;
    std::string NormalStateBackId, SelectedStateBackId, YellowBackId, ZergSelectedStateBackId;
    bool zergItemsDefined = false;
    float ProgressMaxWidth = 0, SelectedMotionSpeed = 60;
    float cellNumberCounterXPositionDefault = 0, cellNumberCounterYPositionDefault = 0;
    float cellNumberCounterXPositionWithChangeButton = 0, cellNumberCounterYPositionWithChangeButton = 0;

    // This may be null. The form checks it on a click before it reads hero or skin data from it.
    Ref<DeployUnitsInfo> DeployUnitInfo;
    // These are the values of a card that has not been given a record. The form compares UnitClass
    // with the squad's class id to find the squad's card.
    int32_t UnitClass = INT32_MIN, CellId = -1, UnitCount = 0;
    UnitsTypes UnitType = UnitsTypes::None;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void Clear();
    // An unset state reads as Normal, so a caller cannot tell the two apart. Derived classes can,
    // because they see the optional itself.
    virtual DeployWidgetState State() const { return state.value_or(DeployWidgetState::Normal); }
    // An override may settle on another state than the one asked for, so a caller that needs the
    // outcome reads State again, as TrySelectWidget does.
    virtual void SetState(DeployWidgetState value);
    void InvokeOnSelectedEvent() { OnSelected(*this); }
    // A click passes only if the base class allows it and the card is interactable as well. Either
    // one can hold it back.
    bool allowSendClickedMessage() const override { return UIScrollItem::allowSendClickedMessage() && _interactable; }
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool value);
    bool GrayScaled() const { return _grayScaled; }
    void SetGrayScaled(bool gray);
    void ClearProgress();
    void SetProgress(float value);
    // The view does not own its text, so the text must live at least until the call returns.
    void EnableChangeButton(bool isEnabled, std::string_view buttonText = {});
    void ResetCellNumberPosition();
    RectTransform& GetChooseZergPopUpMarker() const;
    RectTransform& GetChooseHeroSkinPopupMarker() const;

protected:
    // A derived class that overrides one of these two overloads hides the other by name, unless it
    // overrides both or adds a using declaration.
    virtual void ControlSelectedBackSprite(const DeployUnitsInfo& info);
    virtual void ControlSelectedBackSprite();
    virtual void ControlWidgetAnchoredPosition();
    void ShowBack(bool selected);

    // Empty means that no state has been set yet, which differs from an explicit Normal.
    std::optional<DeployWidgetState> state;

private:
    void OnCardSelected(UIDeployUnitWidget& selected);
    void ShowHeroControls(const DeployUnitsInfo& info);
    void ShowIcon(const DeployUnitsInfo& info);
    void ShowSquadBadge();
    void ShowCounters(DeployUnitsInfo& info);
    void ControlState(const DeployUnitsInfo& info, bool isUsable);
    void ControlChangeButton(const DeployUnitsInfo& info);
    void ShowHeroSkin(const DeployUnitsInfo& info);
    void ShowLevel(int32_t level);
    void ApplyGray(bool gray);
    void CustomControlGrayScale(bool gray);
    void ShowCooldown();

    std::string _normalBackId, _selectedBackId;
    // Empty differs from 0 here, so a count of 0 can be told from no count at all.
    std::optional<int32_t> _lastUseLeftCount;
    bool _needToMove = false, _interactable = true, _grayScaled = false, _isListening = false, _isCoolingDown = false;

    // Reflection sees the public fields named here, so a field that is renamed or removed must be
    // changed in this list too. Runtime data such as DeployUnitInfo, UnitClass and CellId is left
    // out. The two empty lists at the end are for protected and private members.
    BOOST_DESCRIBE_CLASS(UIDeployUnitWidget, (UIScrollItem),
                         (Container, Trigger, BackNormal, Icon, HeroIcon, LevelCounterFrame, PerkCooldownBack,
                          IconContainer, HeroIconContainer, LevelCounterRoot, CountText, HeroLevelText, LevelCounter,
                          HeroControlText, EnergyCountText, LarvaCountText, CellNumberCounter, ScaleGroup,
                          HeroControlGroup, HeroDecorSprite, HeroAbilityBorder, HeroDroneRoot, HeroSkinGroup, Progress,
                          CellNumberLayout, TargetSpriteAnimation, HeroAbilityBorderAnimation, HeroDroneIcon,
                          HeroSkinBorder, HeroSkinIcon, EnergyCountIcon, LarvaCountIcon, HeroSkinButton,
                          EnergyCounterGroup, LarvaCounterGroup, ZergLevelIndicator, CellNumberGraphics, GrayShade,
                          BadgeWidget, ChooseHeroSkinPopupMarkerSelectedState, ChooseHeroSkinPopupMarkerNormalState,
                          NoChangeButtonPopupMarker, SelectableButton, NormalStateBackId, SelectedStateBackId,
                          YellowBackId, ZergSelectedStateBackId, zergItemsDefined, ProgressMaxWidth,
                          SelectedMotionSpeed, cellNumberCounterXPositionDefault, cellNumberCounterYPositionDefault,
                          cellNumberCounterXPositionWithChangeButton, cellNumberCounterYPositionWithChangeButton),
                         (), ())
};

} // namespace orvanta
