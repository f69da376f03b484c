/*
 * Declares the tool behind the card of a building, unit or perk, together with the options a
 * caller can open it with. Create takes a view, an object, an OpenMode and the options; mode and
 * options then shape what the Init and Setup methods write into the one form,
 * UIFormInfoAndUpgrade. The private methods are grouped by the source file that defines them:
 * contents of the card, technology of the next level, actions of the player, and skins. They share
 * the selected object, the mode, the options and the remembered values at the end of the class. A
 * card can open further cards as child tools, so two instances may exist at once with separate
 * state.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class CardItemViewModelBase;
class Changes;
class RectTransform;
class SetModuleViewModelBase;
class AvailableTechnologyItem;
class EvolutionWidgetViewModel;
class FieldInfoData;
class Hero;
class LineScaleInfoData;
class ShownWorld;
class UIFormInfoAndUpgrade;
class UIPopupInfoTextWidget;
// Named ahead of the class because the callback in UpgradeBuildingOptions takes the tool by
// reference.
class UpgradeBuildingTool;
// Incomplete types are enough here: CardItem appears inside an optional that is passed by
// reference, and HeroDroneData inside one that a mere declaration returns. A source file that
// defines or calls those methods needs the full types.
struct CardItem;
struct HeroDroneData;
struct HeroFragmentsData;

// This stands outside the class on purpose. Create has the default argument "options = {}", and a
// nested struct with default member values could not be built that way before the enclosing class
// is complete. The class gets its short name back through the Options alias.
struct UpgradeBuildingOptions {
    int32_t UnitOrPerkCode = 0;
    bool Upgrade2 = false; // The upgrade pays the second price.
    bool CcCannon = false, SquadCannon = false;
    bool ForProfile = false, IsOurProfile = true;
    // Left unset this is 0, while SkinnedObjectId is -1, so the two need different tests for "not
    // given".
    int32_t HeroSkinCardClassId = 0;
    int32_t SkinnedObjectId = -1; // The skin of this ship shapes the card of a perk.
    // Receives the tool and its form by reference, the same pair that InitHeroPerkCard takes, so
    // whoever opens a card can adjust the form of that card.
    Callback<void(UpgradeBuildingTool&, UIFormInfoAndUpgrade&)> CustomOverrideInitFormCallback;
    Callback<void()> CompletedCallback;
};

// It shows one card: the information or the upgrade of a building, unit or perk. Cards behind it are its children.
class UpgradeBuildingTool : public ToolBase {
public:
    // None belongs to neither kind. IsInfoMode() is false for it just as for the two upgrade
    // modes, so "not info" does not prove that an upgrade is shown.
    enum class OpenMode : int32_t {
        None = 0,
        BuildingInfo = 1,
        BuildingUpgrade = 2,
        UnitPerkInfo = 3,
        UnitPerkUpgrade = 4
    };
    using Options = UpgradeBuildingOptions;
    using Form = UIFormInfoAndUpgrade;

    // The object of UnitPerkUpgrade is the laboratory; UnitPerkInfo needs none.
    static Ref<UpgradeBuildingTool> Create(MapView* view, MapObject* selectedObject, OpenMode mode,
                                           Options options = {});
    UpgradeBuildingTool(MapView* view, MapObject* selectedObject, OpenMode mode, Options options);
    // Defined in a source file, because the Ref members point to classes that are only
    // forward-declared here and releasing them may need the full types.
    ~UpgradeBuildingTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;
    Task<> AddChildTool(Ref<ToolBase> child) override;
    // This hook is handed the child, while OnChildRemoved gets no argument. Whatever the later
    // step must know about the child has to be kept in a member, such as _childWasCard.
    void OnBeforeChildRemoved(ToolBase& child) override;
    void OnChildRemoved() override;
    void Destroy(bool stopAllJobs) override;

    // The setupRenderer flag appears again in InitForBuilding and InitForUnit, the two ways to
    // fill the card.
    void InitInfoAndUpgradeForm(Form& form, bool setupRenderer);
    // Static, so it depends on no open card: the object, the class and the code come in as
    // arguments, and item can be changed through its reference.
    static void TryToRemoveUnitsFromMilitaryBase(MapObject* obj, int32_t unitClass, int32_t unitCode,
                                                 AvailableTechnologyItem& item);

    // Scripts ask these by name.
    bool IsInfoMode() const { return _mode == OpenMode::BuildingInfo || _mode == OpenMode::UnitPerkInfo; }
    // A Handle can be empty, so the caller tests it before using the item.
    Handle<RectTransform> GetFirstActiveInBattlePerk() const;
    Handle<RectTransform> GetToggleShipPerkItem() const;
    Handle<RectTransform> CanSetCannonModule() const; // the slot of a cannon while it is empty, else none
    void RefreshScroll();

protected:
    void AddAllForms() override;

private:
    // ---- What the card shows (UpgradeBuildingTool.cpp)

    Form* Card() const;
    // One function serves for both attaching and detaching, with the flag telling which, so a
    // handler added here is also released here.
    void Listen(bool on) override;
    void InitBuildingUpgradeForm();
    void SetupFormInfoAndUpgrade(Form& form);
    void InitForBuilding(Form& form, bool setupRenderer);
    bool InitForUnit(Form& form, bool setupRenderer);
    bool IsHeroPerk() const;
    void SetConfigDataAndListsDataForObj(Form& form);
    void SetConfigDataAndListsForHeroplace(Form& form);
    std::string GetNextHeroLevelWhenPerkUpgraded() const;
    int32_t GetHeroPerkCodeForProfile() const;
    void SetHeroPerkNextLevelConfig(Form& form) const;
    bool FillUpgradeCostForBuilding(Form& form) const; // This and the next one tell whether the button is grey.
    bool SetCostUnitPerk(Form& form) const;
    bool GetGrayScaleUnderFieldsInfoButton() const;
    void ShowDrone(Form& form) const;
    // An empty result means there is no drone data for this hero, so it must be tested before it
    // is read.
    std::optional<HeroDroneData> GetHeroDroneData(int32_t heroId) const;
    void RefreshSetModuleWidget(bool checkCardsByOwnerClassId);
    void OnViewApplyChanges(const Changes& changes);
    void OnlineUpdatedHandler(const std::string& name);
    void ResearchCompletedHandler();

    // ---- What the next level brings (UpgradeBuildingTool.Technology.cpp)

    using TechnologyItems = std::vector<Ref<AvailableTechnologyItem>>;
    void SetAvailableTechnologyData(Form& form);
    // This and the two Control functions are static and work on the config dictionaries alone. The
    // Control functions get the list by reference and edit it in place.
    static TechnologyItems GetNewTechnologyItems(const Dictionary* currentItem, const Dictionary* nextItem);
    // Without currentItem it can look only at what the next level says, not at what changes from
    // the present one.
    static void ControlModuleItem(const Dictionary* nextItem, TechnologyItems& items);
    static void ControlCcCannonItem(const Dictionary* currentItem, const Dictionary* nextItem, TechnologyItems& items);

    // ---- What the player does (UpgradeBuildingTool.Actions.cpp)

    void OnCloseHandler();
    void OnUpgrade();
    void Upgrade(const Ref<ActionBase>& inventoryAction);
    void AfterUpgradeCallback(const Value&);
    void OnInventoryUpgradeInstantlyEventHandler(const UIEventArgs& args);
    void YesButtonClickedHandler();
    void CancelButtonClickedHandler();
    void PerformRemoveUnits();
    void BarrierPerkWidgetClickedEventHandler(const UIEventArgs& args);
    void CardItemWidgetClickedHandler(CardItemViewModelBase& viewModel, const Value& sender);
    void CardItemInfoClickedHandler(CardItemViewModelBase& viewModel, const Value& sender);
    void CardItemUpgradeClickedHandler(CardItemViewModelBase& viewModel, const Value& sender);
    void ReplaceModuleEventHandler(SetModuleViewModelBase& viewModel, const Value& sender);
    void ResetModuleEventHandler(SetModuleViewModelBase& viewModel, const Value& sender);
    void SetModuleSelectionBackClickedEventHandler(SetModuleViewModelBase& viewModel, const Value& sender);
    // The card is optional here and in ChangeModule, so both have to cope with a choice that holds
    // no card.
    void OnModuleChosen(const std::optional<CardItem>& card);
    void ChangeModule(const Ref<ActionBase>& action, const std::optional<CardItem>& card);

    // ---- Cards behind this one, and bubbles (the same file)

    void Open(Ref<ToolBase> child);
    void OpenCard(MapObject* object, bool info, Options options);
    void ScrollItemClickedHandler(const UIEventArgs& args);
    void ShowBarrierPerkInfo(const UIEventArgs& args);
    void UnderFieldsInfoButtonHandler();
    void OpenPerkInfoFromShipInShipMode(int32_t skinClassId, int32_t perkCode, int32_t objectId);
    void OpenHeroPerk();
    bool ControlMinAllowedHeroLevel(const Hero& hero); // false: he knows no perk yet, and the player is told
    void OpenCannonPerk();
    void OnGeneticLabUnlockedViewModelInfoEventHandler(int32_t classId);
    void OnEvolutionItemClickedEventHandler(EvolutionWidgetViewModel& item);
    void OpenZergCard(int32_t code);
    void GeneticLabItemInfoEventHandler(RectTransform& button, const std::string& description);
    void FragmentsInfoButtonClickedEventHandler();
    void OpenHeroDronesForm();
    void OnInfoButtonItemClickedEventHandler(const UIEventArgs& args);
    void OnSubInfoItemClickedEventHandler(const UIEventArgs& args);
    void FragmentsFameClickedEventHandler();
    void OnShipInfoPerkItemClickedEventHandler(const UIEventArgs& args);
    bool ShowHeroPerkPopupIfNeeded();
    // Only declared here. Methods may be declared with an incomplete type by value, but the struct
    // has to be defined before the code that defines or calls them.
    struct Bubble;
    void ToggleInfoPopup(Bubble bubble);
    Task<> ShowInfoPopup(Bubble bubble, CancellationToken token);

    // ---- Skins (UpgradeBuildingTool.Skins.cpp)

    void SetupAndRefreshHeroSkin(int32_t cardId, bool skinUpgrade, bool refreshTitleAndDisplay, bool sendActions);
    void ResetupFieldsAndScaleInfoWidgetsAndRememberCounterValues(Form& form);
    void ResetSkinDryModeAndRememberCounterValues(Form& form, MapObject& wearer);
    void ResetHeroSkinDryModeAndRememberCounterValues(Form& form, MapObject& wearer);
    void SetHeroSkinPerkCodeAndPopupInfoValues(const Hero& hero);
    void RememberViewingHeroSkinPerkCode(const Form& form);
    static void RefreshTitleText(Form& form, int32_t skinClass);
    static std::string GetRarity(int32_t cardCode);
    static void SetAnubisHealParamsStr(int32_t currentSkinCode, Form& form);
    void ShowWornSkin(Form& form, int32_t skinCode);
    void SetupAndRefreshInfoForObjectSkin(Form& form, int32_t shipId, int32_t skinClass);
    void ControlPerkParametersByShipSkin(Form& form);
    bool CheckFragmentsCountToUpgrade(const HeroFragmentsData* data);
    void InitHeroPerkCard(UpgradeBuildingTool& nested, Form& nestedForm);
    void HeroSkinItemWidgetClickedEventHandler(const UIEventArgs& args);
    void HeroSkinInfoButtonClickedEventHandler(const UIEventArgs& args);
    void UpgradeHeroSkinClickedEventHandler(const UIEventArgs& args);
    void AfterSkinUpgraded(int32_t classId);
    void ApplyHeroSkinButtonClickedEventHandler(const UIEventArgs& args);

    // Holding a Ref keeps the object alive while the card is open. It may be null, since
    // UnitPerkInfo needs no object, so code reached in that mode has to test it.
    Ref<MapObject> _selectedObject;
    OpenMode _mode;
    Options _options;
    Ref<ShownWorld> _visitedWorld;
    bool _counterRemembered = false, _childWasCard = false;
    // These Refs, and those in the next list, keep the rows alive even after the form's own lists
    // are filled anew.
    std::vector<Ref<LineScaleInfoData>> _lineScalesItemsNoSkin;
    std::vector<Ref<FieldInfoData>> _fieldsInfoItemsNoSkin;
    int32_t _heroSkinPerkCode = 0; // This and the next one belong to the hero in the skin that is looked at.
    bool _heroSkinPopupInfo = false;
    // Kept in a member because ShowInfoPopup is a task that can outlast the call that started it,
    // and a later call must still be able to cancel it.
    CancellationSource _showInfoPopupCts;

    // The lists are the bases, then the public, protected and private members. A method that
    // scripts are to find by name must be added to the public list; declaring it above is not
    // enough.
    BOOST_DESCRIBE_CLASS(UpgradeBuildingTool, (ToolBase),
                         (IsInfoMode, GetFirstActiveInBattlePerk, GetToggleShipPerkItem, CanSetCannonModule,
                          RefreshScroll),
                         (), ())
};

} // namespace orvanta
