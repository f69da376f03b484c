/*
 * Keeps the layout of a card as data: plain fields say what shows, and callbacks can replace a
 * text, a model path or a set of rows for the selected object. GetKey builds the name for a class
 * id or a logic class name, with different keys for the info card and the upgrade card. The
 * getters then settle which rows apply. Nothing here checks that fields fit together, so whoever
 * fills an Info must set related ones consistently.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Value.h"
#include "ui/infolines/ZergUniqueAbility.h"

namespace orvanta {

class MapObject;
class Toggle;
class UIRenderer3D;
class ZoText;

// Joined mode swaps the fields for the joined list. Feeding drops fields and unique abilities and
// prefers the extended bars.
enum class InfoParamsModes : int32_t { Default = 0, FieldsInfoJoinedWithUniqueAbilities = 1, Feeding = 2 };

class Info : public RefCounted { // how the info card, or the upgrade card, of one class is laid out
public:
    // None must stay first: the field DescriptionType{} starts at zero. The same holds for
    // InfoScroll and ScrollLabelType.
    enum class Description : int32_t {
        None,
        InsideBorderBottom,
        InsideBorderBottomCenter,
        InsideBorderCenter,
        UnderBorders,
        StatueBuffWithUnderBorders,
        ShipInfo,
        UnderLineScales
    };
    enum class InfoScroll : int32_t {
        None,
        Perks,
        AuroraPerks,
        LabUnits,
        UnitsAndTechnologies,
        HeroSkins,
        ShipInfo,
        DronesLaboratory,
        BarrierPerks
    };
    enum class ScrollLabelType : int32_t {
        None,
        AvailableTechnology,
        NewTechnology,
        UnitsInside,
        UnitsBuilt,
        HeroSkins,
        ShipSkins,
        BarrierPerks
    };
    // There is no None here, and zero is Ability, so fields of this type name their default
    // explicitly.
    enum class CustomLabelType : int32_t {
        Ability,
        WithoutShield,
        Spheres,
        Bats,
        MorosSpheres,
        Pulsar,
        TrapUnits,
        Cancel,
        Remove,
        Yes,
        SS9Raptor,
        MedicKid
    };
    using Lines = std::vector<Ref<LineScaleInfoData>>;
    using Fields = std::vector<Ref<FieldInfoData>>;
    using Abilities = std::vector<Ref<ZergUniqueAbility>>;

    // These become part of the keys, so a changed suffix changes the key for both building and
    // lookup.
    static constexpr std::string_view InfoPostFix = "info", CcCannonPostFix = "CcCannon",
                                      SquadCannonPostFix = "SquadCannon";
    static std::string GetKey(int32_t classId, bool info, bool ccCannon, bool squadCannonMode);
    static std::string GetKey(std::string_view logicClassName, bool info);

    // The GetKey functions return a key without storing it here.
    std::string Key;
    bool ShipMode = false;

    // ---- Texts

    Description DescriptionType{};
    int32_t InfoBorderDescriptionTextHeight = 80;
    bool ShowOnlyTitle = false; // The title never names a skin.
    std::string Rarity, CompactDescription;
    // An empty answer of these leaves the usual text.
    Callback<std::string(MapObject*, const Dictionary*, const std::string& localizedName)> GetCustomTitle;
    Callback<std::string(MapObject*, const Dictionary*)> GetCustomDescription, GetCustomSkinDescription;

    // ---- The model

    bool ShowModel = false;                                       // else the icon of the class shows
    Callback<void(UIRenderer3D&, MapObject*)> SetupModelDelegate; // changes the model once that is there
    int32_t ClassForModel = 0;                                    // 0: the card's own
    std::string PathForModel;                                     // "": the model is found by its code
    // It receives the Info as mutable and can therefore write PathForModel for the object at hand.
    Callback<void(MapObject*, Info&)> FillPathForModelDelegate;
    bool GetCodeForRendererFromObject = false;

    // ---- Rows

    Lines LineScaleInfoDataList, LineScaleInfoExtendedDataList;
    Fields FieldInfoDataList, FieldInfoWithUniqueAbilitiesModeDataList;
    Abilities RuzozUniqueAbilitiesDataList;
    // No value means that the stored list applies. An empty vector is an answer too: no rows for
    // this object.
    Callback<std::optional<Lines>(MapObject*)> GetMapObjectSpecificLineScaleInfoDataList,
        GetMapObjectSpecificLineScaleExtendedInfoDataList;
    Callback<std::optional<Fields>(MapObject*)> GetMapObjectSpecificFieldsInfoDataList;
    bool LineScalesIsShort = false, LineScalesIsLongIfFieldsCountZero = false;
    bool DontShowPropertiesChangesByVisualStyle = false, CheckSubInfoPropertyName = false;
    // Unset is not the same as an offset of 0.
    std::optional<int32_t> OffsetBetweenFieldInfoWidgets;

    // The first three getters ask the callbacks about the object; the three that take a mode never
    // do and read the stored lists alone.
    Lines GetLineScaleInfoDataList(MapObject* selectedMapObject) const;
    Lines GetLineScaleExtendedInfoDataList(MapObject* selectedMapObject) const;
    Fields GetFieldInfoDataList(MapObject* selectedMapObject) const;
    Fields GetFieldInfoParams(InfoParamsModes mode) const;
    Lines GetLineScalesInfoParams(InfoParamsModes mode) const;
    Abilities GetZergUniqueAbilityInfoParams(InfoParamsModes mode) const;

    // ---- Buttons, the list and side blocks

    bool ShowUnderFieldsInfoButton = false, DontShowUpgradeTime = false, DontShowUpgradeButton = false;
    bool ShowCrystalsInfoPanel = false, RemoveAvailableTechnologyItemsMode = false;
    // This has a value even while ShowUnderFieldsInfoButton is false, so the text alone does not
    // tell whether the button shows.
    CustomLabelType UnderFieldsInfoButtonText = CustomLabelType::Ability;
    CustomLabelType CancelButtonText = CustomLabelType::Cancel, YesButtonText = CustomLabelType::Yes;
    ScrollLabelType ScrollLabel{};
    InfoScroll ScrollType{};
    std::string InvariantContentInfoType, InvariantContentUnderBordersInfoType; // names of widget classes

    // The name doubles as the switch: setting it turns the content on, and no separate flag has to
    // be kept in step.
    bool InvariantContentInfo() const { return !InvariantContentInfoType.empty(); }
    bool InvariantContentUnderBordersInfo() const { return !InvariantContentUnderBordersInfoType.empty(); }
    std::string GetScrollLabelText() const;
    static std::string GetCustomLabelText(CustomLabelType value);

    // ---- The toggle. Unless a card says otherwise, it lets one tap collect from all of a class.

    bool ToggleIsOn = false;
    // Replace this together with OnToggleAction, since one shows the state that the other stores.
    // A card that changes just one would show a setting that its taps do not alter.
    Callback<void(Info&, int32_t classId, Toggle*, ZoText* label, bool profile)> SetupToggleAction{
        &SetupToggleDefaultAction};
    Callback<void(Info&, int32_t classId, bool on)> OnToggleAction{&ToggleDefaultAction};

    // The handlers use the class id as given, so a caller that wants a storage to share its
    // producer's setting must map the id here first.
    static int32_t GetClassIdForToggleItem(const Dictionary* currentObjectData);
    static void SetupToggleDefaultAction(Info& info, int32_t classId, Toggle* toggle, ZoText* label, bool profile);
    static void ToggleDefaultAction(Info& info, int32_t classId, bool on);
};

} // namespace orvanta
