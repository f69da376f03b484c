/*
 * Declares the factory, the places its group can take and the counters that decide what it may
 * produce. The base view gives it a slot and links its neighbours; after that, changes of state
 * drive the work signal, while UpdateFillState has to be called when the counts change. The zerg
 * variant replaces just what concerns bubbles and upgrading.
 */
#pragma once

#include "battle/buildings/FactoryGroupMember.h"
#include "battle/buildings/ZergBaseBubbles.h"
#include "config/Names.h"
#include "engine/base/OrderedMap.h"

namespace orvanta {

struct ReinforceData;

// Where a factory stands and how far it is turned around the vertical axis.
struct FactoryGroupPosition {
    Vector3 WorldPosition;
    int32_t DirectionAngle = 0; // degrees
};

// Produces units or perks. One of the new kind counts for itself; those of the old kind share the player's counters.
// Where a world is asked for, none means the model's current one.
class FactoryBuilderMapObject : public FactoryGroupMember {
public:
    using Counts = OrderedMap<int32_t, int32_t>; // by the class of the unit
    static constexpr Vector3 FACTORY_BS_LOCAL_SCALE{2.5f, 1.8f, 1.8f};
    static constexpr int32_t FactoryGroupDefaultRotation = 0, FactoryGroup35Rotation = -35;
    // Measured from the factory before the slot's turn is applied; GetChildWorldPosition turns
    // them along with it.
    static constexpr Vector3 CosmoportOffset{0, 0, 5}, UnitLabOffset{1.5f, 0, -6.55f};
    // The position in the table is the factory index, so 0 to 4 are valid. Changing the order
    // would move existing factories to other places.
    static constexpr std::array<FactoryGroupPosition, 5> FactoryGroupPositionMap{
        {{{-18.3f, 0, -63.39f}, FactoryGroupDefaultRotation},
         {{-4.85f, 0, -63.39f}, FactoryGroupDefaultRotation},
         {{8.6f, 0, -63.39f}, FactoryGroupDefaultRotation},
         {{27.3f, 0, -57.18f}, FactoryGroup35Rotation},
         {{38.22f, 0, -49.49f}, FactoryGroup35Rotation}}};

    ~FactoryBuilderMapObject() override;

    // The group, which the base view wires
    std::optional<int32_t> FactoryIndex() const override { return _factoryIndex; }
    // Stores the index only. Moving the group takes a separate call of
    // ApplyOverridenPositionToFactoryGroupImpl.
    void SetFactoryIndex(std::optional<int32_t> index) { _factoryIndex = index; }
    MapObject* ResearchCenter() const { return _researchCenter.Get(); }
    void SetResearchCenter(MapObject* researchCenter);
    // Both are placed relative to this factory whenever the group is moved.
    Handle<MapObject> MilitarBase, UnitsLab;
    int32_t UnitsLabId() const;
    int32_t UnitsLabCode() const;
    void ApplyOverridenPositionToFactoryGroupImpl(int32_t factoryIndex);
    static Vector3 GetChildWorldPosition(const Vector3& parentWorldPos, int32_t parentWorldAngle,
                                         const Vector3& childOffset);
    FactoryVisualPartType VisualPartType() const override { return FactoryVisualPartType::Factory; }
    void SendWorkStateSignal();
    // Fires on each call with an address, even if the state is the same as before.
    void UpdateFillState();

    // Production
    bool NewFactory() const { return HasClass(ObjectClasses::NewFactory); }
    // Also the key under which the player's counters and limits of the old kind are stored.
    std::string ProductionType() const { return ItemText("production_type"); }
    int32_t Line() const { return WorldValue("line"); }
    int32_t Total(const Dictionary* world = nullptr) const;
    // Pass the same world here as to Total or GetCurrentUnits, or the comparison mixes two worlds.
    int32_t GetLimit(const Dictionary* world = nullptr) const;
    // What is made plus what is ordered, for this factory alone or for the whole type, depending
    // on its kind.
    int32_t GetCurrentUnits(const Dictionary* world = nullptr) const;
    // The class of the unit in production; it decides the progress icon and the work signal.
    int32_t GetOutUnitClass() const { return WorldValue("out"); }
    bool IsWorkingState() const;
    bool CanProduce() const;
    bool CanProducePerks() const;
    Counts GetReinforce() const;
    Counts GetFactoryUnits() const;
    ReinforceData GetReinforceCostAndTime();
    // What can be built now, at the present level and with the present laboratory.
    Names GetCanBuildUnits() const;
    static std::set<std::string> GetCanBuildClasses(const Dictionary* config); // of this level and all above
    // Unlike GetCanBuildUnits, this covers other levels too and assumes a laboratory even when
    // there is none.
    std::set<std::string> GetAllFactoryAndUnitsLabCanBuildClasses() const;
    static bool IsGoldOreUnit(int32_t in_altarUnitClass);

    void OnStateChanged() override;
    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    void UpdateHintBubble() override { UpdateHintBubbleInternal(GetBubblePositionTransform()); }
    // Takes the anchor as an argument, and the same anchor decides whether a hint is allowed and
    // where it is shown.
    void UpdateHintBubbleInternal(Transform* objTransform);
    void SetupIconForProgress() override { ShowIconOfWork(GetOutUnitClass()); }
    Vector3 GetBSLocalScale() const override { return FACTORY_BS_LOCAL_SCALE; }
    static Vector3 GetBSLocalScaleStatic() { return FACTORY_BS_LOCAL_SCALE; }
    Vector3 GetTutorialPosition() const override;
    ResourceType GetConsumingResourceInWorkingState() const override;
    bool CanHaveSelection() const override { return false; }
    bool IgnoreResChangedSound() const override { return true; }
    // The argument is ignored: the back layer is set up alike for a finished building and for one
    // in progress.
    void InitBacklayerOnInstantiate(bool /*buildingProcessPrefab*/) override { InitBacklayer(); }

protected:
    Vector3 UnmarkedUpgradeBubblePosition() const override;
    // Does nothing for an ordinary factory. SetResearchCenter calls it after each new link, so an
    // override can pass its anchor on.
    virtual void ControlResearchCenterObjectTransformOverridenForBubbles() {}

private:
    // Takes the value from the given world, or from the model's current one when the world is
    // null.
    int32_t Read(const Dictionary* world, std::string_view section, std::string_view object,
                 std::string_view key) const;
    int32_t SharedCount(const Dictionary* world) const; // what the player owns and has ordered of its type
    Counts CountsIn(const Dictionary* world, std::string_view section) const;

    // Empty until the factory is given a slot.
    std::optional<int32_t> _factoryIndex;
    Handle<MapObject> _researchCenter;
};

// Keeps the research center's bubbles on the same anchor as its own, whether the anchor or the
// center changes.
class FactoryZergBaseBuilderMapObject : public ZergBaseBubbles<FactoryBuilderMapObject> {
public:
    ~FactoryZergBaseBuilderMapObject() override;
    void SetObjectTransformOverridenForBubbles(SceneObject* holder) override;
    void ResetZergObjects() override;
    bool IsZergBuildingUpgrading() const override { return ThisIsFactoryUpgrading(); }

protected:
    void ControlResearchCenterObjectTransformOverridenForBubbles() override;
};

} // namespace orvanta
