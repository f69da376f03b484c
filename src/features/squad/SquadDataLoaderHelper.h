#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"

namespace orvanta {

class SquadInfo;
class SquadInfoReceivedSignal;
class SquadMember;
class SquadWarMember;

// Asks for squads with their members, which the world does not carry, and for their wars.
class SquadDataLoaderHelper {
public:
    static constexpr float TimeOut = 7; // seconds of real time, for our own squad

    struct GetSquadInfoData { // a request for another squad
        int32_t CommandCenterObjectId = 0, SquadId = 0;
        std::optional<int32_t> SquadWarId, TournamentId;
        bool ControlSquadMembersCountBuySquadWarInfo = false; // count those who are in the war
        bool DontCashSquadInfo = false;                       // the world does not keep the answer
        bool HallOfFameInfo = false;
        Callback<void(const Ref<SquadInfo>&, std::optional<int32_t>)> CompletedCallback; // none when there is no answer
        std::string ToString() const;
    };

    static SquadDataLoaderHelper& Instance() {
        static SquadDataLoaderHelper instance;
        return instance;
    }
    Event<> SquadDataLoadingComplete; // of our own, whatever came of it

    void GetSquadInfo(bool force, std::optional<int32_t> squadWarId); // our own
    void GetSquadInfo(GetSquadInfoData requestParams);                // An earlier request gets no squad.
    bool IsLoading() const { return _loading.IsRunning(); }           // our own squad
    void Release();

    // False when it was cancelled. Without squad details the war is told of our own squad.
    Task<bool> RequestSquadWarInfoAndUpdateSquadInfo(int32_t squadId, int32_t squadWarId,
                                                     CancellationToken cancellation, Ref<SquadInfo> squadInfo,
                                                     bool controlSquadMembersCountBuySquadWarInfo);

private:
    using WarMembers = std::vector<Ref<SquadWarMember>>;
    struct Resources {
        int32_t Minerals = 0, Uranium = 0, GoldOre = 0;
    };

    Task<> LoadOurs(CancellationToken token, std::optional<int32_t> squadWarId);
    Task<> WaitForOurSquadInfo(CancellationToken token, std::optional<int32_t> squadWarId);
    Task<bool> UpdateSquadWarInfo(CancellationToken token, std::optional<int32_t> squadWarId);
    void OnSquadInfoReceived(const SquadInfoReceivedSignal& signal);
    Task<> Complete(GetSquadInfoData request, Ref<SquadInfo> squad);
    void Answer(const Ref<SquadInfo>& squad, std::optional<int32_t> number); // and forget the request

    static void FillSquadWarInSquadInfo(const Halvex::SquadWarResponse& squadWarResponse, SquadInfo* squadInfo,
                                        int32_t squadWarId, bool controlSquadMembersCountBuySquadWarInfo);
    static void FillSquadInSquadInfo(const Halvex::SquadWarSquad& squad, SquadInfo& target);
    static void FillMembersInSquadInfo(const Halvex::SquadWarSquad& squad, WarMembers& target, int32_t squadId,
                                       int32_t enemySquadId);
    static Resources GetResourcesFromDroppedItems(const std::optional<std::vector<Halvex::DroppedItem>>& items);
    static void ResetAttacksInfo(SquadInfo& squadInfo);

    RunSlot _loading;
    CancellationToken _newest; // the last load that has begun, also when it is over
    std::optional<GetSquadInfoData> _requestParams;
};

} // namespace orvanta
