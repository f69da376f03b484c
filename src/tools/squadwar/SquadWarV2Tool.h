#pragma once

#include "features/squadwar/SquadWarHelper.h"
#include "tools/squadwar/SquadWarTool.h"
#include "ui/squadwar/FormSquadWarMainMVVMViewModel.h"

namespace orvanta {

class CurrentSquadWarVisualStateChangedSignal;
class SquadWarRegionsVC;
class UIFormSquadWarMainMVVM;
class VfxHolder;

// The root tool of the second kind of squad war, whose members have regions on a map. It can also show a war that
// is over. Meanwhile that war's squad takes the place of ours for all who ask the model.
class SquadWarV2Tool : public SquadWarTool {
public:
    struct ToolInputData {
        std::optional<int32_t> SquadWarId; // none: the present war, or the last one in a truce
    };
    inline static std::optional<int32_t> ClaimedSquadExp; // brought by the last battle

    SquadWarV2Tool(MapView* view, ToolInputData data, CameraModeChangeHelper& cameraModeChangeHelper);
    ~SquadWarV2Tool() override;
    Value Save() override;
    bool Ready() const override { return _toolIsReady; }
    void Destroy(bool stopAllJobs) override;
    void SquadWarStateChangedHandler() override {} // The visual state tells more.
    void SwitchToSquadWar(std::optional<int32_t> squadWarId) override;
    void Visit(std::string_view uid, std::string_view name, bool isBot, bool squadwarBase, int32_t squad_id) override;
    void RestoreAsteroidSelection(const SquadWarAsteroid& asteroid) override;

private:
    bool HistoryIsWatching() const { return _data.SquadWarId.has_value(); }
    void KeepPresentWar() const;
    static void ResetOverridenInfo();
    void AddAllForms() override;
    void Listen(bool listen) override;
    void SetupFormSquadWarMain(UIFormSquadWarMainMVVM& form);

    Ref<SquadInfo> ShownSquad() const override { return _squadInfo; }
    void RequestSquadInfo() override;
    void SquadInfoLoaded() override {} // Its own request answers itself.
    void TakeSquadInfo(const Ref<SquadInfo>& squad);
    bool RefreshAfterSquadInfoReceived() override;
    void SquadInfoChangedHandler() override;
    void OnlineUpdatedHandler(const std::string& uid) override;
    void RefreshMainForm() override;
    void RefreshLastSquadWarButton();
    void ReturnHomeHandler() override;
    bool ShowsAttacks() const override;
    bool ShowsLiveAttacks() const override { return !HistoryIsWatching() && ShowsAttacks(); }

    Task<> CreateAsteroidsSetupFormSquadWarMain();
    Task<> CreateAsteroids(SquadWarRegionsVC& regions, bool isEnemy);
    static WarMembers GetSquadWarMembersData(const SquadInfo& squad, bool our);
    void OnRaycastHit(const Ray& ray, float distance) override;
    void CheckAsteroidToSelect();

    void SquadWarInfoHandler(const UIEventArgs& args) override;
    void FAQHandler() override;
    void OnSquadPerksBtnClickedHandler();
    void OnLastSquadWarButtonClickedEventHandler();
    void OnMedalsIconCLikedHandler(Handle<RectTransform> icon);
    void PausedHandler(bool paused);
    void OnCurrentSquadWarVisualStateChangedSignalHandler(const CurrentSquadWarVisualStateChangedSignal& signal);

    const ToolInputData _data;
    const Ref<FormSquadWarMainMVVMViewModel> _squadWarMainViewModel;
    Ref<SquadInfo> _squadInfo;
    std::optional<int32_t> _requestedSquadWarId;
    bool _toolIsReady = false;
    Ref<VfxHolder> _squadWarRegionsMapHolder;
    std::string _asteroidUidToSelectOnSquadInfoLoaded;
};

} // namespace orvanta
