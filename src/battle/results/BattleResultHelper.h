#pragma once

#include "model/world/CrystalType.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class BattleMapView;
class BattleResultInfo;
class BattleResultRewardItem;
class LibModel;
class ResourcesHelper;
class UniversalBoxHelper;
class UserInfo;
struct MissionRewardData;
struct RestPointData;

// Gathers what the result of a battle shows.
class BattleResultHelper {
public:
    enum class RestPointUsageType : int32_t { DontUse = 1, ResourcesX2, ReturnLostUnits };
    using RewardItems = std::vector<Ref<BattleResultRewardItem>>;

    BattleResultHelper(LibModel& libModel, UserInfo& userInfo, Lazy<ResourcesHelper>& resourcesHelper,
                       Lazy<UniversalBoxHelper>& universalBoxHelper);

    // Both fill the record, or a new one. Without a view they give it back as it came.
    Ref<BattleResultInfo> RefreshBattleResultInfo(BattleMapView* view, Ref<BattleResultInfo> info) const;
    Ref<BattleResultInfo> RefreshBattleResultInfoForReplay(BattleMapView* view, Ref<BattleResultInfo> info) const;
    RewardItems GetBattleResultRewardItems(BattleMapView* view, bool victory, bool showFame,
                                           const std::vector<MissionRewardData>& zergItems, bool replay) const;
    static std::vector<RestPointData> GetRestPointsItems(const BattleResultInfo& info);
    bool OffersRestPoint(BattleMapView& view) const; // until the player has chosen, or the battle is sent
    static PassRewardType ConvertType(CrystalType type);
    // Loot that found no room in the storages: minerals, uranium, gold ore
    static std::array<int32_t, 3> LeftBehind(const BattleMapView& view);

private:
    void FillOutcome(BattleMapView& view, BattleResultInfo& info) const;
    void AddLoot(const BattleMapView& view, bool replay, RewardItems& items) const;
    void AddOtherReward(const Dictionary* reward, RewardItems& items) const;

    LibModel& _libModel;
    UserInfo& _userInfo;
    Lazy<ResourcesHelper>& _resourcesHelper;
    Lazy<UniversalBoxHelper>& _universalBoxHelper;
};

struct RestPointData { // one way to spend a rest point
    BattleResultHelper::RestPointUsageType Type{};
    int32_t Code = 0;
    std::string Name;
};

} // namespace orvanta
